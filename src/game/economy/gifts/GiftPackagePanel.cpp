/*
 * Connects the queue of gift packs to the screens. The constants define buttons that are visible
 * while a matching pack is on offer, and add packs when the player reaches a new level. The
 * panel's methods remember the first pack of the queue in `RefreshData`, so that `IsOnOffer` can
 * tell whether the queue has moved on and `Grant` gives the pack that was remembered.
 */
#include "game/economy/gifts/GiftPackagePanel.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "game/board/player/AtNewLevel.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/packs/PackGrant.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/time/MyTimer.h"

namespace tansy {

DERIVED_MEMBERS_OF(GiftPackagePanel, UIPanelBase, text_title, btn_Buy)

namespace {

Wording PackTimeLeft() {
  return MyTimer::ReturnTextUntilSecond_MaxShowTwo(GiftPackageManager::Instance().TimeLeft());
}

/// Returns the definition of a button on the town's screen, which opens the panel for packs of these types.
/// The button is visible while such a pack is on offer.
MapEntry EntryFor(const char* button, const char* panel, std::vector<GiftPackageType> types) {
  // The function owns the list of types, because it is called after `EntryFor` has returned.
  const auto isShown = [types = std::move(types)] {
    const GiftPackageManager& gifts = GiftPackageManager::Instance();
    if (!gifts.HasOffer()) return false;
    // `HasOffer` has made sure that the queue isn't empty, so `front` is valid.
    const auto pack = GiftPackageDefinition::Find(gifts.GiftIndexList.front());
    return pack && std::ranges::find(types, pack->GiftType) != types.end();
  };
  // Checks neither the queue nor the pack, so it may be called only while `isShown` returns true.
  const auto name = [] {
    const auto pack = GiftPackageDefinition::Find(GiftPackageManager::Instance().GiftIndexList.front());
    return Texts::Get(pack->GiftName);
  };
  return {.button = button,
          .tap = MapEntry::Opens(panel),
          .isShown = isShown,
          .label = &PackTimeLeft,
          .name = name,
          // Offers the next pack if the time of the current pack is over.
          .update = [] { GiftPackageManager::Instance().GetIsPop(); }};
}

// The last entry is for the board and uses `IsPushingNovice`, which accepts only `NovicePackage`.
// A `Novice2Package` therefore has a button in the town but none on the board.
const AddMapEntry PackageEntries[] = {
    AddMapEntry(EntryFor(
        "Btn_Novice", "UIPanel_NovicePackage",
        {GiftPackageType::NovicePackage, GiftPackageType::Novice2Package, GiftPackageType::Novice3Package})),
    AddMapEntry(EntryFor("Btn_DressUp", "UIPanel_DressUpPackage", {GiftPackageType::DressUpPackage})),
    AddMapEntry(EntryFor("Btn_Gourmet", "UIPanel_GourmetPackage", {GiftPackageType::GourmetPackage})),
    AddMapEntry(EntryFor("Btn_DreamBag", "UIPanel_DreamBagPackage", {GiftPackageType::DreamBagPackage})),
    AddMapEntry({.button = "Btn_Novice",
                 .tap = MapEntry::Opens(Consts::UIPanel_NovicePackage),
                 .isShown = [] { return GiftPackageManager::Instance().IsPushingNovice(); },
                 .label = &PackTimeLeft,
                 .screen = MapEntry::Screen::Board})};

// The level isn't passed on: `TryAddGiftByLevelUp` reads `CurrentExpLevel` itself, so the player's
// data must already contain the new level.
const AtNewLevel PackagesOfLevel({.turn = 10, .take = [](int32_t /*level*/) {
                                    GiftPackageManager::Instance().TryAddGiftByLevelUp();
                                  }});

}  // namespace

void GiftPackagePanel::RefreshData() {
  const std::vector<int32_t>& queue = GiftPackageManager::Instance().GiftIndexList;
  // `m_LevelIndex` holds the id of a pack, not a level. It is -1 if the queue is empty.
  m_LevelIndex = queue.empty() ? -1 : queue.front();
  m_GiftDefinition = GiftPackageDefinition::Find(m_LevelIndex);
}

// Compares ids, not times. If the panel remembered pack 1 and its replacement, pack 2, is now
// first, this returns false.
bool GiftPackagePanel::IsOnOffer() const {
  const std::vector<int32_t>& queue = GiftPackageManager::Instance().GiftIndexList;
  return !queue.empty() && queue.front() == m_LevelIndex;
}

// Needs a pack from `RefreshData`; `m_GiftDefinition` must not be nullptr. The pack stays in the
// queue until `BuyPushNextGiftPackage` removes it.
void GiftPackagePanel::Grant(Vec3 from) const {
  GrantPack(m_GiftDefinition->AllRewards(), m_GiftDefinition->SaveID, from);
}

}  // namespace tansy
