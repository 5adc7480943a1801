#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace tansy {

/// Small settings of this device that are kept when the game quits, such as the chosen language. They are
/// stored in one file of the persistent folder, which is written at the end of each frame that changed a
/// setting. The game does not wait until the disk has stored the file, except when it is paused or quits. The
/// player's progress is not stored here: NativeSdk saves it in other files.
class Prefs {
 public:
  /// Returns the value of a setting. Returns `fallback` if there is none or it has another type.
  static int32_t GetInt(std::string_view key, int32_t fallback = 0);
  static float GetFloat(std::string_view key, float fallback = 0);
  static std::string GetText(std::string_view key, std::string_view fallback = "");

  /// Changes a setting, or adds it. The new value may have another type than the previous one.
  static void SetInt(std::string_view key, int32_t value);
  static void SetFloat(std::string_view key, float value);
  static void SetText(std::string_view key, std::string_view value);

  static bool Has(std::string_view key);
  static void Delete(std::string_view key);
  static void DeleteAll();

  /// Writes the settings now and waits until they have reached the disk.
  static void Flush();
};

}  // namespace tansy
