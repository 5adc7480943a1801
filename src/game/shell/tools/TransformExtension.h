#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/Node.h"

namespace tansy {

/// Finds the children of an object by their names, and destroys children.
class TransformExtension {
 public:
  /// Returns the first child with this name; null if there is none. If `recursion` is set, all descendants of
  /// a child are searched before the next child, so a grandchild may be found before a child.
  static Ref<Node> GetChildByName(Ref<Node> parent, std::string_view name, bool recursion);
  /// Returns all children with this name, in the order in which `GetChildByName` searches.
  static std::vector<Ref<Node>> GetChildrenByName(Ref<Node> parent, std::string_view name, bool recursion);

  /// Destroys the children that `filter` accepts, from the last to the first;
  /// without a filter, all of them. Unused by this game.
  static void DestoryAllChildren(Ref<Node> parent, float delay = 0,
                                 const std::function<bool(Ref<Node>)>& filter = nullptr);
};

}  // namespace tansy
