/*
 * Keeps the sign-in progress under a set of saved keys, and exchanges the same keys with the
 * cloud's record. The cloud methods are static and work without a loaded object, so
 * `LoadFromLocal` must run afterwards for an object to pick up the cloud's progress.
 */
#include <algorithm>

#include "base/Utf.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/online/activities/signin/Activity_SignIn.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* VersionKey = "SIGNIN_DataVersion";
constexpr const char* CycleKey = "SIGNIN_DailyCycle";
constexpr const char* ResetKey = "SIGNIN_ResetSignIn";
constexpr const char* LastKey = "SIGNIN_LastSignIn";
constexpr const char* DatesKey = "SIGNIN_SignInDates";
constexpr const char* DaysKey = "SIGNIN_CumulativeDays";
constexpr const char* CollectedKey = "SIGNIN_CollectedCumulative";

using Kind = ActivityField::Kind;
// The keys that are exchanged with the cloud. A new key must be added here as well as in
// `LoadFromLocal` and `SaveToLocal`.
constexpr ActivityField Fields[] = {{VersionKey, Kind::Int},   {CycleKey, Kind::Int},  {ResetKey, Kind::Text},
                                    {LastKey, Kind::Text},     {DatesKey, Kind::Text}, {DaysKey, Kind::Int},
                                    {CollectedKey, Kind::Text}};

}  // namespace

Json ActivityData_SignIn::GetLocalDataForCloudData() {
  return ActivityDataBase::GetLocalDataForCloudData(Fields);
}
void ActivityData_SignIn::SetCloudDataToLocalData(const Json& record) {
  // The phone's version number must not remain if the cloud's record has none. Progress without a version
  // number is ignored by `LoadFromLocal`.
  SaveUtils::DeleteKey(VersionKey);
  ActivityDataBase::SetCloudDataToLocalData(Fields, record);
}

void ActivityData_SignIn::LoadFromLocal() {
  *this = {};
  LoadState = ActivityModuleState::Success;
  // A missing version reads as -1 and never matches. `LoadState` is already `Success`, so the
  // player simply starts with empty progress.
  if (SaveUtils::GetInt(VersionKey, -1) != DataVersion()) return;
  dailyCycle = std::clamp(SaveUtils::GetInt(CycleKey), 0, ActivityConfig_SignIn::MostDays);
  resetDate = SavedDate(ResetKey);
  lastSignInDate = SavedDate(LastKey);
  // Keeps one entry for each day of the cycle, however many dates were saved: surplus dates are
  // ignored, and days without a saved date stay `DateTime::Min`.
  signInDates.resize(static_cast<size_t>(dailyCycle));
  const std::vector<std::string> dates = Split(SaveUtils::GetString(DatesKey), ",");
  for (size_t day = 0; day < std::min(dates.size(), signInDates.size()); ++day)
    DateTime::TryParse(dates[day], ZoneIfNone::Utc, signInDates[day]);
  cumulativeDays = std::max(SaveUtils::GetInt(DaysKey), 0);
  ReadNumbers(SaveUtils::GetString(CollectedKey), collectCumulativeReward);
}

void ActivityData_SignIn::SaveToLocal() {
  std::vector<std::string> dates;
  // A missed day is saved as an empty text, because the position in the list tells the day. With
  // sign-ins on days 1 and 3 of 3, the text is a date, two commas and a date.
  for (const DateTime& date : signInDates) dates.push_back(date == DateTime::Min ? "" : date.GeneralText());
  SaveUtils::SetInt(VersionKey, DataVersion());
  SaveUtils::SetInt(CycleKey, dailyCycle);
  SaveUtils::SetString(ResetKey, resetDate.GeneralText());
  SaveUtils::SetString(LastKey, lastSignInDate.GeneralText());
  SaveUtils::SetString(DatesKey, Join(dates, ","));
  SaveUtils::SetInt(DaysKey, cumulativeDays);
  SaveUtils::SetString(CollectedKey, NumbersText(collectCumulativeReward));
}

}  // namespace tansy
