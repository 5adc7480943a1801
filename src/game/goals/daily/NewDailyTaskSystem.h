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
  /// The time at which the goals of this day became available to the player; `DateTime::Min` if there have
  /// never been any goals.
  DateTime lastDailyStartTime;
  /// The first level of the player's tier (see `DailyTaskDailyConfigItem`). Stays the same all day, even if
  /// the player reaches a new level.
  int32_t lastDailyLv = 0;
  std::string lastDailyConfigName;
  int32_t spendGemCount = 0, spendCoinCount = 0, mergeCount = 0, getCoinCount = 0;
  std::vector<std::string> hasClaimDailyList;
  bool hasClaimFinishReward = false;

  bool HasBegun() const { return lastDailyStartTime != DateTime::Min; }

  HAS_MEMBERS(GoalsOfDay)
};

/// The points that the player has collected in one week, and the weekly chests that they have claimed.
struct GoalsOfWeek {
  /// The time at which the chests of this week became available to the player; `DateTime::Min` if there have
  /// never been any chests.
  DateTime lastWeekStartTime;
  /// The first level of the player's tier (see `DailyTaskDailyConfigItem`). Stays the same all week, even if
  /// the player reaches a new level.
  int32_t lastWeekLv = 0;
  int32_t weekPoint = 0;
  std::vector<int32_t> hasClaimWeekList;

  bool HasBegun() const { return lastWeekStartTime != DateTime::Min; }

  HAS_MEMBERS(GoalsOfWeek)
};

/// The daily goals and the weekly chests. The system listens to game events, such as merges, to count the
/// player's progress. When the player claims a reached goal, they get its reward and some points, and the
/// points open the weekly chests. The goals of a day are in groups, and only the first group is visible at
/// first. Once the player has claimed all its goals, the next group appears, and they can also claim the
/// prize of the day. The progress of past days and weeks is kept: if the clock is set back to a past day, the
/// player continues with their progress of that day.
///
/// Starts once the player's data is loaded, and again with each new day. The panels read the state of this
/// class, and call its functions to claim rewards.
class NewDailyTaskSystem : public Singleton<NewDailyTaskSystem>, public GoalsOfDay, public GoalsOfWeek {
 public:
  enum class DailyTaskState { None, InProgress, CanClaim, Claimed, Lock };
  using Goal = DailyTaskDailyConfigItem::Goal;
  using Callback = std::function<void()>;

  /// Loads the configuration and the saved progress, and makes the goals of the current day available.
  void InitSystem();
  void LoadConfigs();
  void LoadConfig_Week();
  void LoadConfig_Daily();

  /// Returns the goals of all visible groups, beginning with group 0.
  std::vector<Goal> GetShowDailyTask();
  DailyTaskState GetDailyTaskState(const std::string& goalID) const;
  DailyTaskState GetWeekTaskState(int32_t score) const;
  /// Returns whether the goal is reached and its reward isn't claimed yet. Unused by this game.
  bool CanClaim(const std::string& goalID) const;
  /// Returns whether the goal was reached at the last call of `CheckHasTaskComplete`, and its reward isn't
  /// claimed yet. `TryClaimDailyReward` checks this itself.
  bool CanClaimDailyReward(const std::string& goalID) const;
  /// Returns whether the player can claim the prize of the day.
  bool CanClaimFinishReward();
  /// Returns whether there is a weekly chest for `score` points that isn't claimed yet. Doesn't check whether
  /// the player has enough points; `GetWeekTaskState` does.
  bool CanClaimWeekReward(int32_t score) const;
  /// Grants the reward of a goal, whose icons fly from `startWorldPos`, and then calls `callback`. Does
  /// nothing if the reward can't be claimed.
  void TryClaimDailyReward(const std::string& goalID, Vec3 startWorldPos, const Callback& callback);
  /// Grants the prize of the day, whose icons fly from `startWorldPos`, and then calls `callback`. Does
  /// nothing if the prize can't be claimed.
  void TryClaimStageReward(Vec3 startWorldPos, const Callback& callback);
  /// Grants the reward of the chest that needs `score` points. Its icons fly from `startWorldPos`; then
  /// `callback` is called. Does nothing if the chest can't be claimed.
  void TryClaimWeekReward(int32_t score, Vec3 startWorldPos, const Callback& callback);

  void AddWeekPoints(int32_t points);
  Wording GetDailyTaskLeftTime() const;
  Wording GetWeekTaskLeftTime() const;
  /// Returns the number of points that open the last weekly chest; -1 if there are no chests.
  int32_t GetWeekMaxScore() const;
  /// Returns the player's progress today for a type of goal, such as the number of merges.
  int32_t GetCounter(dailyTaskType type) const;
  /// Updates the list of reached goals, and raises `HasRewardCanClaim` to tell listeners whether the player
  /// can claim anything.
  void CheckHasTaskComplete();
  /// Whether there was anything to claim when `CheckHasTaskComplete` was last called. Reached goals count
  /// even if they aren't visible yet; the player first has to claim the visible ones.
  bool HasReward() const { return hasReward_; }

  /// Saves the player's progress. Does nothing while the daily goals aren't available.
  void SaveMergeCount();
  /// Saves the player's progress. While the daily goals aren't available, saves only if `force` is true;
  /// otherwise logs an error.
  void SaveData(bool force);
  std::string GetSaveDataToFirestore() const;
  /// Replaces the saved progress with the record from the cloud. Afterwards, the daily goals aren't available
  /// until `InitSystem` is called.
  void SetSaveDataFromFirestore(const std::string& text);

  std::optional<DailyTaskConfig> dailyTaskConfig;
  bool IsDailyTaskOpen = false;
  /// `currentIsHideIndex`: index of the last group of goals that is visible now. `maxIsHideIndex`: index of
  /// the last group of the day.
  int32_t currentIsHideIndex = 0, maxIsHideIndex = 0;
  DateTime activeWeekStartTime, activeWeekEndTime, activeDailyStartTime, activeDailyEndTime;
  DailyTaskConfig::Chests weekRewardDic;
  OrderedMap<std::string, Goal> dailyTaskDic;
  OrderedMap<int32_t, std::vector<Goal>> dailyTaskDicByIsHide;
  /// The prize of the day. The player can claim it after they have claimed all goals of the first group.
  MergeRewardItem finialReward;
  /// The number of goals that the player has to claim for the prize of the day.
  int32_t finialRewardNeed = 0;
  std::vector<std::string> completeTaskList;
  /// Raised by `CheckHasTaskComplete`. The argument tells whether the player can claim anything.
  Multicast<bool> HasRewardCanClaim;

  HAS_MEMBERS(NewDailyTaskSystem)

 private:
  void LoadData();
  void RefreshActivity();
  /// Switches the weekly chests to the week that contains `now`. Restores the player's progress if they
  /// already have some in this week. Returns false if there are no weekly chests for the player's level.
  bool ResetWeekData(const DateTime& now);
  /// Switches the daily goals to the day that contains `now`. `configName` is the key of this day's goals in
  /// `DailyTaskConfig::dailyConfigDic`. Restores the player's progress if they already have some on this day.
  /// Returns false if there are no goals for the player's level.
  bool ResetDailyData(const DateTime& now, const std::string& configName);
  bool IsThisWeek(const GoalsOfWeek& week) const;
  bool IsToday(const GoalsOfDay& day) const;
  void BindRewards();
  void CheckCurrentIsHideIndex();
  /// Sets a timer that ends the current day and starts the next one.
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
  /// Adds `amount` to the counter. If the result doesn't fit into `int32_t`, the counter gets the highest or
  /// lowest possible value.
  static void AddTo(int32_t& counter, int32_t amount);
  void AddToCounter(int32_t& counter, int32_t amount);

  /// The player's progress on past days, the latest day last.
  std::vector<GoalsOfDay> otherDays_;
  /// The player's progress in past weeks, the latest week last.
  std::vector<GoalsOfWeek> otherWeeks_;
  bool hasInit = false;
  bool hasReward_ = false;
  std::shared_ptr<Osprey::Timer::TimerBase> dayEndTimer_;
};

}  // namespace tansy
