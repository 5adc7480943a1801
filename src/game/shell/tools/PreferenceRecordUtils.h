#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/TypeName.h"
#include "engine/files/Prefs.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

/// Small values by key, stored in the preferences of this device. `T` is a text, a number or a boolean. Each
/// type has its own entry, so equal keys of different types don't collide. Unused by this game.
template <class T>
class PreferenceRecordUtils {
 public:
  /// Returns the saved value. Returns the default if there is none, or if it can't be read.
  static T Get(std::string_view key, T def = {}) {
    const CustomJSONObject document = Read();
    const CustomJSONObject value = document.isDict() ? document[key] : CustomJSONObject();
    if (!value) return def;
    try {
      if constexpr (std::is_same_v<T, bool>)
        return value.b();
      else if constexpr (std::is_floating_point_v<T>)
        return static_cast<T>(value.d());
      else if constexpr (std::is_integral_v<T>)
        return static_cast<T>(value.l());
      else
        return value.s();
    } catch (const std::exception&) {
      return def;
    }
  }

  static void Set(std::string_view key, const T& value) {
    CustomJSONObject document = Read();
    if (!document.isDict()) document = CustomJSONObject::CreateDict();
    document.Add(key, value);
    Prefs::SetText(FullTypeName<T>(), CustomJSON::Serialize(document, true));
    Prefs::Flush();
  }

  /// Deletes all keys of this type. If `save` is true, writes the preferences to the disk immediately.
  static void Clear(bool save) {
    Prefs::Delete(FullTypeName<T>());
    if (save) Prefs::Flush();
  }

 private:
  static CustomJSONObject Read() { return CustomJSON::Deserialize(Prefs::GetText(FullTypeName<T>()), true); }
};

}  // namespace tansy
