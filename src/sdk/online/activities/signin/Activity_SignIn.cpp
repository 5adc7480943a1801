/*
 * Counts sign-ins in two independent cycles, one for the daily rewards and one for the total
 * number of days. `ActivityData` is what gets saved; the public counters are derived from it by
 * `RefreshDatesData`, which must run after each change to the dates. `ProgressData` decides during
 * initialization whether a cycle begins again, and both ways of signing in end in `SignIn`.
 */
#include "sdk/online/activities/signin/Activity_SignIn.h"

#include <algorithm>

#include "base/Numbers.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;
using State = ActivityModuleState;

void Activity_SignIn::InitActivity(const std::string& config) {
  ActivityConfig = ActivityConfig_SignIn(config);
  if (ActivityConfig.LoadState != State::Success) return SetInitState(ActivityConfig.LoadState);
  ActivityData.LoadFromLocal();
  ProgressData(TimerSystem::ServerUtcNow());
  SetInitState(State::Success);
  // `InitActivity` can run many times, but the handler must be added once. `std::exchange` returns
  // false just the first time.
  if (!std::exchange(addRefresh, true))
    TimerSystem::Instance()->RefreshOnNextDay.Add(this, [this] { BeginAnew(); });
}

// --- The cycles --------------------------------------------------------------------------------

void Activity_SignIn::ProgressData(const DateTime& now) {
  // Comes first, because the checks below use the counters that it calculates.
  RefreshDatesData(now);
  const bool isNewDay = ActivityData.lastSignInDate.UtcDate() < now.UtcDate();
  const bool isFull = signedInDaysInCurrentCycle == ActivityData.dailyCycle;
  const bool isBroken =
      ActivityConfig.SignInType == DailySignInType::Consecutive &&
      (missDaysInCurrentCycle > ActivityConfig.MaxMissDay || currentDay > ActivityData.dailyCycle);
  // A full cycle stays visible until the day after the last sign-in. An unfinished one begins
  // again if it is broken: with `MaxMissDay` 2, the third missed day does it. A changed cycle
  // length restarts it at once.
  if (ActivityData.dailyCycle != ActivityConfig.DailyCycle || (isFull ? isNewDay : isBroken))
    ResetData_Daily(now);
  if (isNewDay && ActivityConfig.CumulativeCycle > 0 &&
      ActivityData.cumulativeDays >= ActivityConfig.CumulativeCycle)
    ResetData_Cumulative();
}

void Activity_SignIn::RefreshDatesData(const DateTime& now) {
  const std::vector<DateTime>& dates = ActivityData.signInDates;
  const auto missed = [](auto from, auto to) {
    return static_cast<int32_t>(std::count(from, to, DateTime::Min));
  };
  const auto days = static_cast<int32_t>(dates.size());
  // A cycle that began on 1 March is at day 3 on 3 March: 2 days of difference, plus 1.
  currentDay = (now.UtcDate() - ActivityData.resetDate.UtcDate()).Days() + 1;
  signedInDaysInCurrentCycle = days - missed(dates.begin(), dates.end());
  // Looks at the days before today, as today can still be signed. The clamp keeps the range inside
  // the list when the cycle's days have passed or the clock is before `resetDate`.
  missDaysInCurrentCycle = missed(dates.begin(), dates.begin() + std::clamp(currentDay - 1, 0, days));
}

void Activity_SignIn::ResetData_Daily(const DateTime& now) {
  ActivityData.resetDate = now;
  ActivityData.dailyCycle = ActivityConfig.DailyCycle;
  ActivityData.signInDates.assign(static_cast<size_t>(ActivityConfig.DailyCycle), DateTime::Min);
  ActivityData.SaveToLocal();
  RefreshDatesData(now);
}

void Activity_SignIn::ResetData_Cumulative() {
  // Surplus days carry over: 31 days with a cycle of 30 leave 1.
  ActivityData.cumulativeDays -= ActivityConfig.CumulativeCycle;
  ActivityData.collectCumulativeReward.Clear();
  ActivityData.SaveToLocal();
}

// --- Signing in --------------------------------------------------------------------------------

bool Activity_SignIn::HasSignedInToday() const {
  return InitState() == State::Success &&
         ActivityData.lastSignInDate.UtcDate() >= TimerSystem::ServerUtcNow().UtcDate();
}

bool Activity_SignIn::TrySignInNow() {
  // `HasSignedInToday` is also false when the activity isn't ready, so the state needs its own
  // check.
  if (InitState() != State::Success || HasSignedInToday()) return false;
  const DateTime now = TimerSystem::ServerUtcNow();
  // Set here and not in `SignIn`, because making up for a missed day must not use up today's
  // sign-in. `SignIn` then saves it.
  ActivityData.lastSignInDate = now;
  SignIn(
      ActivityConfig.SignInType == DailySignInType::Consecutive ? currentDay : signedInDaysInCurrentCycle + 1,
      now);
  return true;
}

bool Activity_SignIn::HasSignedInAtDay(int32_t day) const {
  return InitState() == State::Success && day >= 1 && day <= std::ssize(ActivityData.signInDates) &&
         ActivityData.signInDates[static_cast<size_t>(day - 1)] != DateTime::Min;
}

bool Activity_SignIn::TrySignInAtMissDay(int32_t day) {
  if (InitState() != State::Success || ActivityConfig.SignInType != DailySignInType::Consecutive || day < 1 ||
      day >= currentDay || day > ActivityData.dailyCycle || HasSignedInAtDay(day))
    return false;
  SignIn(day, TimerSystem::ServerUtcNow());
  return true;
}

void Activity_SignIn::SignIn(int32_t day, const DateTime& now) {
  // The sum is made as a `double`, so that the addition can't overflow an `int32_t`. Days made up
  // for count here too, and so does a day outside the cycle, which has no entry in `signInDates`.
  ActivityData.cumulativeDays = Truncate(ActivityData.cumulativeDays + 1.0);
  if (day >= 1 && day <= std::ssize(ActivityData.signInDates))
    ActivityData.signInDates[static_cast<size_t>(day - 1)] = now;
  ActivityData.SaveToLocal();
  RefreshDatesData(now);
}

bool Activity_SignIn::CanCollcetCumulativeRewardAtDay(int32_t day) const {
  // Reaching a higher total keeps the lower rewards available until `ResetData_Cumulative` begins
  // a new cycle.
  return InitState() == State::Success && ActivityData.cumulativeDays >= day &&
         ActivityConfig.CumulativeRewardsDic.Has(day) && !ActivityData.collectCumulativeReward.Has(day);
}

bool Activity_SignIn::TryCollectCumulativeReward(int32_t day) {
  if (!CanCollcetCumulativeRewardAtDay(day)) return false;
  ActivityData.collectCumulativeReward.Add(day);
  ActivityData.SaveToLocal();
  return true;
}

}  // namespace tansy
