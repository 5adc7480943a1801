#pragma once

#include <cstdint>
#include <string>
#include <variant>

#include "base/EnumNames.h"

namespace tansy {

/// Where the player got a skin or a reward, for analytics.
enum class TrackGotSource : int32_t { None, Edit = 19, Cutscene = 20 };

/// Kinds of rewards in an earlier game. Unused by this game.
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

/// Identifies an item within its type: the key of a skin, a kind of prop, or 0 if the type has only one item.
using SystemItemSubtype = std::variant<int32_t, std::string, PropsType, StartPropType>;

/// Returns the subtype as text, such as "Spoon", "house_2" or "0".
std::string SubtypeText(const SystemItemSubtype& subType);

}  // namespace tansy
