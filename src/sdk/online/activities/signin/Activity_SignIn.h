#pragma once

#include <string>
#include <vector>

#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// Days in a row, of which few may be missed, or any days that come together.
enum class DailySignInType { None, Consecutive, Cumulative };

/// How long the cycles are, and what their days bring.
struct ActivityConfig_SignIn : ActivityConfigBase {
  /// Of a cycle. Whatever the makers or the cloud say, no list of days is longer.
  static constexpr int32_t MostDays = 366;

  ActivityConfig_SignIn() = default;
  explicit ActivityConfig_SignIn(const std::string& text);

  template <class Reward>
  using ByDay = OrderedMap<int32_t, Reward>;
  using Pack = Osprey::RewardPacks::RewardPack;
  using Container = Osprey::RewardPacks::RewardPackContainer;

  DailySignInType SignInType = DailySignInType::None;
  /// So many days may be missed in a row of days before it begins again.
  int32_t MaxMissDay = 0;
  // The packs are there only where each day was configured with one, the containers always.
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

/// On which days the player signed in, and which rewards were collected.
class ActivityData_SignIn : public ActivityDataBase {
 public:
  int32_t dailyCycle = 0;
  /// When the present cycle began.
  DateTime resetDate;
  DateTime lastSignInDate;
  /// One for each day of the cycle; `DateTime::Min` without a sign-in.
  std::vector<DateTime> signInDates;
  int32_t cumulativeDays = 0;
  OrderedSet<int32_t> collectCumulativeReward;

  int32_t DataVersion() const override { return 1; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

/// Counts the days on which the player signs in: for a cycle with a reward each day, and all in all
/// for larger ones, which are collected here once each. Whoever shows them grants them.
class Activity_SignIn : public ActivityBase {
 public:
  static Activity_SignIn& Instance() { return *instance_; }

  ActivityConfig_SignIn ActivityConfig;
  ActivityData_SignIn ActivityData;
  /// Of the present cycle, from 1 on.
  int32_t currentDay = 0;
  int32_t signedInDaysInCurrentCycle = 0, missDaysInCurrentCycle = 0;

  void InitActivity(const std::string& config) override;
  bool HasSignedInToday() const;
  /// Once a day.
  bool TrySignInNow();
  // Days count from 1.
  bool HasSignedInAtDay(int32_t day) const;
  /// Makes up for a day of a row that was missed.
  bool TrySignInAtMissDay(int32_t day);
  bool CanCollcetCumulativeRewardAtDay(int32_t day) const;
  bool TryCollectCumulativeReward(int32_t day);

 private:
  void ProgressData(const DateTime& now);
  void RefreshDatesData(const DateTime& now);
  void ResetData_Daily(const DateTime& now);
  void ResetData_Cumulative();
  void SignIn(int32_t day, const DateTime& now);

  /// Hears of new days.
  bool addRefresh = false;

  static inline RunState<Activity_SignIn> instance_;
};

}  // namespace tansy
