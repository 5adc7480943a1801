#include "sdk/online/activities/ActivityBase.h"

#include "base/Guard.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/online/activities/ActivitySystem.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

ActivityModuleState ActivityBase::InitState() const {
  const ActivityModuleState system = ActivitySystem::Instance().InitState;
  return system == ActivityModuleState::Success ? _initState : system;
}

void ActivityBase::SetInitState(ActivityModuleState state) {
  _initState = state;
  OnActivityStateChanged.RaiseGuarded("An activity's new state");
}

void ActivityBase::BeginAnew() {
  SetInitState(ActivityModuleState::NeedRefresh);
  ActivitySystem::Instance().RefreshActivity(false);
}

Json ActivityDataBase::GetLocalDataForCloudData(std::span<const ActivityField> fields) {
  Json record = Json::Object();
  if (!SaveUtils::HasKey(fields.front().key)) return record;
  for (const auto& [key, kind] : fields) {
    switch (kind) {
      case ActivityField::Kind::Int:
        record.Set(key, SaveUtils::GetInt(key));
        break;
      case ActivityField::Kind::Long:
        record.Set(key, SaveUtils::GetLong(key));
        break;
      case ActivityField::Kind::Text:
        record.Set(key, SaveUtils::GetString(key));
        break;
      case ActivityField::Kind::Bool:
        record.Set(key, SaveUtils::GetBool(key));
        break;
    }
  }
  return record;
}

void ActivityDataBase::SetCloudDataToLocalData(std::span<const ActivityField> fields, const Json& record) {
  for (const auto& field : fields) {
    const Json* const value = record.Find(field.key);
    if (!value) continue;
    RunGuarded(std::string("The field ") + field.key + " of the cloud", [&] {
      switch (field.kind) {
        case ActivityField::Kind::Int:
          return SaveUtils::SetInt(field.key, value->ToInt());
        case ActivityField::Kind::Long:
          return SaveUtils::SetLong(field.key, value->ToLong());
        case ActivityField::Kind::Text:
          return SaveUtils::SetString(field.key, value->ToText());
        case ActivityField::Kind::Bool:
          return SaveUtils::SetBool(field.key, value->ToBool());
      }
    });
  }
}

}  // namespace tansy
