#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace tansy {

/// Small settings of this device that outlive the run, such as the chosen
/// language. Kept in one file of the persistent folder, which is written at the end
/// of a frame that changed something; only when the game may end does that wait for
/// the disk. What the player owns lives in the service SDK's store instead.
class Prefs {
 public:
  /// The fallback stands for an absent key and for a value of another kind.
  static int32_t GetInt(std::string_view key, int32_t fallback = 0);
  static float GetFloat(std::string_view key, float fallback = 0);
  static std::string GetText(std::string_view key, std::string_view fallback = "");

  /// Replaces the value, of whatever kind it was.
  static void SetInt(std::string_view key, int32_t value);
  static void SetFloat(std::string_view key, float value);
  static void SetText(std::string_view key, std::string_view value);

  static bool Has(std::string_view key);
  static void Delete(std::string_view key);
  static void DeleteAll();

  /// Writes at once and waits for the disk.
  static void Flush();
};

}  // namespace tansy
