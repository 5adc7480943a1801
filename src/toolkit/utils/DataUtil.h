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

/// Enumerations by name, and the partial shuffle that some lists are mixed with. Nothing in this game
/// calls it, nor what stands below.
class DataUtil {
 public:
  /// The member with this name, or none; the names are tried in the order of their values.
  template <NamedEnum T>
  static std::optional<T> GetEnum(std::string_view value, bool ignoreCase) {
    std::optional<EnumMember> found;
    for (const EnumMember& member : EnumMembers<T>())
      if ((ignoreCase ? EqualsIgnoringCase(member.name, value) : member.name == value) &&
          (!found || member.value < found->value))
        found = member;
    return found ? std::optional<T>(static_cast<T>(found->value)) : std::nullopt;
  }
  /// In any letter case; raises an ArgumentError when nothing has the name.
  template <NamedEnum T>
  static T ParseEnum(std::string_view value) {
    if (const std::optional<T> member = GetEnum<T>(value, true)) return *member;
    throw ArgumentError("\"" + std::string(value) + "\" is no " + std::string(TypeName<T>()) + ".");
  }

  /// Mixes the elements from `begin` to `end`. Not uniform: the last element only
  /// ever moves in its own turn.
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

/// Flags in 32-bit enumerations and numbers.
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

/// What the typed property binders know of their key type.
template <class KeyType>
class EnumChecker {
 public:
  static constexpr bool isEnum = std::is_enum_v<KeyType>;
  /// Enumerations are sound keys here, so there is nothing to log.
  static void LogErrorIfIsEnum(const KeyType&) {}
};

/// The angles and distances within which something may be shown.
struct BesizeControlConfig {
  int MinAngle;
  int MaxAngle;
  float MinDistRatio;
  float MaxDistRatio;
};

}  // namespace tansy
