#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/RunState.h"

namespace tansy {

/// A wishing tree: what grows on it, and how often.
class WishingTreeDefinition {
 public:
  std::string itemId;
  std::string resourceName;
  /// Seconds.
  float matureTime = 0;
  /// How often it can be picked in a day, and how much there is each time.
  int32_t outputTime = 0;
  int32_t outputMin = 0, outputMax = 0;
  /// The area of the map that it stands in.
  std::string unlock;

  static void Init();

  static inline RunState<std::vector<WishingTreeDefinition>> wishTreeItemList;
};

}  // namespace tansy
