#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// What one place of the map can be decorated with.
struct DressupDefinition {
  /// The looks; everyone has the first.
  std::vector<int32_t> skinIndexList;
  /// The board item that grants the look at the same place.
  std::vector<std::string> iconList;
  std::vector<std::string> mapPointIdList;

  static void Init();

  static inline RunState<OrderedMap<std::string, DressupDefinition>> DressupDict;
};

}  // namespace tansy
