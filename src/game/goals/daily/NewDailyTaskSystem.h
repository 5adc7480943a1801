#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/Members.h"
#include "engine/text/Wording.h"
#include "game/goals/daily/DailyTaskConfig.h"
#include "toolkit/utils/Singleton.h"

namespace tansy::Osprey::Timer {
class TimerBase;
}

namespace tansy {

/// The player's progress on the goals of one day.
struct GoalsOfDay {
  /// When the player first had this day's goals; `DateTime::Min` before the first day.
  DateTime lastDailyStartTime;
  int32_t lastDailyLv = 0;
  std::string lastDailyConfigName;
  int32_t spendGemCount = 0, spendCoinCount = 0, mergeCount = 0, getCoinCount = 0;
  std::vector<std::string> hasClaimDailyList;
  bool hasClaimFinishReward = false;

  bool HasBegun() const { return lastDailyStartTime != DateTime::Min; }

  HAS_MEMBERS(GoalsOfDay)
};

/// The player's points of one week and the chests claimed for them.
struct GoalsOfWeek {
  /// When the player first had this week's chests; `DateTime::Min` before the first week.
  DateTime lastWeekStartTime;
  int32_t lastWeekLv = 0;
  int32_t weekPoint = 0;
  std::vector<int32_t> hasClaimWeekList;

  bool HasBegun() const { return lastWeekStartTime != DateTime::Min; }

  HAS_MEMBERS(GoalsOfWeek)
};

/// The goals of the day and the points of the week. Game events count the player's progress. Claiming a
/// reached goal gives its reward and points for the week. Once all goals of the first group are claimed, the
/// prize of the day can be claimed, too. The points open the chests of the week. Past days and weeks are
/// kept, and continue if the clock is set back to them.
///
/// Starts with the game once the player's data is loaded, and again with each new day. It knows no panels;
/// they read its state and call its claim operations.
class NewDailyTaskSystem : public Singleton<NewDailyTaskSystem>, public GoalsOfDay, public GoalsOfWeek {
 public:
  enum class DailyTaskState { None, InProgress, CanClaim, Claimed, Lock };
  using Goal = DailyTaskDailyConfigItem::Goal;
  using Callback = std::function<void()>;

  /// Reloads the configuration and the saved record, and opens the goals of the current day.
  void InitSystem();
  void LoadConfigs();
  void LoadConfig_Week();
  void LoadConfig_Daily();

  /// Returns the revealed goals, group by group.
  std::vector<Goal> GetShowDailyTask();
  DailyTaskState GetDailyTaskState(const std::string& goalID) const;
  DailyTaskState GetWeekTaskState(int32_t score) const;
  bool CanClaim(const std::string& goalID) const;
  bool CanClaimDailyReward(const std::string& goalID) const;
  bool CanClaimFinishReward();
  bool CanClaimWeekReward(int32_t score) const;
  /// Each grants a reward, whose icons fly from `startWorldPos`, and then calls `callback`. Does neither if
  /// the reward can't be claimed.
  void TryClaimDailyReward(const std::string& goalID, Vec3 startWorldPos, const Callback& callback);
  void TryClaimStageReward(Vec3 startWorldPos, const Callback& callback);
  void TryClaimWeekReward(int32_t score, Vec3 startWorldPos, const Callback& callback);

  void AddWeekPoints(int32_t points);
  Wording GetDailyTaskLeftTime() const;
  Wording GetWeekTaskLeftTime() const;
  /// Returns the points that the last chest needs; -1 if there are no chests.
  int32_t GetWeekMaxScore() const;
  /// Returns the player's count for a type of goal.
  int32_t GetCounter(dailyTaskType type) const;
  /// Updates the list of reached goals and raises `HasRewardCanClaim`.
  void CheckHasTaskComplete();
  /// Whether anything could be claimed at the last `CheckHasTaskComplete`.
  bool HasReward() const { return hasReward_; }

  /// Saves the record. Does nothing while the goals are closed.
  void SaveMergeCount();
  /// Saves the record. While the goals are closed, it logs an error instead, unless `force` is true.
  void SaveData(bool force);
  std::string GetSaveDataToFirestore() const;
  /// Replaces the saved record with the cloud's. The goals stay closed until `InitSystem` runs again.
  void SetSaveDataFromFirestore(const std::string& text);

  std::optional<DailyTaskConfig> dailyTaskConfig;
  bool IsDailyTaskOpen = false;
  /// The last revealed group, and the last group of the day.
  int32_t currentIsHideIndex = 0, maxIsHideIndex = 0;
  DateTime activeWeekStartTime, activeWeekEndTime, activeDailyStartTime, activeDailyEndTime;
  DailyTaskConfig::Chests weekRewardDic;
  OrderedMap<std::string, Goal> dailyTaskDic;
  OrderedMap<int32_t, std::vector<Goal>> dailyTaskDicByIsHide;
  /// The prize of the day, and how many goals must be claimed for it.
  MergeRewardItem finialReward;
  int32_t finialRewardNeed = 0;
  std::vector<std::string> completeTaskList;
  /// Raised with whether anything can be claimed.
  Multicast<bool> HasRewardCanClaim;

  HAS_MEMBERS(NewDailyTaskSystem)

 private:
  void LoadData();
  void RefreshActivity();
  /// Start the current week or day, or continue it if the player has progress in it. Return false if there
  /// are no chests or goals for the player's level.
  bool TurnWeek(const DateTime& now);
  bool TurnDay(const DateTime& now, const std::string& configName);
  bool IsThisWeek(const GoalsOfWeek& week) const;
  bool IsToday(const GoalsOfDay& day) const;
  void BindRewards();
  void CheckCurrentIsHideIndex();
  /// Sets the timer that starts the next day.
  void CheckTimeEnd();
  void EndDay();

  void AddEvent();
  void OnSpendGems(int32_t amount);
  void OnSpendCoin(int32_t amount);
  void OnMerge(const std::string& templateName);
  void OnAddCoin(int32_t amount);
  void UpdateLevelEvent(int32_t level);

  bool IsReached(const DailyTaskGoal& goal) const;
  bool IsClaimed(const std::string& goalID) const;
  /// Adds without overflow: the counter stops at the limits of its type.
  static void AddTo(int32_t& counter, int32_t amount);
  void Count(int32_t& counter, int32_t amount);

  /// Past days and weeks, the latest last.
  std::vector<GoalsOfDay> otherDays_;
  std::vector<GoalsOfWeek> otherWeeks_;
  bool hasInit = false;
  bool hasReward_ = false;
  std::shared_ptr<Osprey::Timer::TimerBase> dayEnd_;
};

}  // namespace tansy
