/*
 * Converts whichever alternative a subtype holds to text: strings unchanged, enums by name,
 * numbers in decimal.
 */
#include "game/shell/assets/SystemItem.h"

namespace tansy {

std::string SubtypeText(const SystemItemSubtype& subType) {
  return std::visit(
      [](const auto& value) -> std::string {
        using Value = std::decay_t<decltype(value)>;
        // The branches must be `if constexpr`, since `std::to_string` doesn't compile for a
        // string.
        if constexpr (std::is_same_v<Value, std::string>)
          return value;
        else if constexpr (std::is_enum_v<Value>)
          return EnumText(value);
        else
          return std::to_string(value);
      },
      subType);
}

}  // namespace tansy
