/*
 * Reads facts about the phone from `Hardware`, and builds a device id from a text that holds both
 * type and id.
 */
#include "toolkit/components/NativeUtil.h"

#include "engine/core/Hardware.h"

namespace tansy {

DeviceID NativeUtil::GetDeviceIdentifier() {
  const std::string raw = GetDeviceIdentifierRaw();
  DeviceID device;
  // "3abc" gives the type `AAID` and the id "abc". A lone "0" leaves the id empty, so the engine's
  // id is returned below.
  if (raw.size() > 1 && TryParseEnum(raw.substr(0, 1), device.type)) device.id = raw.substr(1);
  return device.id.empty() ? DeviceID{DeviceIDType::EngineID, Hardware::UniqueId()} : device;
}

std::string NativeUtil::GetDeviceIdentifierRaw() {
  // The digits are the positions of `AAID` and `AID` in `DeviceIDType`.
  if (const std::string id = GetGoogleAdvertisingId(); !id.empty()) return "3" + id;
  if (const std::string id = GetAndroidID(); !id.empty()) return "4" + id;
  return "0";
}

int64_t NativeUtil::GetFreeDiskSpace() { return Hardware::FreeDiskBytes(); }
int NativeUtil::GetSystemVersion() { return Hardware::SystemVersion(); }
int NativeUtil::GetBatteryQuantity() { return Hardware::BatteryPercent(); }
bool NativeUtil::GetIsCharging() { return Hardware::IsCharging(); }

}  // namespace tansy
