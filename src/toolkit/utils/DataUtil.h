#pragma once

#include <algorithm>
#include <optional>
#include <string_view>
#include <utility>

#include "base/EnumNames.h"
#include "base/Errors.h"
#include "base/Format.h"
#include "base/Random.h"
#include "base/TypeName.h"
#include "base/Utf.h"

namespace tansy {

/// Finds enumeration members by name, and shuffles parts of lists. Unused by this game.
class DataUtil {
 public:
  /// Returns the enumeration member with this name, or nullopt if there is none. If several names differ only
  /// in their letter case and `ignoreCase` is true, returns the member with the lowest value.
  template <NamedEnum T>
  static std::optional<T> GetEnum(std::string_view value, bool ignoreCase) {
    std::optional<EnumMember> found;
    for (const EnumMember& member : EnumMembers<T>())
      if ((ignoreCase ? EqualsIgnoringCase(member.name, value) : member.name == value) &&
          (!found || member.value < found->value))
        found = member;
    return found ? std::optional<T>(static_cast<T>(found->value)) : std::nullopt;
  }
  /// Returns the enumeration member with this name, in any letter case. Raises an ArgumentError if there is
  /// none.
  template <NamedEnum T>
  static T ParseEnum(std::string_view value) {
    if (const std::optional<T> member = GetEnum<T>(value, true)) return *member;
    throw ArgumentError("\"" + std::string(value) + "\" is no " + std::string(TypeName<T>()) + ".");
  }

  /// Shuffles the elements from `begin` to `end`, inclusive. Some orders are more likely than others.
  template <class Array>
  static void ShuffleArray(Array& arr, int begin, int end) {
    const int count = static_cast<int>(arr.size());
    if (count < 2 || begin >= count) return;
    end = std::min(end, count - 1);
    for (int i = begin; i <= end; ++i) {
      const int partner = end > begin ? Random::Int(begin, end - 1) : begin;
      std::swap(arr[static_cast<size_t>(i)], arr[static_cast<size_t>(partner)]);
    }
  }
  template <class List>
  static void ShuffleList(List& list, int begin, int end) {
    ShuffleArray(list, begin, end);
  }
};

/// Tests and changes flags in 32-bit enumerations and numbers. Unused by this game.
class EnumerationExtensions {
 public:
  template <class T>
  static constexpr bool HasFlags = (std::is_enum_v<T> || std::is_integral_v<T>)&&sizeof(T) == 4;

  template <class T>
  static bool Has(T type, T value) {
    return HasFlags<T> && (Bits(type) & Bits(value)) == Bits(value);
  }
  template <class T>
  static bool Is(T type, T value) {
    return HasFlags<T> && Bits(type) == Bits(value);
  }
  template <class T>
  static T Add(T type, T value) {
    return Make<T>(Bits(type) | Bits(value), "Could not append value from enumerated type '{0}'.");
  }
  template <class T>
  static T Remove(T type, T value) {
    return Make<T>(Bits(type) & ~Bits(value), "Could not remove value from enumerated type '{0}'.");
  }

 private:
  template <class T>
  static int32_t Bits(T value) {
    if constexpr (HasFlags<T>)
      return static_cast<int32_t>(value);
    else
      return 0;
  }
  template <class T>
  static T Make(int32_t bits, std::string_view problem) {
    if constexpr (HasFlags<T>)
      return static_cast<T>(bits);
    else
      throw ArgumentError(Format(problem, TypeName<T>()));
  }
};

/// Helper functions for the key types of `TypedModelBinder`. Unused by this game.
template <class KeyType>
class EnumChecker {
 public:
  static constexpr bool isEnum = std::is_enum_v<KeyType>;
  /// Does nothing, because enumerations are valid keys of a `TypedModelBinder`.
  static void LogErrorIfIsEnum(const KeyType&) {}
};

/// Unused by this game.
struct BesizeControlConfig {
  int MinAngle;
  int MaxAngle;
  float MinDistRatio;
  float MaxDistRatio;
};

}  // namespace tansy
