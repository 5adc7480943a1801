#pragma once

#include <cstdint>
#include <string>

#include "toolkit/components/DeviceID.h"

namespace tansy {

/// What the phone tells about itself. Only `TamsinTracker` asks.
class NativeUtil {
 public:
  /// Never without an id: the engine's own stands in where the phone gives none.
  static DeviceID GetDeviceIdentifier();
  /// The type's digit and the id behind it.
  static std::string GetDeviceIdentifierRaw();
  // These need permissions that the game does not ask for, so they tell nothing.
  static std::string GetGoogleAdvertisingId() { return {}; }
  static std::string GetAndroidID() { return {}; }
  static std::string GetIMEI() { return {}; }

  /// In bytes.
  static int64_t GetFreeDiskSpace();
  /// The game has no page in the phone's settings.
  static void GotoSetting() {}
  static int GetSystemVersion();
  /// 0 to 100.
  static int GetBatteryQuantity();
  static bool GetIsCharging();
  /// "unavailable" without a SIM card.
  static std::string GetSimOperatorName() { return "unavailable"; }
};

}  // namespace tansy
