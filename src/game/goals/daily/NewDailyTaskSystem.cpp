/*
 * Runs the daily goals: chooses the active week and day from the remote configuration, counts the
 * player's progress and saves it. `InitSystem` loads the configuration and the saved progress,
 * resets what belongs to an earlier period, and binds the goals and rewards of the player's tier.
 * From then on, game events raise the counters, and each change is followed by a check for rewards
 * and a save. A timer at the end of the day starts the sequence again. `IsDailyTaskOpen` is true
 * only after the binding has succeeded; until then, events aren't counted and saves have to be
 * forced.
 */
#include "game/goals/daily/NewDailyTaskSystem.h"

#include <algorithm>
#include <limits>

#include "base/Guard.h"
#include "base/TurnPeriod.h"
#include "base/UtcText.h"
#include "game/board/player/PlayerData.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/LogUtils.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"
#include "sdk/online/activities/ActivityUtils.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::RemoteConfig::RemoteConfigSystem;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

const std::string SaveKey = Consts::SaveKey_DailyTaskData;
// Limits how many texts are requested, since `configCount` itself comes from the remote
// configuration.
constexpr int32_t MostDailyConfigs = 100;

/// Returns the tier of a player at `level`. `tiers` has the first level of each tier as its key. Returns
/// nullopt if the player's level is too low for any tier.
template <class Value>
std::optional<int32_t> TierFor(int32_t level, const OrderedMap<int32_t, Value>& tiers) {
  // With tiers 1, 10 and 20, level 15 gives 10, and level 0 gives nullopt. Comparing with `best`
  // makes the result independent of the order of the entries.
  std::optional<int32_t> best;
  for (const auto& [tier, value] : tiers)
    if (tier <= level && (!best || tier > *best)) best = tier;
  return best;
}

}  // namespace

// The names in `As` are the keys in the saved record. They have to stay as they are even if a
// field is renamed, or progress saved earlier is no longer found.
MEMBERS_OF(GoalsOfDay, (lastDailyStartTime, As("dailyTime"), Using<UtcText>), (lastDailyLv, As("dailyLv")),
           (lastDailyConfigName, As("dailyConfig")), (spendGemCount, As("spendGems")),
           (spendCoinCount, As("spendCoins")), mergeCount, getCoinCount,
           (hasClaimDailyList, As("claimDaily")), (hasClaimFinishReward, As("claimFinish")))
MEMBERS_OF(GoalsOfWeek, (lastWeekStartTime, As("weekTime"), Using<UtcText>), (lastWeekLv, As("weekLv")),
           weekPoint, (hasClaimWeekList, As("claimWeek")))
void NewDailyTaskSystem::DescribeMembers(MemberDescription<NewDailyTaskSystem>& members) {
  members.AddBase<GoalsOfDay>();
  members.AddBase<GoalsOfWeek>();
  members.Add<&NewDailyTaskSystem::otherDays_>("otherDays");
  members.Add<&NewDailyTaskSystem::otherWeeks_>("otherWeeks");
}

// --- Start -------------------------------------------------------------------------

void NewDailyTaskSystem::InitSystem() {
  // The order matters: `RefreshActivity` compares the loaded progress with the loaded
  // configuration to decide whether it still belongs to the active week and day.
  LoadConfigs();
  LoadData();
  RefreshActivity();
  if (!IsDailyTaskOpen) return;
  AddEvent();
  CheckHasTaskComplete();
  CheckTimeEnd();
}

void NewDailyTaskSystem::LoadConfigs() {
  LoadConfig_Week();
  LoadConfig_Daily();
}

void NewDailyTaskSystem::LoadConfig_Week() {
  const std::string text = RemoteConfigSystem::GetRemoteConfig_String("daily_goals_week");
  // An empty text keeps the configuration from before. A text that is invalid or switches the
  // goals off removes it.
  if (!text.empty()) dailyTaskConfig = DailyTaskConfig::Parse(text);
}

void NewDailyTaskSystem::LoadConfig_Daily() {
  if (!dailyTaskConfig) return;
  // Removes days that are no longer configured if the system starts again with a smaller
  // `configCount`.
  dailyTaskConfig->dailyConfigDic.Clear();
  // The names count from 1: a `configCount` of 3 reads `daily_goals_1` to `daily_goals_3`.
  for (int32_t n = 1; n <= std::min(dailyTaskConfig->configCount, MostDailyConfigs); ++n) {
    const std::string name = "daily_goals_" + std::to_string(n);
    dailyTaskConfig->dailyConfigDic.Set(
        name, DailyTaskDailyConfig::Parse(RemoteConfigSystem::GetRemoteConfig_String(name)));
  }
}

void NewDailyTaskSystem::RefreshActivity() {
  // Closed until `BindRewards` opens it, so each early return below leaves the goals closed.
  IsDailyTaskOpen = false;
  if (!dailyTaskConfig || !dailyTaskConfig->isOpen) return;
  const DailyTaskConfig& config = *dailyTaskConfig;
  // Below the start level, waits for a level-up; `UpdateLevelEvent` then starts the system again.
  if (PlayerData::Level() < config.startLv)
    return EventManager::RegisterEvent(EventActionConsts::MapEvent_UpdateLevel, this,
                                       &NewDailyTaskSystem::UpdateLevelEvent);

  const DateTime now = TimerSystem::ServerUtcNow();
  if (!ActivityUtils::TryCalculateActivityDate(now, config.weekStartTime, config.weekEndTime,
                                               config.weekCycle, activeWeekStartTime, activeWeekEndTime))
    return;
  // The first day whose time window contains `now` wins. The search stops there, so the last call
  // has filled the active times of the day for this entry.
  const auto today = std::ranges::find_if(config.dailyConfigDic, [&](const auto& entry) {
    const DailyTaskDailyConfig& day = entry.second;
    return ActivityUtils::TryCalculateActivityDate(now, day.startTime, day.endTime, day.cycle,
                                                   activeDailyStartTime, activeDailyEndTime);
  });
  if (today == config.dailyConfigDic.end()) return;

  // Both are determined before any reset, because a reset replaces the saved period and would make
  // the old one look current. The results are needed again for the save below.
  const bool isSameWeek = IsThisWeek(*this), isSameDay = IsToday(*this);
  if (!isSameWeek && !ResetWeekData(now)) return;
  if (!isSameDay && !ResetDailyData(now, today->first)) return;
  // Forced, because `IsDailyTaskOpen` is still false here.
  if (!isSameWeek || !isSameDay) SaveData(true);
  BindRewards();
}

// The saved week is current if it began inside the active window, ends included, and its tier is
// still configured. `BindRewards` relies on the tier, as it looks it up with `At`.
bool NewDailyTaskSystem::IsThisWeek(const GoalsOfWeek& week) const {
  return week.lastWeekStartTime >= activeWeekStartTime && week.lastWeekStartTime <= activeWeekEndTime &&
         dailyTaskConfig->weekConfigDic.Has(week.lastWeekLv);
}

// Like `IsThisWeek`, but the saved configuration name also has to exist, since the goals are
// looked up by it.
bool NewDailyTaskSystem::IsToday(const GoalsOfDay& day) const {
  const DailyTaskDailyConfig* const config = dailyTaskConfig->dailyConfigDic.Find(day.lastDailyConfigName);
  return day.lastDailyStartTime >= activeDailyStartTime && day.lastDailyStartTime <= activeDailyEndTime &&
         config && config->dailyDic.Has(day.lastDailyLv);
}

bool NewDailyTaskSystem::ResetWeekData(const DateTime& now) {
  // The tier is chosen once, from the level at the reset, and saved with the week. A later
  // level-up takes effect only in the next period. If the level is too low for every tier, nothing
  // is reset and the goals stay closed.
  const auto tier = TierFor(PlayerData::Level(), dailyTaskConfig->weekConfigDic);
  if (!tier) return false;
  TurnPeriod<GoalsOfWeek>(*this, otherWeeks_, {.lastWeekStartTime = now, .lastWeekLv = *tier},
                          [this](const GoalsOfWeek& week) { return IsThisWeek(week); });
  return true;
}

bool NewDailyTaskSystem::ResetDailyData(const DateTime& now, const std::string& configName) {
  const auto tier = TierFor(PlayerData::Level(), dailyTaskConfig->dailyConfigDic.At(configName).dailyDic);
  if (!tier) return false;
  // The name is stored with the progress so that, after a restart, `IsToday` and `BindRewards`
  // find the same goals again.
  TurnPeriod<GoalsOfDay>(*this, otherDays_,
                         {.lastDailyStartTime = now, .lastDailyLv = *tier, .lastDailyConfigName = configName},
                         [this](const GoalsOfDay& day) { return IsToday(day); });
  return true;
}

void NewDailyTaskSystem::BindRewards() {
  weekRewardDic = dailyTaskConfig->weekConfigDic.At(lastWeekLv);
  const DailyTaskDailyConfigItem& day =
      dailyTaskConfig->dailyConfigDic.At(lastDailyConfigName).dailyDic.At(lastDailyLv);
  const auto* const firstGroup = day.goalsByIsHide.Find(0);
  // Group 0 has the goals that are visible from the start; without it the day isn't opened.
  if (!firstGroup) return;
  dailyTaskDic = day.goals;
  dailyTaskDicByIsHide = day.goalsByIsHide;
  finialReward = day.finalReward;
  // The stage reward needs as many claims as group 0 has goals.
  finialRewardNeed = static_cast<int32_t>(firstGroup->size());
  for (const auto& [group, goals] : dailyTaskDicByIsHide) maxIsHideIndex = std::max(maxIsHideIndex, group);
  // Has to follow the loop above, because the index is limited to `maxIsHideIndex`.
  CheckCurrentIsHideIndex();
  IsDailyTaskOpen = true;
}

void NewDailyTaskSystem::CheckTimeEnd() {
  // `InitSystem` runs once more for each new day, so an earlier timer is removed before a new one
  // is set.
  TimerSystem::Instance()->RemoveTimer(dayEndTimer_);
  // At the exact end of a time window, no day is active, so the next day starts one tick later.
  dayEndTimer_ = TimerSystem::Instance()->AddTimer(activeDailyEndTime.AddTicks(1), [this] { EndDay(); });
}

void NewDailyTaskSystem::EndDay() {
  // Save first, because `InitSystem` loads the saved record again, and the progress of the week must not be
  // lost.
  SaveData(true);
  IsDailyTaskOpen = false;
  UISystem::Instance().HideUI(Consts::UIPanel_NewDailyTask);
  InitSystem();
}

// --- Counting ------------------------------------------------------------------------

void NewDailyTaskSystem::AddEvent() {
  // The handlers are registered only the first time, although `InitSystem` runs repeatedly. A
  // second registration could count each event twice.
  if (std::exchange(hasInit, true)) return;
  EventManager::RegisterEvent(EventActionConsts::MergeEvent_SpendGems, this,
                              &NewDailyTaskSystem::OnSpendGems);
  EventManager::RegisterEvent(EventActionConsts::MapEvent_SpendCoin, this, &NewDailyTaskSystem::OnSpendCoin);
  EventManager::RegisterEvent(EventActionConsts::MergeEvent_Merge, this, &NewDailyTaskSystem::OnMerge);
  EventManager::RegisterEvent(EventActionConsts::MapEvent_AddCoin, this, &NewDailyTaskSystem::OnAddCoin);
}

void NewDailyTaskSystem::AddTo(int32_t& counter, int32_t amount) {
  constexpr int64_t Least = std::numeric_limits<int32_t>::min(), Most = std::numeric_limits<int32_t>::max();
  // Adds in 64 bits and then limits the result: 2147483000 plus 1000 gives 2147483647 instead of
  // wrapping to a negative number.
  counter = static_cast<int32_t>(std::clamp(int64_t{counter} + amount, Least, Most));
}

// The common path of all counting events. Events that arrive while the goals are closed are
// dropped, not counted later.
void NewDailyTaskSystem::AddToCounter(int32_t& counter, int32_t amount) {
  if (!IsDailyTaskOpen) return;
  AddTo(counter, amount);
  CheckHasTaskComplete();
  SaveData(false);
}

void NewDailyTaskSystem::OnSpendGems(int32_t amount) { AddToCounter(spendGemCount, amount); }
void NewDailyTaskSystem::OnSpendCoin(int32_t amount) { AddToCounter(spendCoinCount, amount); }
// Each merge counts as 1, whatever was merged.
void NewDailyTaskSystem::OnMerge(const std::string& /*templateName*/) { AddToCounter(mergeCount, 1); }
void NewDailyTaskSystem::OnAddCoin(int32_t amount) { AddToCounter(getCoinCount, amount); }

void NewDailyTaskSystem::UpdateLevelEvent(int32_t level) {
  if (IsDailyTaskOpen || !dailyTaskConfig || level < dailyTaskConfig->startLv) return;
  // Unregistered before the restart, because `RefreshActivity` registers the handler again if it
  // still finds the level too low.
  EventManager::UnregisterEvent(EventActionConsts::MapEvent_UpdateLevel, this,
                                &NewDailyTaskSystem::UpdateLevelEvent);
  InitSystem();
}

int32_t NewDailyTaskSystem::GetCounter(dailyTaskType type) const {
  switch (type) {
    case dailyTaskType::spendCoin:
      return spendCoinCount;
    case dailyTaskType::spendGem:
      return spendGemCount;
    case dailyTaskType::merge:
      return mergeCount;
    case dailyTaskType::getCoins:
      return getCoinCount;
    case dailyTaskType::none:
      break;
  }
  // Goals of type `none` have no counter.
  return 0;
}

// --- Times and saving --------------------------------------------------------------

Wording NewDailyTaskSystem::GetDailyTaskLeftTime() const { return MyTimer::TextUntil(activeDailyEndTime); }
Wording NewDailyTaskSystem::GetWeekTaskLeftTime() const { return MyTimer::TextUntil(activeWeekEndTime); }

void NewDailyTaskSystem::LoadData() { SavedRecord::Load(SaveKey, *this); }

void NewDailyTaskSystem::SaveMergeCount() {
  // Checks first, because `SaveData` would log an error while the goals are closed.
  if (IsDailyTaskOpen) SaveData(false);
}

// `force` is for saves that are needed while the goals are closed, such as the one after a reset
// in `RefreshActivity`.
void NewDailyTaskSystem::SaveData(bool force) {
  if (!IsDailyTaskOpen && !force) return Osprey::LogUtils::LogErrorToSDK("daily task is not open!");
  RunGuarded("[Save Data error!]",
             [this] { SaveUtils::SetString(SaveKey, WriteRecord(*this).IndentedText()); });
}

// Returns the record as it was last saved, not the progress in memory.
std::string NewDailyTaskSystem::GetSaveDataToFirestore() const { return SaveUtils::GetString(SaveKey); }

void NewDailyTaskSystem::SetSaveDataFromFirestore(const std::string& text) {
  SaveUtils::SetString(SaveKey, text);
  // Closing the goals keeps events from counting and then saving over the new record. They stay
  // closed until `InitSystem` runs again and loads it.
  IsDailyTaskOpen = false;
  // Reset the progress here: if `text` is empty, the next `LoadData` changes nothing and would keep the old
  // progress.
  static_cast<GoalsOfDay&>(*this) = {};
  static_cast<GoalsOfWeek&>(*this) = {};
  otherDays_.clear();
  otherWeeks_.clear();
  // Stop the timer for the end of the day. It would save the present progress over the record from the cloud.
  TimerSystem::Instance()->RemoveTimer(dayEndTimer_);
}

}  // namespace tansy
