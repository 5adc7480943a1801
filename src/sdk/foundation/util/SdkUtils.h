#pragma once

#include <functional>
#include <string>

#include "base/DateTime.h"
#include "base/Log.h"
#include "base/OrderedMap.h"
#include "base/Random.h"
#include "engine/core/Camera.h"
#include "engine/core/Component.h"

// Small shared pieces of the service SDK's front.

namespace tansy::Osprey {

class RandomUtil {
 public:
  static float Random(float min, float max) { return tansy::Random::Real(min, max); }
  /// Both ends included, each number as likely as the others.
  static int RandomInt(int min, int max) { return tansy::Random::Int(min, max); }
};

class DateTimeOffsetExtensions {
 public:
  /// Whether both moments fall on one date in UTC.
  static bool IsDateToday(const DateTime& date, const DateTime& now) {
    return date.UtcDate() == now.UtcDate();
  }
};

class GameUtil {
 public:
  /// Silences the log but for errors.
  static void UnEnableDebug() { Log::Enabled = false; }
};

/// Frees what nobody uses when the device runs short of memory.
class LowMemoryRelease : public Component {
 public:
  void OnCreate() override;
  void OnBegin() override;

 private:
  void Release();
};

class ScreenShotUtil {
 public:
  /// Saves what the camera sees inside the pixels of `rect` as a picture in the
  /// folder "ScreenShot", and calls back with its path. A name that would lead
  /// elsewhere is taken for no name.
  static void CaptureCamera(Ref<Camera> camera, const Area& rect,
                            const std::function<void(const std::string& path)>& callback,
                            const std::string& pictureName);
};

}  // namespace tansy::Osprey

namespace tansy::Osprey::ModuleConfig {

/// What the settings offer.
struct Config {
  static inline bool enable_account_manager = true;
  static inline bool enable_googleAchievement = true;
  static inline bool enable_googleLeaderboard = true;
  static void Init() {}
};

}  // namespace tansy::Osprey::ModuleConfig
