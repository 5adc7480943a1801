/*
 * Saves an end date and the position in the list of gifts, and takes both over from a record in
 * the cloud. `SetCloudDataToLocalData` passes on only the table and the record, so `LoadFromLocal`
 * has to run afterwards to update the members.
 */
#include "sdk/online/activities/cyclegift2/ActivityData_CycleGift2.h"

#include <algorithm>

#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* VersionKey = "CycleGift2_Version";
constexpr const char* EndKey = "CycleGift2_EndDate";
constexpr const char* IndexKey = "CycleGift2_Index";

constexpr ActivityField Fields[] = {
    {VersionKey, ActivityField::Kind::Int},
    {EndKey, ActivityField::Kind::Text},
    {IndexKey, ActivityField::Kind::Int},
};

}  // namespace

void ActivityData_CycleGift2::SetCloudDataToLocalData(const Json& record) {
  ActivityDataBase::SetCloudDataToLocalData(Fields, record);
}

void ActivityData_CycleGift2::LoadFromLocal() {
  EndDate = SavedDate(EndKey);
  // A negative saved index becomes 0. There is no upper limit here, because the list of gifts
  // belongs to the configuration.
  currentIndex = std::max(SaveUtils::GetInt(IndexKey), 0);
  LoadState = ActivityModuleState::Success;
}

void ActivityData_CycleGift2::SaveToLocal() {
  SaveUtils::SetInt(VersionKey, DataVersion());
  SaveUtils::SetString(EndKey, EndDate.GeneralText());
  SaveUtils::SetInt(IndexKey, currentIndex);
}

}  // namespace tansy
