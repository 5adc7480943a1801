#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/Macros.h"

namespace tansy {

struct EnumMember {
  std::string_view name;
  int64_t value;
};

/// Names the members of an enumeration, so that they can be converted to and
/// from text. Stands after the enumeration, in the same namespace:
///
///     enum class UIShowLayer { None, Normal, Popup };
///     ENUM_NAMES(UIShowLayer, None, Normal, Popup)
///
/// For an enumeration declared inside a class, the macro stands after the class
/// and takes the full name: ENUM_NAMES(Shop::Kind, Coins, Gems).
#define ENUM_NAMES(Type, ...)                                                                          \
  [[maybe_unused]] inline std::span<const ::tansy::EnumMember> MembersOfEnum(Type) {                   \
    using EnumType = Type;                                                                             \
    static constexpr ::tansy::EnumMember members[] = {TANSY_FOR_EACH(TANSY_ENUM_MEMBER, __VA_ARGS__)}; \
    return members;                                                                                    \
  }
#define TANSY_ENUM_MEMBER(name) {#name, static_cast<int64_t>(EnumType::name)},

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) {
  MembersOfEnum(value);
};

/// Returns the member's name, or the number in decimal if no member has this value.
std::string EnumText(std::span<const EnumMember> members, int64_t value);
std::optional<int64_t> EnumValue(std::span<const EnumMember> members, std::string_view text, bool ignoreCase);

template <NamedEnum E>
std::span<const EnumMember> EnumMembers() {
  return MembersOfEnum(E{});
}

template <NamedEnum E>
std::string EnumText(E value) {
  return EnumText(EnumMembers<E>(), static_cast<int64_t>(value));
}

enum class LetterCase { Exact, Any };

/// Reads a member's name or any whole decimal number. Leaves `result` unchanged on failure.
template <NamedEnum E>
bool TryParseEnum(std::string_view text, E& result, LetterCase letterCase = LetterCase::Exact) {
  const std::optional<int64_t> value = EnumValue(EnumMembers<E>(), text, letterCase == LetterCase::Any);
  if (value) result = static_cast<E>(*value);
  return value.has_value();
}

}  // namespace tansy
