#pragma once

#include <cstdint>
#include <string>

#include "toolkit/components/DeviceID.h"

namespace tansy {

/// Information about the phone, for `TamsinTracker`. Unused by this game.
class NativeUtil {
 public:
  /// Returns the phone's id, or the engine's own id if the phone provides none.
  static DeviceID GetDeviceIdentifier();
  /// Returns the phone's id as text: the number of its `DeviceIDType`, followed by the id. Returns "0" if the
  /// phone provides no id.
  static std::string GetDeviceIdentifierRaw();

  // Functions that return ids for advertising. The ids are always empty, because they need permissions that
  // the game doesn't ask for.
  static std::string GetGoogleAdvertisingId() { return {}; }
  static std::string GetAndroidID() { return {}; }
  static std::string GetIMEI() { return {}; }

  /// Returns the free storage space of the phone in bytes.
  static int64_t GetFreeDiskSpace();
  /// Does nothing, because the game has no page in the phone's settings.
  static void GotoSetting() {}
  static int GetSystemVersion();
  /// Returns the battery level in percent.
  static int GetBatteryQuantity();
  static bool GetIsCharging();
  /// Returns the name of the phone network. It is always "unavailable", as on a phone without a SIM card.
  static std::string GetSimOperatorName() { return "unavailable"; }
};

}  // namespace tansy
