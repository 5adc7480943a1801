#include "game/economy/gifts/PushGiftManager.h"

#include <algorithm>

#include "base/Guard.h"
#include "base/Members.h"
#include "game/board/player/PlayerData.h"
#include "game/economy/packs/OfferConfig.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SavedRecord;
using Osprey::Timer::TimerSystem;

namespace {

const std::string RemoteKey = "PushGift";
const std::string SaveKey = Consts::SaveKey_PushGiftData;
/// To find the current period of a repeated gift, its first period is moved forward by `loopDay` days until
/// it ends in the future. This is the most times that it is moved.
constexpr int32_t MostMoves = 100;

struct PushGiftData {
  /// `PushGiftManager::hasBuyDic` as JSON.
  std::string hasBuyDic;
  MEMBERS(PushGiftData, hasBuyDic)
};

}  // namespace

void PushGiftManager::InitPushGift() {
  LoadRemoteConfig();
  if (!isOpen_Config) return;
  LoadData();
  CheckCurPushGift(PlayerData::Level());
  EventManager::RegisterEvent(EventActionConsts::MapEvent_UpdateLevel, this,
                              &PushGiftManager::CheckCurPushGift);
}

void PushGiftManager::LoadRemoteConfig() {
  const Json config = OfferConfig::Read(RemoteKey);
  OfferConfig::TryRead(config, "isOpen", isOpen_Config);
  if (!isOpen_Config) return;
  OfferConfig::TryRead(config, "openLv", openLv);
  for (const Json& entry : OfferConfig::ReadList(config, "data")) {
    PushGiftStruct gift;
    OfferConfig::TryReadDate(entry, "startTime", gift.startTime);
    OfferConfig::TryReadDate(entry, "endTime", gift.endTime);
    OfferConfig::TryRead(entry, "loopDay", gift.loopDay);
    gift.saveId = entry["saveID"].ToText();
    gift.rewardList = OfferConfig::ReadRewards(entry, "rewardList");
    OfferConfig::MoveOn(gift.startTime, gift.endTime, gift.loopDay, MostMoves, TimerSystem::ServerUtcNow());
    totalPushGiftList.push_back(std::move(gift));
  }
}

void PushGiftManager::LoadData() {
  PushGiftData saved;
  if (!SavedRecord::Load(SaveKey, saved) || saved.hasBuyDic.empty()) return;
  RunGuarded("Reading the gifts that were taken", [&] {
    hasBuyDic = ReadRecord<OrderedMap<std::string, DateTime>>(Json::Parse(saved.hasBuyDic));
  });
}

void PushGiftManager::SaveData() const {
  if (hasGift) SavedRecord::Save(SaveKey, PushGiftData{WriteRecord(hasBuyDic).Text()});
}

void PushGiftManager::CheckCurPushGift(int32_t playerLevel) {
  if (!isOpen_Config || playerLevel < openLv) return;
  ScreenHasByList();
  const DateTime now = TimerSystem::ServerUtcNow();
  const auto gift = std::ranges::find_if(totalPushGiftList, [&](const PushGiftStruct& each) {
    if (now <= each.startTime || each.endTime <= now || each.rewardList.empty()) return false;
    // Skips gifts that the player has already taken in this period. `taken` is the end of the period in which
    // they took the gift. If it is later than the end of the current period, the clock was ahead when they
    // took the gift. The gift is then offered again.
    const DateTime* const taken = hasBuyDic.Find(each.saveId);
    return !taken || each.endTime < *taken;
  });
  hasGift = gift != totalPushGiftList.end();
  if (hasGift) curPushGift = *gift;
}

void PushGiftManager::ScreenHasByList() {
  const DateTime now = TimerSystem::ServerUtcNow();
  const auto taken = hasBuyDic;
  for (const auto& [id, end] : taken)
    if (end < now) hasBuyDic.Remove(id);
}

Wording PushGiftManager::GetPushGiftLeftTime() const {
  if (!hasGift) return "";
  return MyTimer::TextUntil(curPushGift.endTime);
}

void PushGiftManager::BuyCurPushGift() {
  if (!hasGift) return;
  hasBuyDic.Set(curPushGift.saveId, curPushGift.endTime);
  SaveData();
  CheckCurPushGift(PlayerData::Level());
}

}  // namespace tansy
