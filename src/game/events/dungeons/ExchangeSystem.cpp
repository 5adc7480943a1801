/*
 * Keeps the entries of the exchange stand, saves them on the device and converts them for the
 * cloud. The entries, the overall reward and the refresh time have separate keys and separate save
 * methods, and `InitSystem` loads them together. `ExchangeItem` saves the entries by itself.
 * `SetSaveDataFromFirestore` changes only the members in memory, so the save methods have to be
 * called to keep its result on the device.
 */
#include "game/events/dungeons/ExchangeSystem.h"

#include <algorithm>

#include "game/board/record/MergeLevelManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "sdk/foundation/core/ReadFromCloud.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* TimeKey = "refreshTime";

/// An entry of the exchange stand, as it is saved in the cloud.
struct CloudEntry {
  // Holds only the name and number of the two items. `countLimit` isn't part of the cloud record.
  std::string SaveID, NeedItem;
  int32_t NeedNum = 0;
  std::string RewardItem;
  int32_t RewardNum = 0;
  bool IsRewarad = false;
  MEMBERS(CloudEntry, SaveID, NeedItem, NeedNum, RewardItem, RewardNum, IsRewarad)
};

}  // namespace

void ExchangeSystem::InitSystem() {
  // The saved entries decide whether anything is loaded. Without them the time and the overall
  // reward are skipped too, and only the refresh event is sent.
  if (!SaveUtils::HasKey(Consts::SaveKey_Dungeon1Func))
    return OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "RefreshEvent_ResetCheckActivityIcon");
  SavedRecord::Load(Consts::overallProgressData, rateRewardItem);
  if (SaveUtils::HasKey(TimeKey)) refreshTime = DateTime(SaveUtils::GetLong(TimeKey));
  SavedRecord::Load(Consts::SaveKey_Dungeon1Func, exchangeDatasList);
}

bool ExchangeSystem::IsOnBoard(const MergeRewardItem& need) {
  return MergeLevelManager::Instance().ReturnItemNumByPrefabName(need.ShowRewardPrefabName(),
                                                                 MergeLevelManager::MapName_Main) >= need.num;
}

// Each entry is checked on its own. If two open entries both need 3 of the same item, 3 on the
// board are enough for both.
bool ExchangeSystem::IsHaveRedPoint() const {
  return std::ranges::any_of(exchangeDatasList, [](const ExchangeData& entry) {
    return !entry.IsRewarad && IsOnBoard(entry.needItem);
  });
}

// Checks neither the needed items nor `IsRewarad`, so the caller has to do that first. `entry`
// must be an element of `exchangeDatasList`: the flag is set through the reference and then that
// list is saved, so a flag set on a copy would not be stored.
void ExchangeSystem::ExchangeItem(ExchangeData& entry) {
  GameManager::Instance()->Give(
      {.rewards = {entry.rewardItem}, .reason = "exchange", .show = RewardShow::Popup});
  entry.IsRewarad = true;
  SaveDungeon1FuncList();
}

int32_t ExchangeSystem::GetRewardCount() const {
  return static_cast<int32_t>(std::ranges::count(exchangeDatasList, true, &ExchangeData::IsRewarad));
}

void ExchangeSystem::SaveDungeon1FuncList() const {
  SavedRecord::Save(Consts::SaveKey_Dungeon1Func, exchangeDatasList);
}
void ExchangeSystem::SaveoverallProgressList() const {
  SavedRecord::Save(Consts::overallProgressData, rateRewardItem);
}
// The device keeps the time as a number of UTC ticks, while the cloud record contains it as text.
void ExchangeSystem::SaveTime() const { SaveUtils::SetLong(TimeKey, refreshTime.UtcTicks()); }

Json ExchangeSystem::GetSaveDataToFirestore() const {
  std::vector<CloudEntry> entries;
  for (const ExchangeData& entry : exchangeDatasList)
    entries.push_back({entry.saveID, entry.needItem.name, entry.needItem.num, entry.rewardItem.name,
                       entry.rewardItem.num, entry.IsRewarad});
  return Json(Json::Object{{"refreshTime", refreshTime.GeneralText()},
                           {"exchangeDatasList", WriteRecord(entries)},
                           {"rateRewardItem", rateRewardItem.name}});
}

void ExchangeSystem::SetSaveDataFromFirestore(const Json& record) {
  if (!record.IsObject()) return;
  DateTime::TryParse(record["refreshTime"].ToText(), ZoneIfNone::Local, refreshTime);
  // Anything but a list leaves the entries untouched. An empty list does count and removes all
  // entries.
  if (record["exchangeDatasList"].IsList()) {
    exchangeDatasList.clear();
    std::vector<CloudEntry> entries;
    Osprey::SaveData::ReadFromCloud(entries, record["exchangeDatasList"], "the exchange stand");
    // The limit isn't in the record, so each restored entry gets 1, the same as the default of
    // `countLimit`.
    for (const CloudEntry& entry : entries)
      exchangeDatasList.push_back({entry.SaveID,
                                   {entry.NeedItem, entry.NeedNum, ""},
                                   {entry.RewardItem, entry.RewardNum, ""},
                                   1,
                                   entry.IsRewarad});
  }
  // The record has only the name of the overall reward, so its number is set to 1.
  if (!record["rateRewardItem"].IsNull()) rateRewardItem = {record["rateRewardItem"].ToText(), 1, ""};
}

}  // namespace tansy
