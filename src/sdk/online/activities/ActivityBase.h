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
  /// The same at this time, and no more at the one that was named before. Never for `DateTime::Max`.
  void BeginAnewAt(const DateTime& time);

 private:
  ActivityModuleState _initState = ActivityModuleState::None;
  std::shared_ptr<Osprey::Timer::TimerBase> nextRefreshTimer;
};

/// What the makers configured.
struct ActivityConfigBase {
  ActivityModuleState LoadState = ActivityModuleState::None;

 protected:
  /// Has the object read that the text holds. The activity is closed unless `read` sets another
  /// state, and in error when that fails.
  void Load(const std::string& name, const std::string& text, const std::function<void(const Json&)>& read);
  /// 0 for a value that isn't there.
  static int32_t Number(const Json& json) { return json.IsNull() ? 0 : json.ToInt(); }
  /// In UTC unless it says otherwise. The date stays when there is none.
  static bool TryReadDate(const Json& json, DateTime& date);
  /// Empty for a list that isn't there.
  static Osprey::RewardPacks::RewardPackContainer Rewards(const Json& json, const std::string& source);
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

 protected:
  /// `DateTime::Min` when there is none.
  static DateTime SavedDate(const std::string& key);
  /// "3,7,11". False when something else stood among them.
  static bool ReadNumbers(const std::string& text, OrderedSet<int32_t>& numbers);
  static std::string NumbersText(const OrderedSet<int32_t>& numbers);
};

}  // namespace tansy
