#pragma once

#include <string>

#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy::Osprey::Activity::Jigsaw {

/// The rewards for the puzzle. Each key is the number that identifies the reward in the configuration.
using JigsawRewards = OrderedMap<int32_t, RewardPacks::RewardPackContainer>;

/// The configuration of the puzzle: when it is available, and what it consists of.
struct ActivityConfig_Jigsaw : ActivityConfigBase {
  ActivityConfig_Jigsaw() = default;
  explicit ActivityConfig_Jigsaw(const std::string& text);

  std::string Picture;
  DateTime NoticeDate, StartDate, EndDate;
  /// The time window is repeated after this many days. If below 1, it is not repeated.
  int32_t Cycle = 0;
  int32_t TotalJigsaw = 0;
  JigsawRewards Rewards;

 private:
  void Read(const Json& json);
};

/// The player's progress in the puzzle: the pieces, and the claimed rewards.
class ActivityData_Jigsaw : public ActivityDataBase {
 public:
  /// The end of the time window in which the progress was made; `DateTime::Min` if there was none yet.
  DateTime EndDate;
  int32_t JigsawCount = 0;
  OrderedSet<int32_t> UnlockPos, ClaimedReward;

  int32_t DataVersion() const override { return 2; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

struct JigsawInfo {
  DateTime noticeDate, startDate, endDate;
  std::string picture;
  int32_t jigsawCount = 0, totalJigsawCount = 0;
  OrderedSet<int32_t> unlockJigsaw, claimedRewards;
  JigsawRewards rewards;
};

/// A jigsaw puzzle that is available for a limited time. The panel that shows the puzzle decides what a piece
/// costs. After each change, it saves `ActivityData` and calls `RefreshJigsawInfo`. Unused by this game.
class Activity_Jigsaw : public ActivityBase {
 public:
  static Activity_Jigsaw& Instance() { return *instance_; }

  ActivityConfig_Jigsaw ActivityConfig;
  ActivityData_Jigsaw ActivityData;

  void InitActivity(const std::string& config) override;
  const JigsawInfo& GetCurrentInfo() const { return _jigsawInfo; }
  void RefreshJigsawInfo();

 private:
  void ResetActivity();

  JigsawInfo _jigsawInfo;

  static inline RunState<Activity_Jigsaw> instance_;
};

}  // namespace tansy::Osprey::Activity::Jigsaw
