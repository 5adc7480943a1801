/*
 * Changes the positions of nodes, and finds or destroys nodes in the tree. The position methods
 * read through `Get` and write through `Set`, so one flag selects local or world coordinates for
 * both. They use their nodes without a null check, whereas the child searches and
 * `RemovePartChildren` accept a null parent.
 */
#include "toolkit/utils/TransformUtil.h"

#include <algorithm>

#include "engine/core/Scene.h"

namespace tansy {

void TransformUtil::AddChild(Ref<Node> parent, Ref<Node> child, bool worldPositionStays) {
  child->SetParent(parent, worldPositionStays ? Keep::World : Keep::Local);
}

void TransformUtil::SwapPosition(Ref<Node> t1, Ref<Node> t2, bool local) {
  const Vec3 first = Get(*t1, local);
  Set(*t1, Get(*t2, local), local);
  Set(*t2, first, local);
}

void TransformUtil::SwapPositionXY(Ref<Node> t1, Ref<Node> t2, bool local) {
  // Both positions are read before either is written. If one node is the parent of the other,
  // moving it also changes the world position of its child.
  const Vec3 first = Get(*t1, local), second = Get(*t2, local);
  Set(*t1, {second.x, second.y, first.z}, local);
  Set(*t2, {first.x, first.y, second.z}, local);
}

void TransformUtil::SetOne(Ref<Node> t, int axis, float value, bool local) {
  Vec3 position = Get(*t, local);
  position[axis] = value;
  Set(*t, position, local);
}

void TransformUtil::SetPositionXY(Ref<Node> t, float newX, float newY, bool local) {
  Set(*t, {newX, newY, Get(*t, local).z}, local);
}

Ref<SceneObject> TransformUtil::FindSubChild(Ref<Node> parent, std::string_view childName) {
  if (!parent) return {};
  for (const Node* child : parent->ChildList())
    if (child->Object().Name() == childName) return child->Object();
  // Starts only after no direct child has matched, so a direct child wins over a deeper node of an
  // earlier sibling.
  for (Node* child : parent->ChildList())
    if (const Ref<SceneObject> found = FindSubChild(Ref<Node>(child), childName)) return found;
  return {};
}

Ref<SceneObject> TransformUtil::FindSubChild(Ref<SceneObject> parent, std::string_view childName) {
  return parent ? FindSubChild(Ref<Node>(parent->GetNode()), childName) : Ref<SceneObject>();
}

void TransformUtil::RemovePartChildren(Ref<Node> parent, const std::vector<Ref<Node>>& exceptChildren) {
  if (!parent) return;
  // The loop works on its own list, because destroying a child changes the children of the parent.
  const std::vector<Ref<Node>> children = parent->Children();
  for (auto child = children.rbegin(); child != children.rend(); ++child) {
    if (std::find(exceptChildren.begin(), exceptChildren.end(), *child) != exceptChildren.end()) continue;
    // The child must not be removed from its parent first: if the parent is inactive, that would activate the
    // child. `Destroy` removes it without activating it.
    (*child)->Object().Destroy();
  }
}

Ref<Node> TransformUtil::Find(std::string_view name) {
  if (const Ref<SceneObject> active = Scene::Find(name)) return active->GetNode();
  // Without a slash, `find` gives `npos`, and `end` becomes the full length. For "Root/a" it is 4,
  // so "Root" is compared with the roots and "a" is searched below the match.
  const size_t end = std::min(name.find('/'), name.size());
  for (const Ref<SceneObject>& root : Scene::Roots()) {
    if (root->Name() != name.substr(0, end)) continue;
    return end == name.size() ? Ref<Node>(root->GetNode()) : root->GetNode().FindChild(name.substr(end + 1));
  }
  return {};
}

}  // namespace tansy
