/*
 * Provides what activities share: their state, their restart, and the reading of configuration and
 * progress. A restart marks the activity as `NeedRefresh` and asks the activity system to start
 * such activities, which leads back to `InitActivity`. The configuration part turns a text into a
 * `LoadState`. The data part copies values between the saved data and a cloud record, guided by a
 * list of fields that names each key and its type.
 */
#include "sdk/online/activities/ActivityBase.h"

#include "base/Guard.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/ActivitySystem.h"

namespace tansy {

using Osprey::RewardPacks::RewardPackContainer;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

ActivityModuleState ActivityBase::InitState() const {
  const ActivityModuleState system = ActivitySystem::Instance().InitState;
  return system == ActivityModuleState::Success ? _initState : system;
}

void ActivityBase::SetInitState(ActivityModuleState state) {
  // The state is stored before the event is raised, so that handlers don't read the old one.
  _initState = state;
  OnActivityStateChanged.RaiseGuarded("An activity's new state");
}

void ActivityBase::BeginAnew() {
  // The state must be set first, because `RefreshActivity(false)` skips activities that don't
  // report `NeedRefresh`.
  SetInitState(ActivityModuleState::NeedRefresh);
  ActivitySystem::Instance().RefreshActivity(false);
}

void ActivityBase::BeginAnewAt(const DateTime& time) {
  // Without this, an earlier timer would stay active and restart the activity as well.
  TimerSystem::Instance()->RemoveTimer(nextRefreshTimer);
  // A time window doesn't include its exact start and end. So the activity is restarted one second after
  // `time`, not at `time` itself.
  nextRefreshTimer = TimerSystem::Instance()->AddTimer(time.AddSeconds(1), [this] { BeginAnew(); });
}

void ActivityConfigBase::Load(const std::string& name, const std::string& text,
                              const std::function<void(const Json&)>& read) {
  // `Closed` is the result unless `read` changes it, so an empty text means that nothing is
  // configured and is not an error.
  LoadState = ActivityModuleState::Closed;
  if (text.empty()) return;
  const bool isRead = RunGuarded(name, [&] {
    const Json json = Json::Parse(text);
    json.Members();  // Throws if `json` is not an object.
    read(json);
  });
  // This also replaces a `Success` that `read` had set before it threw.
  if (!isRead) LoadState = ActivityModuleState::Error;
}

bool ActivityConfigBase::TryReadDate(const Json& json, DateTime& date) {
  return DateTime::TryParse(json.ToText(), ZoneIfNone::Utc, date);
}

RewardPackContainer ActivityConfigBase::Rewards(const Json& json, const std::string& source) {
  // Even the empty container carries `source`.
  return RewardPackContainer::JArrayToContainer(json, source).value_or(RewardPackContainer(source, ""));
}

Json ActivityDataBase::GetLocalDataForCloudData(std::span<const ActivityField> fields) {
  Json record = Json::Object();
  // The first key stands for the whole record: if it was never saved, the other keys aren't looked
  // at. `fields` must not be empty, because `front` needs an element.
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
    // Each field has its own guard, so a value of the wrong type is skipped and the remaining
    // fields are still saved.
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

DateTime ActivityDataBase::SavedDate(const std::string& key) {
  DateTime date;
  // The result can be ignored, because `date` keeps its initial value if the text is missing or
  // unreadable.
  DateTime::TryParse(SaveUtils::GetString(key), ZoneIfNone::Utc, date);
  return date;
}

// Adds to `numbers` without clearing it. For "3,x,11", it adds 3 and 11 and returns false. An
// empty text is a valid empty list.
bool ActivityDataBase::ReadNumbers(const std::string& text, OrderedSet<int32_t>& numbers) {
  if (text.empty()) return true;
  bool areAllRead = true;
  for (const std::string& piece : Split(text, ",")) {
    int32_t number = 0;
    if (TryParseInt32(piece, number))
      numbers.Add(number);
    else
      areAllRead = false;
  }
  return areAllRead;
}

// Writes the format that `ReadNumbers` reads.
std::string ActivityDataBase::NumbersText(const OrderedSet<int32_t>& numbers) {
  std::vector<std::string> pieces;
  for (const int32_t number : numbers) pieces.push_back(std::to_string(number));
  return Join(pieces, ",");
}

}  // namespace tansy
