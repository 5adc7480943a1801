#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "base/Json.h"

namespace tansy {

/// How far an activity has come up. Only with `Success` does it run.
enum class ActivityModuleState { None, Success, Error, Closed, NeedRefresh, Initializing };
ENUM_NAMES(ActivityModuleState, None, Success, Error, Closed, NeedRefresh, Initializing)

/// One kind of timed activity. There is one object for each kind; the activity system brings it up
/// with what the makers configured from afar.
class ActivityBase {
 public:
  virtual ~ActivityBase() = default;
  /// Reads the configuration and what the player did, finds the present window, and says at its end
  /// how that went.
  virtual void InitActivity(const std::string& config) = 0;

  /// The activity system's own, as long as that has not come up.
  ActivityModuleState InitState() const;
  void SetInitState(ActivityModuleState state);
  Multicast<> OnActivityStateChanged;

 protected:
  /// The window is over: looks for the next one.
  void BeginAnew();

 private:
  ActivityModuleState _initState = ActivityModuleState::None;
};

/// What the makers configured.
struct ActivityConfigBase {
  ActivityModuleState LoadState = ActivityModuleState::None;
};

/// A value that an activity keeps under a key of the store, and the cloud under the same name.
struct ActivityField {
  enum class Kind { Int, Long, Text, Bool };
  const char* key;
  Kind kind;
};

/// What the player did in an activity, under keys of the store.
class ActivityDataBase {
 public:
  virtual ~ActivityDataBase() = default;
  // Each kind has a list of its fields, the version's first, and passes it to these two.
  /// An empty object for an activity that was never saved.
  static Json GetLocalDataForCloudData(std::span<const ActivityField> fields);
  /// Fields that the record lacks stay; the activity reads them when it comes up next.
  static void SetCloudDataToLocalData(std::span<const ActivityField> fields, const Json& record);
  /// Of the form in which it is saved.
  virtual int32_t DataVersion() const = 0;
  virtual void LoadFromLocal() = 0;
  virtual void SaveToLocal() = 0;

  ActivityModuleState LoadState = ActivityModuleState::None;
};

}  // namespace tansy
