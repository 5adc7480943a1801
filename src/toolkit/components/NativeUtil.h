#pragma once

#include <cstdint>
#include <string>

#include "toolkit/components/DeviceID.h"

namespace tansy {

/// Information about the phone. Only `TamsinTracker` needs it. Unused by this game.
class NativeUtil {
 public:
  /// Returns the phone's id, or the engine's own id if the phone provides none.
  static DeviceID GetDeviceIdentifier();
  /// Returns the digit of the id's type, followed by the id.
  static std::string GetDeviceIdentifierRaw();

  // Ids that need permissions which the game does not ask for, so they are always empty.
  static std::string GetGoogleAdvertisingId() { return {}; }
  static std::string GetAndroidID() { return {}; }
  static std::string GetIMEI() { return {}; }

  /// Returns the free space in bytes.
  static int64_t GetFreeDiskSpace();
  /// Does nothing, because the game has no page in the phone's settings.
  static void GotoSetting() {}
  static int GetSystemVersion();
  /// Returns the battery level in percent.
  static int GetBatteryQuantity();
  static bool GetIsCharging();
  /// Always "unavailable", as on a phone without a SIM card.
  static std::string GetSimOperatorName() { return "unavailable"; }
};

}  // namespace tansy
