/*
 * Converts enumeration values to text and back by searching the member table; both directions fall
 * back to decimal numbers for values without a name.
 */
#include "base/EnumNames.h"

#include "base/Numbers.h"
#include "base/Utf.h"

namespace tansy {

std::string EnumText(std::span<const EnumMember> members, int64_t value) {
  // If several members share a value, the first one listed gives the name.
  for (const EnumMember& member : members)
    if (member.value == value) return std::string(member.name);
  return std::to_string(value);
}

std::optional<int64_t> EnumValue(std::span<const EnumMember> members, std::string_view text,
                                 bool ignoreCase) {
  text = Trim(text);
  for (const EnumMember& member : members)
    if (ignoreCase ? EqualsIgnoringCase(member.name, text) : member.name == text) return member.value;
  int64_t number = 0;
  if (TryParseInt64(text, number)) return number;
  return std::nullopt;
}

}  // namespace tansy
