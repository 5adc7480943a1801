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

/// The state of an activity: `Success` if it is running, `Closed` if nothing is configured for the current
/// time, `Error` if the configuration can't be read, `NeedRefresh` if the activity must be started again.
enum class ActivityModuleState { None, Success, Error, Closed, NeedRefresh, Initializing };
ENUM_NAMES(ActivityModuleState, None, Success, Error, Closed, NeedRefresh, Initializing)

/// Base class of all activities, such as a series of gifts or a jigsaw puzzle. An activity runs for a limited
/// time. Each kind of activity has a single instance. The activity system starts each activity, and passes it
/// the activity's remote configuration.
class ActivityBase {
 public:
  virtual ~ActivityBase() = default;
  /// Reads the configuration and the player's progress, finds the current time window, and sets the state.
  virtual void InitActivity(const std::string& config) = 0;

  /// Returns the activity's state. While the activity system itself isn't running, returns the state of that
  /// system.
  ActivityModuleState InitState() const;
  void SetInitState(ActivityModuleState state);
  Multicast<> OnActivityStateChanged;

 protected:
  /// Restarts the activity, because its time window has ended or a new day has begun.
  void BeginAnew();
  /// Sets a timer that calls `BeginAnew` one second after `time`. Replaces the previous timer.
  void BeginAnewAt(const DateTime& time);

 private:
  ActivityModuleState _initState = ActivityModuleState::None;
  std::shared_ptr<Osprey::Timer::TimerBase> nextRefreshTimer;
};

/// The remote configuration of an activity.
struct ActivityConfigBase {
  ActivityModuleState LoadState = ActivityModuleState::None;

 protected:
  /// Parses the text and passes the JSON object to `read`, which sets `LoadState` to `Success` if the
  /// activity can run. Otherwise, the state is `Closed`, or `Error` if the text can't be read. `name` is used
  /// in the log.
  void Load(const std::string& name, const std::string& text, const std::function<void(const Json&)>& read);
  /// Converts a value of the configuration to a whole number. Returns 0 if the value is missing.
  static int32_t Number(const Json& json) { return json.IsNull() ? 0 : json.ToInt(); }
  /// Reads a date. It is in UTC unless the text has an offset. Returns false and leaves `date` unchanged if
  /// there is no valid date.
  static bool TryReadDate(const Json& json, DateTime& date);
  /// Reads a list of rewards. Returns an empty container if the list is missing. `source` says where the
  /// rewards come from, such as "Jigsaw".
  static Osprey::RewardPacks::RewardPackContainer Rewards(const Json& json, const std::string& source);
};

/// A value that an activity saves. `key` is the value's name, both in the saved data on the phone and in the
/// activity's record in the cloud.
struct ActivityField {
  enum class Kind { Int, Long, Text, Bool };
  const char* key;
  Kind kind;
};

/// The player's progress in an activity. Each value is saved under a key of its own.
class ActivityDataBase {
 public:
  virtual ~ActivityDataBase() = default;
  /// Returns the saved progress as a record for the cloud. Returns an empty object if the activity was never
  /// saved. `fields` lists all values of the activity; the first one must be the version.
  static Json GetLocalDataForCloudData(std::span<const ActivityField> fields);
  /// Saves the progress from a record of the cloud. Values that the record lacks stay as they are. The
  /// activity reads the values when it is started the next time. `fields` lists all values of the activity.
  static void SetCloudDataToLocalData(std::span<const ActivityField> fields, const Json& record);
  /// Returns the version of the format in which the activity's progress is saved.
  virtual int32_t DataVersion() const = 0;
  virtual void LoadFromLocal() = 0;
  virtual void SaveToLocal() = 0;

  ActivityModuleState LoadState = ActivityModuleState::None;

 protected:
  /// Returns a saved date, or `DateTime::Min` if there is none.
  static DateTime SavedDate(const std::string& key);
  /// Reads a list of numbers like "3,7,11". If a part of the text is not a number, skips that part and
  /// returns false.
  static bool ReadNumbers(const std::string& text, OrderedSet<int32_t>& numbers);
  static std::string NumbersText(const OrderedSet<int32_t>& numbers);
};

}  // namespace tansy
