#pragma once

#include <string>
#include <vector>

#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// `Consecutive` counts days in a row, of which a few may be missed; `Cumulative` counts any days.
enum class DailySignInType { None, Consecutive, Cumulative };

/// The lengths of the cycles, and the rewards of their days.
struct ActivityConfig_SignIn : ActivityConfigBase {
  /// The longest cycle, in days. Longer values from the configuration or the cloud are cut.
  static constexpr int32_t MostDays = 366;

  ActivityConfig_SignIn() = default;
  explicit ActivityConfig_SignIn(const std::string& text);

  template <class Reward>
  using ByDay = OrderedMap<int32_t, Reward>;
  using Pack = Osprey::RewardPacks::RewardPack;
  using Container = Osprey::RewardPacks::RewardPackContainer;

  DailySignInType SignInType = DailySignInType::None;
  /// The number of days that may be missed before a `Consecutive` cycle begins again.
  int32_t MaxMissDay = 0;
  // The packs are only filled if each day was configured with a single reward; the containers always are.
  int32_t DailyCycle = 0;
  ByDay<Pack> DailyRewardDic;
  ByDay<Container> DailyRewardsDic;
  int32_t CumulativeCycle = 0;
  ByDay<Pack> CumulativeRewardDic;
  ByDay<Container> CumulativeRewardsDic;

 private:
  void Read(const Json& json);
  static void ReadDays(const Json& json, const std::string& name, int32_t last, ByDay<Pack>& packs,
                       ByDay<Container>& containers);
};

/// The days on which the player signed in, and the rewards that were collected.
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

/// Counts the days on which the player signs in: in a cycle with a reward for each day, and in total for
/// larger rewards, which can be collected once each. The caller grants the rewards. Unused by this game.
class Activity_SignIn : public ActivityBase {
 public:
  static Activity_SignIn& Instance() { return *instance_; }

  ActivityConfig_SignIn ActivityConfig;
  ActivityData_SignIn ActivityData;
  /// The day of the current cycle, beginning with 1.
  int32_t currentDay = 0;
  int32_t signedInDaysInCurrentCycle = 0, missDaysInCurrentCycle = 0;

  void InitActivity(const std::string& config) override;
  bool HasSignedInToday() const;
  /// Returns false if the player has signed in today already.
  bool TrySignInNow();
  // The first day is 1.
  bool HasSignedInAtDay(int32_t day) const;
  /// Signs in for an earlier day of a `Consecutive` cycle that was missed.
  bool TrySignInAtMissDay(int32_t day);
  bool CanCollcetCumulativeRewardAtDay(int32_t day) const;
  bool TryCollectCumulativeReward(int32_t day);

 private:
  void ProgressData(const DateTime& now);
  void RefreshDatesData(const DateTime& now);
  void ResetData_Daily(const DateTime& now);
  void ResetData_Cumulative();
  void SignIn(int32_t day, const DateTime& now);

  /// Whether the activity listens for new days already.
  bool addRefresh = false;

  static inline RunState<Activity_SignIn> instance_;
};

}  // namespace tansy
