/*
 * Lets developers open each gift panel from a button, whatever the player's progress. `OnBegin`
 * connects the buttons listed in `Entries` to small functions, which write directly to the state
 * of the gift managers and then open a panel. They overwrite the real queue, offer, level or gem
 * count instead of working on a copy.
 */
#include "game/economy/gifts/GiftGallery.h"

#include "engine/ui/controls/Button.h"
#include "game/board/player/PlayerData.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(GiftGallery)

namespace {

using Osprey::Timer::TimerSystem;

void Open(const char* panel) { UISystem::Instance().ShowUI(panel, UIShowLayer::TopPopup); }

template <int32_t Id>
void OfferPack() {
  GiftPackageManager& packs = GiftPackageManager::Instance();
  packs.GiftIndexList = {Id};
  // Makes the remaining time negative. Otherwise `PushNextGiftData` would see a running offer and
  // leave its end time to the new pack.
  packs.PushGiftEndTime = DateTime::Min;
  packs.PushNextGiftData();
  packs.OpenGiftPackageView();
}

// Opens the panel by its name, because `OpenGiftPackageView` would choose one by the type of the
// pack.
void OfferPushPack() {
  GiftPackageManager::Instance().GiftIndexList = {4};
  Open("UIPanel_push1Package");
}

/// Makes a gift from the remote configuration available, regardless of the date. `Index` is its position in
/// the list of gifts.
template <size_t Index>
void OfferPushed() {
  PushGiftManager& gifts = PushGiftManager::Instance();
  // The configuration may contain fewer gifts. `OfferPushed<3>` needs at least four; with fewer,
  // the button does nothing.
  if (gifts.totalPushGiftList.size() <= Index) return;
  gifts.curPushGift = gifts.totalPushGiftList[Index];
  gifts.curPushGift.endTime = TimerSystem::ServerUtcNow().AddHours(50);
  gifts.hasGift = true;
  Open(Consts::UIPanel_PushGift);
}

void OfferThree() {
  CombinatieGiftManager& gifts = CombinatieGiftManager::Instance();
  if (gifts.combinatieGiftList.empty()) return;
  // A copy, so the changes below don't alter the period in the list.
  auto gift = gifts.combinatieGiftList.front();
  // `IsOpen` compares the player's level with `openLv`, so the level is set to just what the offer
  // needs.
  GameManager::Instance()->playerData->CurrentExpLevel = gift.openLv;
  // Starting an hour ago puts the current time inside the period, with 71 of the 72 hours left.
  // The new start also differs from that of a pack taken earlier, so the offer doesn't count as
  // taken.
  gift.m_startTime = TimerSystem::ServerUtcNow().AddHours(-1);
  gift.m_endTime = gift.m_startTime.AddDays(3);
  gifts.curCombinatieGift = std::make_shared<const CombinatieGiftManager::CombinatieGift>(gift);
  gifts.InitPayInfo();
  Open(Consts::UIPanel_CombinatieGift);
}

template <int32_t Gems>
void OfferBank() {
  PiggyBankManager::Instance().curGemNum = Gems;
  Open(Consts::UIPanel_PiggyBank);
}

// `open` is a plain function pointer without parameters, so the pack ids, positions and gem counts
// are passed as template arguments.
struct Entry {
  const char* button;
  void (*open)();
};
constexpr Entry Entries[] = {
    {"Novice", OfferPack<1>},     {"Novice 2", OfferPack<2>},     {"Gourmet", OfferPack<3>},
    {"DressUp", OfferPack<4>},    {"DreamBag", OfferPack<5>},     {"Novice 3", OfferPack<6>},
    {"Push pack", OfferPushPack}, {"Push three", OfferPushed<0>}, {"Push five", OfferPushed<3>},
    {"Combination", OfferThree},  {"Bank", OfferBank<165>},       {"Full bank", OfferBank<300>},
};

}  // namespace

// Entries whose button isn't in the scene are skipped. A node that is found must have a `Button`
// component, because the result of `Get` is used unchecked.
void GiftGallery::OnBegin() {
  for (const Entry& entry : Entries)
    if (const Ref<Node> button = GetNode().FindChild(entry.button))
      button->Get<Button>()->Clicked.Add(this, entry.open);
}

}  // namespace tansy
