#pragma once

#include <cstdint>
#include <string>

#include "base/Delegate.h"
#include "base/EnumNames.h"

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

/// What the player did in an activity, under keys of the store.
class ActivityDataBase {
 public:
  virtual ~ActivityDataBase() = default;
  /// Of the form in which it is saved.
  virtual int32_t DataVersion() const = 0;
  virtual void LoadFromLocal() = 0;
  virtual void SaveToLocal() = 0;

  ActivityModuleState LoadState = ActivityModuleState::None;
};

}  // namespace tansy
