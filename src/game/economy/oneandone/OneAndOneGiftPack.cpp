/*
 * Picks one offer from the configuration and tracks which of its two packs the player has taken.
 * The saved start and end identify the period to which the saved flags belong: if the calculated
 * period differs, the flags are cleared. `RefreshActivity` drives this at the start, after the
 * free pack is taken, and shortly after the offer ends. `Buy` and `ClaimFree` work only while
 * `hasPackOpen` is set.
 */
#include "game/economy/oneandone/OneAndOneGiftPack.h"

#include "game/board/player/PlayerData.h"
#include "game/economy/packs/OfferConfig.h"
#include "game/economy/packs/PackGrant.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/ActivityUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

constexpr const char* StartKey = "OAO_Start";
constexpr const char* EndKey = "OAO_End";
constexpr const char* BuyKey = "OAO_Buy";
constexpr const char* FreeKey = "OAO_free";
constexpr const char* ShowKey = "OAO_Show";
constexpr const char* PackId = "OAO_PACK";

// `isOpen`, `openLv` and `cycle` are passed in with their defaults already set. Times without a
// zone are read as UTC, to match the server clock used in `RefreshActivity`.
OneAndOneGiftConfig ReadConfig(const Json& offer) {
  OneAndOneGiftConfig config;
  OfferConfig::TryRead(offer, "isOpen", config.isOpen);
  OfferConfig::TryRead(offer, "openLv", config.openLv);
  OfferConfig::TryRead(offer, "cycle", config.cycle);
  DateTime::TryParse(offer["startTime"].ToText(), ZoneIfNone::Utc, config.startTime);
  DateTime::TryParse(offer["endTime"].ToText(), ZoneIfNone::Utc, config.endTime);
  config.buyRewards = MergeRewardItem::StringToItemList(offer["reward"]["buy"].ToText());
  config.freeRewards = MergeRewardItem::StringToItemList(offer["reward"]["free"].ToText());
  return config;
}

}  // namespace

// The order matters: `RefreshActivity` goes through the parsed offers and compares their periods
// with the saved one.
void OneAndOneGiftPack::Init() {
  ParseConfig();
  LoadData();
  RefreshActivity();
}

void OneAndOneGiftPack::ParseConfig() {
  giftConfigList.clear();
  const Json offers = OfferConfig::Read("oneandonegift");
  if (!offers.IsList()) return;
  for (const Json& offer : offers.Elements())
    if (offer.IsObject()) giftConfigList.push_back(ReadConfig(offer));
}

void OneAndOneGiftPack::LoadData() {
  startTime = DateTime::FromUnixMilliseconds(SaveUtils::GetLong(StartKey));
  endTime = DateTime::FromUnixMilliseconds(SaveUtils::GetLong(EndKey));
  isBuy = SaveUtils::GetBool(BuyKey);
  isClaimed_Free = SaveUtils::GetBool(FreeKey);
  isShow = SaveUtils::GetBool(ShowKey);
}

void OneAndOneGiftPack::SaveData() const {
  SaveUtils::SetLong(StartKey, startTime.UnixMilliseconds());
  SaveUtils::SetLong(EndKey, endTime.UnixMilliseconds());
  SaveUtils::SetBool(BuyKey, isBuy);
  SaveUtils::SetBool(FreeKey, isClaimed_Free);
  SaveUtils::SetBool(ShowKey, isShow);
}

// --- Finding the offer ----------------------------------------------------------------------

void OneAndOneGiftPack::RefreshActivity() {
  // Stays false if the loop finds no offer. The other fields then still describe the previous
  // offer, so check this flag before using them.
  hasPackOpen = false;
  for (const OneAndOneGiftConfig& config : giftConfigList) {
    DateTime start, end;
    // `openLv` is the lowest level that qualifies: with 5, a player at level 4 is skipped and one
    // at level 5 isn't.
    if (!config.isOpen || config.openLv > PlayerData::Level() ||
        !ActivityUtils::TryCalculateActivityDate(TimerSystem::ServerUtcNow(), config.startTime,
                                                 config.endTime, config.cycle, start, end))
      continue;
    // Both ends are compared, so a changed end alone also starts a new period and clears the
    // flags.
    if (start != startTime || end != endTime)
      BeginCycle(start, end);
    else if (isBuy && isClaimed_Free)
      continue;
    return Open(config);
  }
}

// Saves at once, so that the cleared flags and the new period are stored together.
void OneAndOneGiftPack::BeginCycle(const DateTime& start, const DateTime& end) {
  isBuy = isClaimed_Free = isShow = false;
  startTime = start;
  endTime = end;
  SaveData();
}

void OneAndOneGiftPack::Open(const OneAndOneGiftConfig& config) {
  currentConfig = config;
  payPack = std::make_shared<PayPackDefinition>();
  payPack->SaveID = PackId;
  payPack->RewardItems = config.buyRewards;
  hasPackOpen = true;
  TimerSystem& timers = *TimerSystem::Instance();
  // This can run several times in one period. Without the removal, each run would leave another
  // timer behind.
  timers.RemoveTimer(endTimer);
  // An offer that ends at 12:00:00 is refreshed at 12:00:01, when its period is over.
  endTimer = timers.AddTimer(endTime.AddSeconds(1), [this] { RefreshActivity(); });
}

// --- Buying ---------------------------------------------------------------------------------

bool OneAndOneGiftPack::Buy() {
  if (!hasPackOpen || isBuy) return false;
  // Sets and saves the flag before the grant, so that another call from then on returns false.
  BuySuccessCallBack();
  GrantPack(payPack->RewardItems, payPack->SaveID);
  return true;
}

void OneAndOneGiftPack::BuySuccessCallBack() {
  isBuy = true;
  SaveData();
}

bool OneAndOneGiftPack::ClaimFree() {
  if (!hasPackOpen || !isBuy || isClaimed_Free) return false;
  isClaimed_Free = true;
  SaveData();
  GrantPack(currentConfig.freeRewards, "OAO_Free");
  // Has to follow the grant, because `Open` may replace `currentConfig`. With both flags set, the
  // search passes over this period and either opens another offer or leaves `hasPackOpen` false.
  RefreshActivity();
  return true;
}

}  // namespace tansy
