#pragma once

#include <array>
#include <string>
#include <vector>

#include "base/Members.h"
#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy::Osprey::Activity::TaskPass {

/// The tasks that bring points, and the track of rewards that the points open.
struct ActivityConfig_TaskPass : ActivityConfigBase {
  struct TaskConfig {
    struct StarInfo {
      int32_t targetCount = 0, point = 0;
      MEMBERS(StarInfo, (targetCount, As("count")), point)
    };

    std::string TaskID;
    /// What is counted. Without a target, any one of its type counts.
    std::string Type, Target;
    std::string Icon, Description;
    std::array<StarInfo, 3> Stars;
    /// The highest level that there is.
    int32_t MaxStar = 0;
    MEMBERS(TaskConfig, (TaskID, As("id")), Type, Target, Icon, (Description, As("desc")))
  };
  struct PassConfig {
    int32_t Position = 0;
    /// Only for who has the premium pass.
    bool IsPayReward = false;
    int32_t Need_points = 0;
    /// More than the position before needs.
    int32_t Tier_points = 0;
    RewardPacks::RewardPackContainer Rewards;
    MEMBERS(PassConfig, (IsPayReward, As("is_pay")), Need_points, Rewards)
  };

  ActivityConfig_TaskPass() = default;
  explicit ActivityConfig_TaskPass(const std::string& text);

  DateTime StartDate, EndDate;
  /// In days; below 1 it never comes back.
  int32_t Cycle = 0;
  OrderedMap<std::string, TaskConfig> TaskConfigs;
  /// By type, then by target.
  OrderedMap<std::string, OrderedMap<std::string, std::vector<std::string>>> TaskIDs_ByType;
  int32_t PayID = 0;
  OrderedMap<int32_t, PassConfig> PassConfigs;

 private:
  void Read(const Json& json);
  void ReadTask(const Json& json);
  void ReadPass(const Json& json);
};

/// What the player did for the pass, and what was collected.
class ActivityData_TaskPass : public ActivityDataBase {
 public:
  struct TaskData {
    std::string id;
    int32_t progress = 0;
    /// The highest one that was collected.
    int32_t finishStar = 0;
    MEMBERS(TaskData, id, progress, (finishStar, As("star")))
  };

  /// Of the window that this belongs to; `DateTime::Min` before the first.
  DateTime EndDate;
  /// Over all windows.
  int32_t totalPayCount = 0;
  bool isPay = false;
  int32_t points = 0;
  OrderedMap<std::string, TaskData> taskDatas;
  OrderedSet<int32_t> collectedPass;

  int32_t DataVersion() const override { return 1; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  /// Notes a premium pass that was taken while the activity isn't up.
  static void SavePayPass();
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

/// A task as it is shown: which star comes next, and how far the player is.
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

/// Counts what the player does for tasks with up to three stars, and shows the track of rewards that
/// their points open. Whoever shows it grants stars and rewards: it changes the data, saves them and
/// refreshes what is shown.
class Activity_TaskPass : public ActivityBase {
 public:
  static Activity_TaskPass& Instance() { return *instance_; }

  ActivityConfig_TaskPass ActivityConfig;
  ActivityData_TaskPass ActivityData;

  void InitActivity(const std::string& config) override;
  /// None while the pass isn't there.
  const TaskPassInfo* GetCurrentInfo() const;
  // Both say whether there was a task to count for.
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
