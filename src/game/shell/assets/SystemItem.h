#pragma once

#include <cstdint>
#include <string>
#include <variant>

#include "base/EnumNames.h"

namespace tansy {

/// What an earlier game gave as rewards. Only the names of its icons are left.
enum class SysteItemType : int32_t {
  None,
  StartProp,
  Prop,
  Energy,
  UnlimitEnergy,
  Diamond,
  Star,
  Skin,
  AutoStartProp,
  BeachActivityEnergy
};
ENUM_NAMES(SysteItemType, StartProp, Prop, Energy, UnlimitEnergy, Diamond, Star, Skin, AutoStartProp,
           BeachActivityEnergy)

enum class PropsType : int32_t { None, Spoon, Cross, ColorBomb, Add5Moves, Count };
ENUM_NAMES(PropsType, None, Spoon, Cross, ColorBomb, Add5Moves, Count)

enum class StartPropType : int32_t { None, Stripe, Square, ColorBomb, Count };
ENUM_NAMES(StartPropType, None, Stripe, Square, ColorBomb, Count)

/// Which one of its type: a skin's key, a kind of prop, or 0 where there is but one.
using SystemItemSubtype = std::variant<int32_t, std::string, PropsType, StartPropType>;

/// "Spoon", "house_2", "0".
std::string SubtypeText(const SystemItemSubtype& subType);

}  // namespace tansy
