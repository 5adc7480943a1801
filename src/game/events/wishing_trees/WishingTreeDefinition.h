#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/RunState.h"

namespace tansy {

/// A wishing tree: its resource, and how often it can be picked.
class WishingTreeDefinition {
 public:
  std::string itemId;
  std::string resourceName;
  /// Seconds that the tree takes to ripen, both before the first harvest and after each one.
  float matureTime = 0;
  /// The number of times that the tree can be picked in a day.
  int32_t outputTime = 0;
  /// Minimum and maximum amount of the resource that the player gets each time.
  int32_t outputMin = 0, outputMax = 0;
  /// The id of the area of the town that has to be open before the player can see the tree.
  std::string unlock;

  static void Init();

  static inline RunState<std::vector<WishingTreeDefinition>> wishTreeItemList;
};

}  // namespace tansy
