/*
 * Keeps the current promotion in four saved entries and exchanges the same entries with the cloud.
 * `Fields` repeats the keys that loading and saving use, so a new entry has to be added in all
 * three places.
 */
#include "sdk/online/activities/crosspromotion/ActivityData_CrossPromotion.h"

#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* VersionKey = "IAMA_CrossPromotion_Version";
constexpr const char* EndKey = "IAMA_CrossPromotion_EndDate";
constexpr const char* PackageKey = "IAMA_CrossPromotion_PackageID";
constexpr const char* ClaimedKey = "IAMA_CrossPromotion_Claimed";

constexpr ActivityField Fields[] = {
    {VersionKey, ActivityField::Kind::Int},
    {EndKey, ActivityField::Kind::Text},
    {PackageKey, ActivityField::Kind::Text},
    {ClaimedKey, ActivityField::Kind::Bool},
};

}  // namespace

Json ActivityData_CrossPromotion::GetLocalDataForCloudData() {
  return ActivityDataBase::GetLocalDataForCloudData(Fields);
}
void ActivityData_CrossPromotion::SetCloudDataToLocalData(const Json& record) {
  ActivityDataBase::SetCloudDataToLocalData(Fields, record);
}

void ActivityData_CrossPromotion::LoadFromLocal() {
  EndDate = SavedDate(EndKey);
  PackageID = SaveUtils::GetString(PackageKey);
  Claimed = SaveUtils::GetBool(ClaimedKey);
  // The lowest date makes every later comparison with the current time treat the promotion as
  // over.
  if (PackageID.empty() || Claimed) EndDate = DateTime::Min;
  // Claiming saves the flag but leaves the end date as it was, so the saved date is corrected
  // here. For a promotion without a game, only the date in memory changes.
  if (Claimed) SaveUtils::SetString(EndKey, EndDate.GeneralText());
  LoadState = ActivityModuleState::Success;
}

void ActivityData_CrossPromotion::SaveToLocal() {
  SaveUtils::SetInt(VersionKey, DataVersion());
  SaveUtils::SetString(EndKey, EndDate.GeneralText());
  SaveUtils::SetString(PackageKey, PackageID);
  SaveUtils::SetBool(ClaimedKey, Claimed);
}

}  // namespace tansy
