#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "base/Json.h"
#include "base/OrderedMap.h"
#include "sdk/foundation/core/RewardPack.h"

namespace tansy {

namespace Osprey::Timer {
class TimerBase;
}

/// The state of an activity. Only an activity with `Success` runs.
enum class ActivityModuleState { None, Success, Error, Closed, NeedRefresh, Initializing };
ENUM_NAMES(ActivityModuleState, None, Success, Error, Closed, NeedRefresh, Initializing)

/// The base of all timed activities. There is one object for each kind. The activity system starts it with
/// its remote configuration.
class ActivityBase {
 public:
  virtual ~ActivityBase() = default;
  /// Reads the configuration and the player's progress, finds the current time window, and sets the state.
  virtual void InitActivity(const std::string& config) = 0;

  /// Returns the state of the activity system until that has started, then the activity's own state.
  ActivityModuleState InitState() const;
  void SetInitState(ActivityModuleState state);
  Multicast<> OnActivityStateChanged;

 protected:
  /// Starts the activity again, because its time window is over.
  void BeginAnew();
  /// Calls `BeginAnew` a second after this time, in place of any time that was set before. Never for
  /// `DateTime::Max`.
  void BeginAnewAt(const DateTime& time);

 private:
  ActivityModuleState _initState = ActivityModuleState::None;
  std::shared_ptr<Osprey::Timer::TimerBase> nextRefreshTimer;
};

/// The remote configuration of an activity.
struct ActivityConfigBase {
  ActivityModuleState LoadState = ActivityModuleState::None;

 protected:
  /// Parses the text and passes the object to `read`. The state is `Closed` unless `read` sets another one,
  /// and `Error` if reading fails. `name` is used in the log.
  void Load(const std::string& name, const std::string& text, const std::function<void(const Json&)>& read);
  /// Returns 0 if the value is missing.
  static int32_t Number(const Json& json) { return json.IsNull() ? 0 : json.ToInt(); }
  /// Reads a date, which is in UTC unless it names a time zone. Returns false and keeps `date` if there is
  /// none.
  static bool TryReadDate(const Json& json, DateTime& date);
  /// Returns an empty container if the list is missing.
  static Osprey::RewardPacks::RewardPackContainer Rewards(const Json& json, const std::string& source);
};

/// A value that an activity saves under a key of the store, and in the cloud under the same name.
struct ActivityField {
  enum class Kind { Int, Long, Text, Bool };
  const char* key;
  Kind kind;
};

/// The player's progress in an activity, which is saved under several keys of the store.
class ActivityDataBase {
 public:
  virtual ~ActivityDataBase() = default;
  // Each kind of activity passes the list of its fields to these two functions. The version comes first.
  /// Returns an empty object if the activity was never saved.
  static Json GetLocalDataForCloudData(std::span<const ActivityField> fields);
  /// Saves the fields of the record; missing fields keep their saved values. The activity reads them when it
  /// starts next.
  static void SetCloudDataToLocalData(std::span<const ActivityField> fields, const Json& record);
  /// The version of the format in which the data is saved.
  virtual int32_t DataVersion() const = 0;
  virtual void LoadFromLocal() = 0;
  virtual void SaveToLocal() = 0;

  ActivityModuleState LoadState = ActivityModuleState::None;

 protected:
  /// Returns `DateTime::Min` if no date is saved.
  static DateTime SavedDate(const std::string& key);
  /// Reads numbers such as "3,7,11". Returns false if there is something else among them, which is left out.
  static bool ReadNumbers(const std::string& text, OrderedSet<int32_t>& numbers);
  static std::string NumbersText(const OrderedSet<int32_t>& numbers);
};

}  // namespace tansy
