#pragma once

#include <string>

#include "base/EnumNames.h"

namespace tansy {

/// The source of a device's id: the engine itself, iOS (`IDFA`, `IDFV`) or Android (`AAID`, `AID`). `IDFA`
/// and `AAID` are ids for advertising. `TamsinTracker` saves the source as a number, so the order of the
/// members must not change. Unused by this game.
enum class DeviceIDType { EngineID, IDFA, IDFV, AAID, AID };
ENUM_NAMES(DeviceIDType, EngineID, IDFA, IDFV, AAID, AID)

/// The id that distinguishes this device from others. Unused by this game.
struct DeviceID {
  DeviceIDType type = DeviceIDType::EngineID;
  std::string id;
  friend bool operator==(const DeviceID&, const DeviceID&) = default;
};

}  // namespace tansy
