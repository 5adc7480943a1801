#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// The decorations for one place of the map, from the table "DressupConfig".
struct DressupDefinition {
  /// Indexes of the looks. Every player has the first one.
  std::vector<int32_t> skinIndexList;
  /// The board items that grant the looks, in the same order as `skinIndexList`.
  std::vector<std::string> iconList;
  /// Ids of the `MapPoint`s where characters can't go while a look other than 0 is chosen.
  std::vector<std::string> mapPointIdList;

  static void Init();

  static inline RunState<OrderedMap<std::string, DressupDefinition>> DressupDict;
};

}  // namespace tansy
