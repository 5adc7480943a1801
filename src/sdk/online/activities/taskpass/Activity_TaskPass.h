#pragma once

#include <array>
#include <string>
#include <vector>

#include "base/Members.h"
#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy::Osprey::Activity::TaskPass {

/// The tasks that give points, and the track of rewards that the points unlock.
struct ActivityConfig_TaskPass : ActivityConfigBase {
  struct TaskConfig {
    struct StarInfo {
      int32_t targetCount = 0, point = 0;
      MEMBERS(StarInfo, (targetCount, As("count")), point)
    };

    std::string TaskID;
    /// What is counted. Without a target, everything of the type counts.
    std::string Type, Target;
    std::string Icon, Description;
    std::array<StarInfo, 3> Stars;
    /// The highest level that is configured.
    int32_t MaxStar = 0;
    MEMBERS(TaskConfig, (TaskID, As("id")), Type, Target, Icon, (Description, As("desc")))
  };
  struct PassConfig {
    int32_t Position = 0;
    /// Whether the reward needs the premium pass.
    bool IsPayReward = false;
    int32_t Need_points = 0;
    /// The points that are needed beyond those of the previous position.
    int32_t Tier_points = 0;
    RewardPacks::RewardPackContainer Rewards;
    MEMBERS(PassConfig, (IsPayReward, As("is_pay")), Need_points, Rewards)
  };

  ActivityConfig_TaskPass() = default;
  explicit ActivityConfig_TaskPass(const std::string& text);

  DateTime StartDate, EndDate;
  /// The number of days after which the time window comes back; below 1, it never does.
  int32_t Cycle = 0;
  OrderedMap<std::string, TaskConfig> TaskConfigs;
  /// The task ids by type, then by target.
  OrderedMap<std::string, OrderedMap<std::string, std::vector<std::string>>> TaskIDs_ByType;
  int32_t PayID = 0;
  OrderedMap<int32_t, PassConfig> PassConfigs;

 private:
  void Read(const Json& json);
  void ReadTask(const Json& json);
  void ReadPass(const Json& json);
};

/// The player's progress in the tasks, and the rewards that were collected.
class ActivityData_TaskPass : public ActivityDataBase {
 public:
  struct TaskData {
    std::string id;
    int32_t progress = 0;
    /// The highest star that was collected.
    int32_t finishStar = 0;
    MEMBERS(TaskData, id, progress, (finishStar, As("star")))
  };

  /// The end of the window that the progress belongs to; `DateTime::Min` before the first one.
  DateTime EndDate;
  /// The number of premium passes that the player got in all windows.
  int32_t totalPayCount = 0;
  bool isPay = false;
  int32_t points = 0;
  OrderedMap<std::string, TaskData> taskDatas;
  OrderedSet<int32_t> collectedPass;

  int32_t DataVersion() const override { return 1; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  /// Saves that the player got a premium pass while the activity isn't running.
  static void SavePayPass();
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

/// A task as it is shown, with the next star and the progress towards it.
struct TaskInfo {
  std::string TaskID, Type, Target, Icon, Description;
  int32_t targetRewardPoint = 0;
  int32_t finishStar = 0, MaxStar = 0;
  int32_t targetStar = 1, targtCount = 0;
  int32_t progress = 0;
  bool CanClaim = false, IsFinish = false;
};

struct PassInfo {
  int32_t Position = 0;
  bool IsPayReward = false;
  int32_t NeedPoints = 0, TierPoints = 0;
  RewardPacks::RewardPackContainer Rewards;
  bool HasClaimed = false;
};

struct TaskPassInfo {
  DateTime StartDate, EndDate;
  bool IsPay = false;
  int32_t PayID = 0, payCounts = 0;
  OrderedMap<std::string, TaskInfo> CurrentTasks;
  int32_t Points = 0;
  OrderedMap<int32_t, PassInfo> CurrentPass;
};

/// Counts what the player does for tasks with up to three stars, and provides the track of rewards that their
/// points unlock. The panel that shows it grants stars and rewards: it changes `ActivityData`, saves it and
/// calls the `Refresh...` functions. Unused by this game.
class Activity_TaskPass : public ActivityBase {
 public:
  static Activity_TaskPass& Instance() { return *instance_; }

  ActivityConfig_TaskPass ActivityConfig;
  ActivityData_TaskPass ActivityData;

  void InitActivity(const std::string& config) override;
  /// Returns nullptr while the pass isn't available.
  const TaskPassInfo* GetCurrentInfo() const;
  // Both return whether a task was counted.
  bool AddTaskFinishCount(const std::string& type, const std::string& target, int32_t count);
  bool AddTaskFinishCount(const std::string& taskID, int32_t count);
  void OnBuyPassComplete();

  void RefreshCurrentTask();
  void RefreshCurrentPass();
  void RefreshCurrentPay();

 private:
  void ResetActivity();
  void ProgressCurrentTask();
  void ProgressCurrentPass();

  TaskPassInfo _taskPassInfo;

  static inline RunState<Activity_TaskPass> instance_;
};

}  // namespace tansy::Osprey::Activity::TaskPass
