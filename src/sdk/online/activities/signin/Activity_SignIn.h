#pragma once

#include <string>
#include <vector>

#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// How the days of a sign-in cycle are counted. With `Consecutive`, every calendar day counts, and the cycle
/// starts again if the player misses too many days. With `Cumulative`, only days with a sign-in count.
enum class DailySignInType { None, Consecutive, Cumulative };

/// The configuration of the activity. There are rewards for each day, which begin again after `DailyCycle`
/// days. There are also rewards for the total number of days with a sign-in, which begin again after
/// `CumulativeCycle` such days.
struct ActivityConfig_SignIn : ActivityConfigBase {
  /// The longest cycle in days. Longer cycles in the configuration or in saved data are shortened.
  static constexpr int32_t MostDays = 366;

  ActivityConfig_SignIn() = default;
  explicit ActivityConfig_SignIn(const std::string& text);

  template <class Reward>
  using ByDay = OrderedMap<int32_t, Reward>;
  using Pack = Osprey::RewardPacks::RewardPack;
  using Container = Osprey::RewardPacks::RewardPackContainer;

  DailySignInType SignInType = DailySignInType::None;
  /// With `Consecutive`, the number of days that the player may miss before the cycle starts again.
  int32_t MaxMissDay = 0;
  int32_t DailyCycle = 0;
  /// The reward for each day of the cycle; empty unless each day has a single reward.
  ByDay<Pack> DailyRewardDic;
  /// All rewards for each day of the cycle.
  ByDay<Container> DailyRewardsDic;
  int32_t CumulativeCycle = 0;
  /// The rewards for the total number of days on which the player has signed in. The key is the number of
  /// days. Empty unless there is a single reward for each key.
  ByDay<Pack> CumulativeRewardDic;
  /// All rewards for the total number of days on which the player has signed in. The key is the number of
  /// days.
  ByDay<Container> CumulativeRewardsDic;

 private:
  void Read(const Json& json);
  static void ReadDays(const Json& json, const std::string& name, int32_t last, ByDay<Pack>& packs,
                       ByDay<Container>& containers);
};

/// The player's progress: the days on which they signed in, and the collected rewards.
class ActivityData_SignIn : public ActivityDataBase {
 public:
  int32_t dailyCycle = 0;
  /// When the current cycle began.
  DateTime resetDate;
  DateTime lastSignInDate;
  /// One date for each day of the cycle; `DateTime::Min` for a day without a sign-in.
  std::vector<DateTime> signInDates;
  int32_t cumulativeDays = 0;
  OrderedSet<int32_t> collectCumulativeReward;

  int32_t DataVersion() const override { return 1; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

/// Rewards the player for signing in on many days. There is a reward for each day of a cycle, and larger
/// rewards for the total number of days, each of which can be collected once. The caller grants the rewards.
/// Unused by this game.
class Activity_SignIn : public ActivityBase {
 public:
  static Activity_SignIn& Instance() { return *instance_; }

  ActivityConfig_SignIn ActivityConfig;
  ActivityData_SignIn ActivityData;
  /// The number of calendar days since the cycle began, including today: 1 on the first day.
  int32_t currentDay = 0;
  int32_t signedInDaysInCurrentCycle = 0, missDaysInCurrentCycle = 0;

  void InitActivity(const std::string& config) override;
  bool HasSignedInToday() const;
  /// Signs in for today. Returns false if the player has already signed in today.
  bool TrySignInNow();
  /// Returns whether the player has signed in on a day of the cycle; the first day is 1.
  bool HasSignedInAtDay(int32_t day) const;
  /// Signs in for an earlier day of the cycle that the player has missed. Returns false if the player has not
  /// missed this day, or if `ActivityConfig.SignInType` is not `Consecutive`.
  bool TrySignInAtMissDay(int32_t day);
  bool CanCollcetCumulativeRewardAtDay(int32_t day) const;
  bool TryCollectCumulativeReward(int32_t day);

 private:
  void ProgressData(const DateTime& now);
  void RefreshDatesData(const DateTime& now);
  void ResetData_Daily(const DateTime& now);
  void ResetData_Cumulative();
  void SignIn(int32_t day, const DateTime& now);

  /// Whether the activity has already added its handler for the beginning of a new day.
  bool addRefresh = false;

  static inline RunState<Activity_SignIn> instance_;
};

}  // namespace tansy
