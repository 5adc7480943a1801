#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace tansy {

/// The machine that the game runs on, as far as it tells.
class Hardware {
 public:
  static std::string Model();
  /// "Debian GNU/Linux 12 (bookworm)".
  static std::string OperatingSystem();
  /// The main number of the system's version.
  static int SystemVersion();
  /// Drawn once for this device and kept in the preferences.
  static std::string UniqueId();

  static int MemoryMegabytes();
  /// What the program takes up now.
  static int64_t UsedMemoryBytes();
  /// What is left where the game keeps its files.
  static int64_t FreeDiskBytes();

  /// The painter works in the machine's own memory, without a graphics card.
  static std::string GraphicsName() { return "Software painter"; }
  static std::string GraphicsInterface() { return "Software"; }
  static int GraphicsMegabytes() { return 0; }
  static int ShaderLevel() { return 0; }
  static int LargestTexture() { return 8192; }
  /// The numbers of the pixel formats that a texture can have. 4 is the one with a byte
  /// each of red, green, blue and alpha.
  static std::vector<int> TextureFormats() { return {4}; }

  /// From 0 to 100; 100 for a machine without a battery.
  static int BatteryPercent();
  /// Whether the battery is being charged.
  static bool IsCharging();
};

}  // namespace tansy
