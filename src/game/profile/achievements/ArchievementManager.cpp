/*
 * Keeps the player's counters, saves them as one record, and reports achievements whose condition
 * is met. Spent and received currencies, finished tasks and other events end in AddToCounter,
 * which compares the new count with the thresholds of its kind. Areas have no counter and are
 * checked through the user's finished tasks. Both ways lead to TryUpdateArchievement, which
 * remembers in the saved data what was already reported.
 */
#include "game/profile/achievements/ArchievementManager.h"

#include <algorithm>
#include <limits>

#include "base/Numbers.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/AtTaskDone.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/ReadFromCloud.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::ReadFromCloud;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

const std::string SaveKey = "SaveKey_Achievement";

// The area is checked after each task, because any task may be the one that completes it.
const AtTaskDone CountTask({.turn = 20, .take = [](const TaskItem& task) {
                              ArchievementManager::Instance().TryUpdateTaskDataArchievement(1);
                              ArchievementManager::Instance().TryUpdateAreaArchievement(task.areaId);
                            }});

}  // namespace

void ArchievementManager::InitSystem() { SavedRecord::Load(SaveKey, *this); }
void ArchievementManager::SaveData() { SavedRecord::Save(SaveKey, *this); }

void ArchievementManager::CountSpent(CurrencyID currency, int32_t amount) {
  if (currency == CurrencyID::Coins) TryUpdateCostCoinsArchievement(amount);
  if (currency == CurrencyID::Gems) TryUpdatecostDiamondsArchievement(amount);
  if (currency == CurrencyID::Energy) TryUpdateCostEnergyArchievement(amount);
}

// Received energy isn't counted; only spent energy has a counter.
void ArchievementManager::CountAdded(CurrencyID currency, int32_t amount) {
  if (currency == CurrencyID::Coins) TryUpdateGetCoinsArchievement(amount);
  if (currency == CurrencyID::Gems) TryUpdateGetDiamondsArchievement(amount);
}

void ArchievementManager::TryInitData(const Json& record) {
  if (!record.IsObject()) return;
  ReadFromCloud(*this, record, "the achievements");
}

// Restoring only replaces the counters and reports nothing. Thresholds that the restored count has
// already passed are reported when AddToCounter next runs for that kind.
void ArchievementManager::SetSaveDataFromFirestore(const Json& record) {
  TryInitData(record);
  SaveData();
}

// The sum is made in 64 bits and capped, so a counter at 2147483000 that gets 1000 more stops at
// 2147483647 instead of overflowing. One call can pass several thresholds: from 90, adding 200
// gives 290, which passes both 100 and 250. A count equal to the threshold isn't enough.
void ArchievementManager::AddToCounter(int32_t& counter, int32_t num, AchievementType type) {
  constexpr int64_t Most = std::numeric_limits<int32_t>::max();
  counter = static_cast<int32_t>(std::min(int64_t{counter} + num, Most));
  if (const AchievementConfig::Thresholds* const thresholds = AchievementConfig::Data->Find(type))
    for (const auto& [rate, id] : *thresholds)
      if (int32_t threshold = 0; TryParseInt32(rate, threshold) && threshold < counter)
        TryUpdateArchievement(rate, type);
  SaveData();
}

bool ArchievementManager::GetAreaIsFnished(const std::string& areaId) {
  return GameManager::Instance()->User->GetAreaIsFnished(areaId);
}

void ArchievementManager::TryUpdateAreaArchievement(const std::string& areaId) {
  if (!GetAreaIsFnished(areaId)) return;
  TryUpdateArchievement(areaId, AchievementType::area);
  SaveData();
}

void ArchievementManager::TryUpdateArchievement(const std::string& id, AchievementType type) {
  // The kind is part of the key, because the same condition, such as 100, can occur in several
  // kinds.
  const std::string reported = EnumText(type) + id;
  // AddToCounter comes here again for each threshold passed long ago, so this check is what
  // prevents repeated reports.
  if (SaveUtils::GetBool(reported)) return;
  SaveUtils::SetBool(reported, true);
  const AchievementConfig::Thresholds* const thresholds = AchievementConfig::Data->Find(type);
  // Report the achievement's id from the table, not the parameter `id`. The parameter is only the condition,
  // such as a count, and achievements of different kinds can have the same condition.
  if (const std::string* const achievement = thresholds ? thresholds->Find(id) : nullptr)
    Osprey::KestrelSdk::Instance().UpdateArchievement(*achievement, 100);
}

}  // namespace tansy
