#pragma once

#include <functional>
#include <string>

#include "base/DateTime.h"
#include "base/Log.h"
#include "base/OrderedMap.h"
#include "base/Random.h"
#include "engine/core/Camera.h"
#include "engine/core/Component.h"

// Small helpers of the service SDK.

namespace tansy::Osprey {

/// Unused by this game.
class RandomUtil {
 public:
  static float Random(float min, float max) { return tansy::Random::Real(min, max); }
  /// Returns a number from `min` to `max`, inclusive, each with the same probability.
  static int RandomInt(int min, int max) { return tansy::Random::Int(min, max); }
};

class DateTimeOffsetExtensions {
 public:
  /// Returns whether both times are on the same date in UTC.
  static bool IsDateToday(const DateTime& date, const DateTime& now) {
    return date.UtcDate() == now.UtcDate();
  }
};

/// Unused by this game.
class GameUtil {
 public:
  /// Silences the log, except for errors.
  static void UnEnableDebug() { Log::Enabled = false; }
};

/// Notes in the log that the device is low on memory. Nothing has to be freed.
class LowMemoryRelease : public Component {
 public:
  void OnCreate() override;
  void OnBegin() override;

 private:
  void Release();
};

class ScreenShotUtil {
 public:
  /// Saves what the camera sees as a picture in the folder "ScreenShot", and calls back with its path. The
  /// picture has the size of `rect`, in pixels. If the name is empty or would lead out of the folder,
  /// "tempScreenShot" is used.
  static void CaptureCamera(Ref<Camera> camera, const Area& rect,
                            const std::function<void(const std::string& path)>& callback,
                            const std::string& pictureName);
};

}  // namespace tansy::Osprey

namespace tansy::Osprey::ModuleConfig {

/// Which parts of the settings are shown.
struct Config {
  static inline bool enable_account_manager = true;
  static inline bool enable_googleAchievement = true;
  static inline bool enable_googleLeaderboard = true;
  static void Init() {}
};

}  // namespace tansy::Osprey::ModuleConfig
