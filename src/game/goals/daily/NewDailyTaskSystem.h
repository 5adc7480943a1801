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

/// What the player has done for the goals of one day.
struct GoalsOfDay {
  /// When the day began for this player; `DateTime::Min` before the first one.
  DateTime lastDailyStartTime;
  int32_t lastDailyLv = 0;
  std::string lastDailyConfigName;
  int32_t spendGemCount = 0, spendCoinCount = 0, mergeCount = 0, getCoinCount = 0;
  std::vector<std::string> hasClaimDailyList;
  bool hasClaimFinishReward = false;

  bool HasBegun() const { return lastDailyStartTime != DateTime::Min; }

  HAS_MEMBERS(GoalsOfDay)
};

/// The points of one week and the chests that the player has claimed for them.
struct GoalsOfWeek {
  /// When the week began for this player; `DateTime::Min` before the first one.
  DateTime lastWeekStartTime;
  int32_t lastWeekLv = 0;
  int32_t weekPoint = 0;
  std::vector<int32_t> hasClaimWeekList;

  bool HasBegun() const { return lastWeekStartTime != DateTime::Min; }

  HAS_MEMBERS(GoalsOfWeek)
};

/// The goals of the day and the points of the week. The player's deeds are counted through the
/// game's events; a goal that is reached can be claimed, and pays its reward and points. All
/// goals of the first group together bring the day's prize, and points open the week's chests.
/// Days and weeks that the player has left are remembered, and go on if the clock comes back to them.
///
/// Comes up with the game once the player is loaded, and again with each new day. It knows no
/// panel: those read it and call its claims.
class NewDailyTaskSystem : public Singleton<NewDailyTaskSystem>, public GoalsOfDay, public GoalsOfWeek {
 public:
  enum class DailyTaskState { None, InProgress, CanClaim, Claimed, Lock };
  using Goal = DailyTaskDailyConfigItem::Goal;
  using Callback = std::function<void()>;

  /// Reads configuration and record anew, and opens the day that it is.
  void InitSystem();
  void LoadConfigs();
  void LoadConfig_Week();
  void LoadConfig_Daily();

  /// The goals that are revealed by now, group by group.
  std::vector<Goal> GetShowDailyTask();
  DailyTaskState GetDailyTaskState(const std::string& goalID) const;
  DailyTaskState GetWeekTaskState(int32_t score) const;
  bool CanClaim(const std::string& goalID) const;
  bool CanClaimDailyReward(const std::string& goalID) const;
  bool CanClaimFinishReward();
  bool CanClaimWeekReward(int32_t score) const;
  /// Each grants the reward, whose icons fly from the position, and calls back. One that can't
  /// be claimed does neither.
  void TryClaimDailyReward(const std::string& goalID, Vec3 startWorldPos, const Callback& callback);
  void TryClaimStageReward(Vec3 startWorldPos, const Callback& callback);
  void TryClaimWeekReward(int32_t score, Vec3 startWorldPos, const Callback& callback);

  void AddWeekPoints(int32_t points);
  Wording GetDailyTaskLeftTime() const;
  Wording GetWeekTaskLeftTime() const;
  /// -1 when there are no chests.
  int32_t GetWeekMaxScore() const;
  /// How far the player has come with what such a goal counts.
  int32_t GetCounter(dailyTaskType type) const;
  /// Finds what is reached, and tells whether anything can be claimed.
  void CheckHasTaskComplete();
  /// What that told last.
  bool HasReward() const { return hasReward_; }

  /// Saves the record, unless the goals are closed.
  void SaveMergeCount();
  /// With the flag also while the goals are closed.
  void SaveData(bool force);
  std::string GetSaveDataToFirestore() const;
  /// The goals stay closed until the game is loaded again.
  void SetSaveDataFromFirestore(const std::string& text);

  std::optional<DailyTaskConfig> dailyTaskConfig;
  bool IsDailyTaskOpen = false;
  /// The last group that is revealed, and the last one there is.
  int32_t currentIsHideIndex = 0, maxIsHideIndex = 0;
  DateTime activeWeekStartTime, activeWeekEndTime, activeDailyStartTime, activeDailyEndTime;
  DailyTaskConfig::Chests weekRewardDic;
  OrderedMap<std::string, Goal> dailyTaskDic;
  OrderedMap<int32_t, std::vector<Goal>> dailyTaskDicByIsHide;
  /// The prize of the day, and how many goals stand before it.
  MergeRewardItem finialReward;
  int32_t finialRewardNeed = 0;
  std::vector<std::string> completeTaskList;
  Multicast<bool> HasRewardCanClaim;

  HAS_MEMBERS(NewDailyTaskSystem)

 private:
  void LoadData();
  void RefreshActivity();
  /// Begin the present week or day, or go on with it if the player was there before. Return false if the
  /// player's level has no chests or goals.
  bool TurnWeek(const DateTime& now);
  bool TurnDay(const DateTime& now, const std::string& configName);
  bool IsThisWeek(const GoalsOfWeek& week) const;
  bool IsToday(const GoalsOfDay& day) const;
  void BindRewards();
  void CheckCurrentIsHideIndex();
  /// The day's end brings the next one.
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
  /// Stays at the largest number there is.
  static void AddTo(int32_t& counter, int32_t amount);
  void Count(int32_t& counter, int32_t amount);

  /// Days and weeks that the player has left; the latest is the last entry.
  std::vector<GoalsOfDay> otherDays_;
  std::vector<GoalsOfWeek> otherWeeks_;
  bool hasInit = false;
  bool hasReward_ = false;
  std::shared_ptr<Osprey::Timer::TimerBase> dayEnd_;
};

}  // namespace tansy
