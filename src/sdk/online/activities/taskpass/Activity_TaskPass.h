#pragma once

#include <array>
#include <string>
#include <vector>

#include "base/Members.h"
#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy::Osprey::Activity::TaskPass {

/// The configuration of the pass: the tasks that give points, and the rewards that are unlocked by points.
struct ActivityConfig_TaskPass : ActivityConfigBase {
  struct TaskConfig {
    struct StarInfo {
      int32_t targetCount = 0, point = 0;
      MEMBERS(StarInfo, (targetCount, As("count")), point)
    };

    std::string TaskID;
    /// What the task counts. If `Target` is empty, everything of this type counts.
    std::string Type, Target;
    std::string Icon, Description;
    std::array<StarInfo, 3> Stars;
    /// The number of the highest star that the configuration has for this task: 1 to 3.
    int32_t MaxStar = 0;
    MEMBERS(TaskConfig, (TaskID, As("id")), Type, Target, Icon, (Description, As("desc")))
  };
  struct PassConfig {
    int32_t Position = 0;
    /// Whether only owners of the premium pass get the reward.
    bool IsPayReward = false;
    int32_t Need_points = 0;
    /// How many more points the player needs for this reward than for the previous one.
    int32_t Tier_points = 0;
    RewardPacks::RewardPackContainer Rewards;
    MEMBERS(PassConfig, (IsPayReward, As("is_pay")), Need_points, Rewards)
  };

  ActivityConfig_TaskPass() = default;
  explicit ActivityConfig_TaskPass(const std::string& text);

  DateTime StartDate, EndDate;
  /// The time window is repeated after this many days. If below 1, it is not repeated.
  int32_t Cycle = 0;
  OrderedMap<std::string, TaskConfig> TaskConfigs;
  /// The ids of the tasks, by the type and the target of what they count.
  OrderedMap<std::string, OrderedMap<std::string, std::vector<std::string>>> TaskIDs_ByType;
  int32_t PayID = 0;
  OrderedMap<int32_t, PassConfig> PassConfigs;

 private:
  void Read(const Json& json);
  void ReadTask(const Json& json);
  void ReadPass(const Json& json);
};

/// The player's progress in the tasks, and the collected rewards.
class ActivityData_TaskPass : public ActivityDataBase {
 public:
  struct TaskData {
    std::string id;
    int32_t progress = 0;
    /// The highest star that the player has collected: 1 to 3; 0 if none.
    int32_t finishStar = 0;
    MEMBERS(TaskData, id, progress, (finishStar, As("star")))
  };

  /// The end of the time window in which the progress was made; `DateTime::Min` if there was none yet.
  DateTime EndDate;
  /// The number of premium passes that the player has got, in all time windows together.
  int32_t totalPayCount = 0;
  bool isPay = false;
  int32_t points = 0;
  OrderedMap<std::string, TaskData> taskDatas;
  OrderedSet<int32_t> collectedPass;

  int32_t DataVersion() const override { return 1; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  /// Saves that the player has got a premium pass. Called if the activity isn't running. The activity loads
  /// the saved pass when it is started the next time.
  static void SavePayPass();
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

/// A task as the panel shows it, with the next star that the player can earn for the task, and the progress
/// toward that star.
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

/// A pass with tasks and rewards. It counts what the player does for the tasks, which have up to three stars
/// each. Stars give points, and points unlock the rewards. The panel grants stars and rewards: after each
/// change, it saves `ActivityData` and calls the `Refresh...` functions. Unused by this game.
class Activity_TaskPass : public ActivityBase {
 public:
  static Activity_TaskPass& Instance() { return *instance_; }

  ActivityConfig_TaskPass ActivityConfig;
  ActivityData_TaskPass ActivityData;

  void InitActivity(const std::string& config) override;
  /// Returns the tasks and rewards of the pass, or nullptr while the pass isn't available.
  const TaskPassInfo* GetCurrentInfo() const;

  // Functions that increase the progress of tasks. They return false if there is no such task, or if the pass
  // isn't available.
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
