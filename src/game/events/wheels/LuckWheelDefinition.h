#pragma once

#include <cstdint>
#include <vector>

#include "base/RunState.h"

namespace tansy {

struct LuckWheelPoolWidget {
  int32_t pool = 0;
  int32_t weight = 0;
  friend bool operator==(const LuckWheelPoolWidget&, const LuckWheelPoolWidget&) = default;
};

/// A row of the table "LuckWheel": reward pools and prices of the lucky wheel.
/// Unused by this game.
struct LuckWheelDefinition {
  int32_t ID = 0;
  int32_t Round = 0;
  std::vector<LuckWheelPoolWidget> LuckWheelPools;
  int32_t Continue_Cost = 0;
  int32_t NextGame_Cost = 0;

  static void Init();

  static inline RunState<std::vector<LuckWheelDefinition>> LuckWheelList;
};

}  // namespace tansy
