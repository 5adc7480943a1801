#pragma once

#include <functional>
#include <string>

#include "base/DateTime.h"
#include "base/Log.h"
#include "base/OrderedMap.h"
#include "base/Random.h"
#include "engine/core/Camera.h"
#include "engine/core/Component.h"

// Small functions of the service SDK.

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
  /// Switches the log off, except for errors.
  static void UnEnableDebug() { Log::Enabled = false; }
};

/// Writes to the log when the device is low on memory. Nothing has to be freed.
class LowMemoryRelease : public Component {
 public:
  void OnCreate() override;
  void OnBegin() override;

 private:
  void Release();
};

class ScreenShotUtil {
 public:
  /// Saves a picture of the camera's view in the folder "ScreenShot", and passes its path to `callback`. The
  /// picture has the size of `rect`, in pixels. If `pictureName` is empty or would lead out of the folder,
  /// the name is "tempScreenShot".
  static void CaptureCamera(Ref<Camera> camera, const Area& rect,
                            const std::function<void(const std::string& path)>& callback,
                            const std::string& pictureName);
};

}  // namespace tansy::Osprey

namespace tansy::Osprey::ModuleConfig {

/// Switches that show or hide parts of the settings panel.
struct Config {
  static inline bool enable_account_manager = true;
  static inline bool enable_googleAchievement = true;
  static inline bool enable_googleLeaderboard = true;
  static void Init() {}
};

}  // namespace tansy::Osprey::ModuleConfig
