#pragma once

#include <string>

#include "base/EnumNames.h"

namespace tansy {

/// Who gave the device its id. The numbers stand in the device-id file.
enum class DeviceIDType { EngineID, IDFA, IDFV, AAID, AID };
ENUM_NAMES(DeviceIDType, EngineID, IDFA, IDFV, AAID, AID)

/// What tells this device from others.
struct DeviceID {
  DeviceIDType type = DeviceIDType::EngineID;
  std::string id;
  friend bool operator==(const DeviceID&, const DeviceID&) = default;
};

}  // namespace tansy
