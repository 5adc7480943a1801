#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/Node.h"

namespace tansy {

/// Children by name, and containers that are emptied before they are filled anew.
class TransformExtension {
 public:
  /// With `recursion` the search looks through each child before it goes on to the next one,
  /// so that a grandchild may come before a child. None for a parent that is none.
  static Ref<Node> GetChildByName(Ref<Node> parent, std::string_view name, bool recursion);
  /// All of them, in the same order.
  static std::vector<Ref<Node>> GetChildrenByName(Ref<Node> parent, std::string_view name, bool recursion);

  /// The last one first; without a filter, all of them.
  static void DestoryAllChildren(Ref<Node> parent, float delay = 0,
                                 const std::function<bool(Ref<Node>)>& filter = nullptr);
};

}  // namespace tansy
