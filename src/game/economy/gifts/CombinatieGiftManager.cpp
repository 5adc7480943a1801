/*
 * Chooses one offer from the remote configuration and lets the player take a pack from it once per
 * period. `Init` reads every entry, picks the one whose period contains the server's time, and has
 * `InitPayInfo` turn its rewards into four pack definitions. From then on, `IsOpen`, `BuyGift` and
 * the gift lists work with these definitions. The start of the period, saved as text, is the only
 * record that a pack was taken.
 */
#include "game/economy/gifts/CombinatieGiftManager.h"

#include <algorithm>
#include <limits>

#include "base/Log.h"
#include "game/board/player/PlayerData.h"
#include "game/economy/packs/OfferConfig.h"
#include "game/economy/packs/PackGrant.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/AnalyticsUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

const std::string RemoteKey = "CombiatieGift";
const std::string SaveKey_LastBuy = "Combinatie_LastBuy";
constexpr int32_t MostMoves = 1000;
constexpr double DaysWithoutAnEnd = 3;

/// Reads an offer from the remote configuration. Returns false if a reward can't be read, because an
/// incomplete pack must not be offered.
bool TryReadGift(const Json& entry, CombinatieGiftManager::CombinatieGift& gift) {
  OfferConfig::TryRead(entry, "isOpen", gift.isOpen);
  OfferConfig::TryRead(entry, "openLv", gift.openLv);
  OfferConfig::TryRead(entry, "loopDay", gift.m_loopDay);
  const DateTime now = TimerSystem::ServerUtcNow();
  gift.m_startTime = now.Date();
  OfferConfig::TryReadDate(entry, "startTime", gift.m_startTime);
  // The end is derived from the start, so the start must be read first. A start on the 1st gives
  // an end on the 4th, before `endTime` is looked up.
  gift.m_endTime = gift.m_startTime.AddDays(DaysWithoutAnEnd);
  OfferConfig::TryReadDate(entry, "endTime", gift.m_endTime);
  OfferConfig::MoveOn(gift.m_startTime, gift.m_endTime, gift.m_loopDay, MostMoves, now);
  // `&&` stops at the first list that fails, so the later lists of a refused gift stay empty.
  return OfferConfig::TryReadRewards(entry, "gift1List", gift.m_gift1Reward) &&
         OfferConfig::TryReadRewards(entry, "gift2List", gift.m_gift2Reward) &&
         OfferConfig::TryReadRewards(entry, "gift3List", gift.m_gift3Reward);
}

}  // namespace

// Resets everything first, so that an early return below leaves no offer: `isInit` stays false and
// `IsOpen` returns false.
void CombinatieGiftManager::Init() {
  isInit = false;
  curCombinatieGift = nullptr;
  combinatieGiftList.clear();
  Load();
  const Json config = OfferConfig::Read(RemoteKey);
  if (!config.IsList()) return;
  for (const Json& entry : config.Elements()) {
    CombinatieGift gift;
    // One unreadable entry rejects the whole configuration. If the second of three entries fails,
    // the first one stays in the list, but no offer is chosen.
    if (!TryReadGift(entry, gift)) return Log::Warning(RemoteKey + " has a reward whose number is none.");
    combinatieGiftList.push_back(std::move(gift));
  }
  isInit = true;

  const DateTime now = TimerSystem::ServerUtcNow();
  // The end is exclusive here, so when one period ends exactly as another begins, the later one is
  // chosen. If periods overlap, the first entry in the list wins.
  const auto gift = std::ranges::find_if(combinatieGiftList, [&](const CombinatieGift& each) {
    return each.m_startTime <= now && now < each.m_endTime;
  });
  // Stores a copy, so the current offer doesn't depend on the list, which may be cleared or grow.
  if (gift != combinatieGiftList.end()) curCombinatieGift = std::make_shared<const CombinatieGift>(*gift);
  InitPayInfo();
}

void CombinatieGiftManager::Load() { lastBuyGiftStartTime = SaveUtils::GetString(SaveKey_LastBuy); }
void CombinatieGiftManager::Save() const { SaveUtils::SetString(SaveKey_LastBuy, lastBuyGiftStartTime); }

// Has to be called again whenever `curCombinatieGift` is replaced, because the packs are granted
// from these definitions and not from the offer itself. Without an offer, it leaves the
// definitions as they are.
void CombinatieGiftManager::InitPayInfo() {
  if (!curCombinatieGift) return;
  const CombinatieGift& gift = *curCombinatieGift;
  std::vector<MergeRewardItem> all;
  // Appends the lists in the order 1, 2, 3 without merging equal items: lists of 2, 3 and 1
  // rewards give 6 entries.
  for (const auto* const rewards : {&gift.m_gift1Reward, &gift.m_gift2Reward, &gift.m_gift3Reward})
    all.insert(all.end(), rewards->begin(), rewards->end());
  packDefinition1 = PayPackDefinition::Create("CombinatieGift1", gift.m_gift1Reward);
  packDefinition2 = PayPackDefinition::Create("CombinatieGift2", gift.m_gift2Reward);
  packDefinition3 = PayPackDefinition::Create("CombinatieGift3", gift.m_gift3Reward);
  packDefinitionAll = PayPackDefinition::Create("CombinatieGiftAll", std::move(all));
}

const std::vector<MergeRewardItem>& CombinatieGiftManager::RewardsOf(const PayPackDefinition::PackRef& pack) {
  // Static, because the function returns a reference, which must stay valid when there is no pack.
  static const std::vector<MergeRewardItem> none;
  return pack ? pack->RewardItems : none;
}

bool CombinatieGiftManager::IsOpen() const {
  if (!isInit || !curCombinatieGift || !curCombinatieGift->isOpen) return false;
  // The combined pack is empty only if all three lists are. A single pack can still be empty, so
  // `BuyGift` checks the chosen one again.
  if (!packDefinitionAll || packDefinitionAll->RewardItems.empty()) return false;
  const CombinatieGift& gift = *curCombinatieGift;
  const DateTime now = TimerSystem::ServerUtcNow();
  // The saved text is compared with the start of the current period. Once an offer has another
  // start, the texts differ and the offer can open again, so nothing has to be reset.
  return gift.m_startTime <= now && now <= gift.m_endTime && PlayerData::Level() >= gift.openLv &&
         lastBuyGiftStartTime != gift.m_startTime.GeneralText();
}

int32_t CombinatieGiftManager::GetLeftTime() const {
  if (!curCombinatieGift || !curCombinatieGift->isOpen) return 0;
  const double seconds = (curCombinatieGift->m_endTime - TimerSystem::ServerUtcNow()).TotalSeconds();
  // The limit keeps the cast in range for an end that is more than 2,147,483,647 seconds away,
  // about 68 years. The cast drops fractions, so 0.9 seconds become 0.
  return static_cast<int32_t>(std::min<double>(seconds, std::numeric_limits<int32_t>::max()));
}

void CombinatieGiftManager::BuyGift(int32_t index, const std::function<void()>& successCB,
                                    const std::function<void()>& /*failedCB*/) {
  if (index < 0 || index > 3 || !IsOpen()) return;
  const struct {
    const PayPackDefinition::PackRef& pack;
    const char* tag;
  } offers[] = {{packDefinitionAll, "packall"},
                {packDefinition1, "pack1"},
                {packDefinition2, "pack2"},
                {packDefinition3, "pack3"}};
  // `index` is the position in `offers`, which is why the combined pack comes first. The range
  // check above keeps this access valid.
  const auto& [pack, tag] = offers[index];
  // Returns before anything is saved, so choosing an empty pack doesn't use up the period.
  if (pack->RewardItems.empty()) return;
  // End the offer before granting the pack. Code that is called by `GrantPack` may check `IsOpen`, which has
  // to return false by then.
  lastBuyGiftStartTime = curCombinatieGift->m_startTime.GeneralText();
  Save();
  GrantPack(pack->RewardItems, pack->SaveID);
  Osprey::Analytics::AnalyticsUtils::TrackActivityEvent("combinatiegift", tag, pack->Cost, true);
  if (successCB) successCB();
}

}  // namespace tansy
