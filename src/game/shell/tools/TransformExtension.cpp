/*
 * Searches a node's children by name and destroys children. Both searches share the depth-first
 * walk in `VisitNamed` and differ in what their callback returns: false ends the walk at the first
 * match, true lets it go on and collect every match.
 */
#include "game/shell/tools/TransformExtension.h"

#include <ranges>

#include "engine/core/SceneObject.h"

namespace tansy {

namespace {

/// Calls `call` for each child with this name. Stops as soon as `call` returns false.
template <class Call>
bool VisitNamed(const Node& parent, std::string_view name, bool recursion, const Call& call) {
  for (Node* const child : parent.ChildList()) {
    if (child->Name() == name && !call(*child)) return false;
    // A false from a deeper level is passed up through each level above it, so one match ends the
    // whole walk.
    if (recursion && !VisitNamed(*child, name, recursion, call)) return false;
  }
  return true;
}

}  // namespace

Ref<Node> TransformExtension::GetChildByName(Ref<Node> parent, std::string_view name, bool recursion) {
  // Stays null if `parent` is null or nothing matches.
  Ref<Node> found;
  if (parent)
    VisitNamed(*parent, name, recursion, [&](Node& child) {
      found = child;
      return false;
    });
  return found;
}

std::vector<Ref<Node>> TransformExtension::GetChildrenByName(Ref<Node> parent, std::string_view name,
                                                             bool recursion) {
  std::vector<Ref<Node>> found;
  if (parent)
    VisitNamed(*parent, name, recursion, [&](Node& child) {
      found.emplace_back(child);
      return true;
    });
  return found;
}

void TransformExtension::DestoryAllChildren(Ref<Node> parent, float delay,
                                            const std::function<bool(Ref<Node>)>& filter) {
  // `child` is tested before the filter is called, so the filter never receives a null child.
  for (const Ref<Node>& child : parent->Children() | std::views::reverse)
    if (child && (!filter || filter(child))) child->Object().Destroy(delay);
}

}  // namespace tansy
