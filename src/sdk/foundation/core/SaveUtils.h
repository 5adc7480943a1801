#pragma once

#include <cstdint>
#include <string>

namespace tansy::Osprey::SaveData {

/// Reads and writes everything that the game saves: values by key, in the storage of the phone's service SDK.
/// If `compatible` is true, a value that only exists in the older storage, `Prefs`, is found, too. Reading it
/// moves it to the SDK's storage.
class SaveUtils {
 public:
  using Key = const std::string&;

  static bool HasKey(Key key, bool compatible = false);
  static void DeleteKey(Key key, bool compatible = false);
  static void DeleteAll();

  static int32_t GetInt(Key key, int32_t defaultvalue = 0, bool compatible = false);
  static int64_t GetLong(Key key, int64_t defaultvalue = 0, bool compatible = false);
  /// Returns `defaultvalue` if nothing is saved under the key, and 0 if the saved text is not a number.
  static float GetFloat(Key key, float defaultvalue = 0, bool compatible = false);
  static std::string GetString(Key key, const std::string& defaultvalue = "", bool compatible = false);
  static bool GetBool(Key key, bool defaultvalue = false, bool compatible = false);

  static void SetInt(Key key, int32_t value);
  static void SetLong(Key key, int64_t value);
  static void SetFloat(Key key, float value);
  static void SetString(Key key, const std::string& value);
  static void SetBool(Key key, bool value);
};

}  // namespace tansy::Osprey::SaveData
