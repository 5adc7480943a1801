#pragma once

#include <string>

#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy::Osprey::Activity::Jigsaw {

/// What each reward's number stands for.
using JigsawRewards = OrderedMap<int32_t, RewardPacks::RewardPackContainer>;

/// When there is a puzzle, and what it is.
struct ActivityConfig_Jigsaw : ActivityConfigBase {
  ActivityConfig_Jigsaw() = default;
  explicit ActivityConfig_Jigsaw(const std::string& text);

  std::string Picture;
  DateTime NoticeDate, StartDate, EndDate;
  /// In days; below 1 it never comes back.
  int32_t Cycle = 0;
  int32_t TotalJigsaw = 0;
  JigsawRewards Rewards;

 private:
  void Read(const Json& json);
};

/// The pieces that the player has, and the rewards that were claimed.
class ActivityData_Jigsaw : public ActivityDataBase {
 public:
  /// Of the window that this belongs to; `DateTime::Min` before the first.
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

/// A picture in pieces that is there for a while. Whoever shows it says what a piece costs: it changes
/// the data, saves them and refreshes what is shown.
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
