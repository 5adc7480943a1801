#include <algorithm>

#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/online/activities/jigsaw/Activity_Jigsaw.h"

namespace tansy::Osprey::Activity::Jigsaw {

using SaveData::SaveUtils;

namespace {

constexpr const char* VersionKey = "JIGSAW_Version";
constexpr const char* EndKey = "JIGSAW_EndDate";
constexpr const char* CountKey = "JIGSAW_Count";
constexpr const char* PiecesKey = "JIGSAW_UnlockPos";
constexpr const char* ClaimedKey = "JIGSAW_Claimed";

using Kind = ActivityField::Kind;
constexpr ActivityField Fields[] = {{VersionKey, Kind::Int},
                                    {EndKey, Kind::Text},
                                    {CountKey, Kind::Int},
                                    {PiecesKey, Kind::Text},
                                    {ClaimedKey, Kind::Text}};

}  // namespace

Json ActivityData_Jigsaw::GetLocalDataForCloudData() {
  return ActivityDataBase::GetLocalDataForCloudData(Fields);
}
void ActivityData_Jigsaw::SetCloudDataToLocalData(const Json& record) {
  // The phone's version number must not remain if the cloud's record has none. Progress without a version
  // number counts as never saved, and isn't uploaded.
  SaveUtils::DeleteKey(VersionKey);
  ActivityDataBase::SetCloudDataToLocalData(Fields, record);
}

void ActivityData_Jigsaw::LoadFromLocal() {
  *this = {};
  EndDate = SavedDate(EndKey);
  JigsawCount = std::max(SaveUtils::GetInt(CountKey), 0);
  // If a part of a list can't be read, discard the whole list.
  if (!ReadNumbers(SaveUtils::GetString(PiecesKey), UnlockPos)) UnlockPos.Clear();
  if (!ReadNumbers(SaveUtils::GetString(ClaimedKey), ClaimedReward)) ClaimedReward.Clear();
  LoadState = ActivityModuleState::Success;
}

void ActivityData_Jigsaw::SaveToLocal() {
  SaveUtils::SetInt(VersionKey, DataVersion());
  SaveUtils::SetString(EndKey, EndDate.GeneralText());
  SaveUtils::SetInt(CountKey, JigsawCount);
  SaveUtils::SetString(PiecesKey, NumbersText(UnlockPos));
  SaveUtils::SetString(ClaimedKey, NumbersText(ClaimedReward));
}

}  // namespace tansy::Osprey::Activity::Jigsaw
