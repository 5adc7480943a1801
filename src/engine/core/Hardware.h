#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace tansy {

/// Information about the machine that the game runs on.
class Hardware {
 public:
  static std::string Model();
  /// Returns the name and version of the system, such as "Debian GNU/Linux 12 (bookworm)".
  static std::string OperatingSystem();
  /// Returns the major version of the kernel.
  static int SystemVersion();
  /// Returns a random id of this device, drawn on first use and kept in the preferences.
  static std::string UniqueId();

  static int MemoryMegabytes();
  /// Returns the physical memory that the program uses.
  static int64_t UsedMemoryBytes();
  /// Returns the free space on the disk that the game writes to, or 0 if it is unknown.
  static int64_t FreeDiskBytes();

  /// Returns the name of the graphics hardware. All functions from here to `TextureFormats` return constants,
  /// since the game draws in main memory without a graphics card.
  static std::string GraphicsName() { return "Software painter"; }
  static std::string GraphicsInterface() { return "Software"; }
  static int GraphicsMegabytes() { return 0; }
  static int ShaderLevel() { return 0; }
  static int LargestTexture() { return 8192; }
  /// Returns the ids of the supported texture formats. 4 is RGBA with one byte per channel.
  static std::vector<int> TextureFormats() { return {4}; }

  /// Returns the charge of the battery from 0 to 100, or 100 if the machine has no battery.
  static int BatteryPercent();
  static bool IsCharging();
};

}  // namespace tansy
