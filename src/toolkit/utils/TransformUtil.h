#pragma once

#include <string_view>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

/// Moves and finds nodes. If `local` is true, positions are relative to the parent, otherwise to the world.
/// Unused by this game.
class TransformUtil {
 public:
  static void AddChild(Ref<Node> parent, Ref<Node> child, bool worldPositionStays);
  static void SwapPosition(Ref<Node> t1, Ref<Node> t2, bool local);
  /// Swaps the x and y coordinates of two nodes. Each node keeps its own z.
  static void SwapPositionXY(Ref<Node> t1, Ref<Node> t2, bool local);

  static void SetPositionX(Ref<Node> t, float value, bool local) { SetOne(t, 0, value, local); }
  static void SetPositionY(Ref<Node> t, float value, bool local) { SetOne(t, 1, value, local); }
  static void SetPositionZ(Ref<Node> t, float value, bool local) { SetOne(t, 2, value, local); }
  static void SetPositionXY(Ref<Node> t, float newX, float newY, bool local);
  static void AddPositionX(Ref<Node> t, float delta, bool local) { Move(t, {delta, 0, 0}, local); }
  static void AddPositionY(Ref<Node> t, float delta, bool local) { Move(t, {0, delta, 0}, local); }
  static void AddPositionZ(Ref<Node> t, float delta, bool local) { Move(t, {0, 0, delta}, local); }
  static void AddPositionXY(Ref<Node> t, float deltaX, float deltaY, bool local) {
    Move(t, {deltaX, deltaY, 0}, local);
  }

  /// Returns the first descendant with this name. Searches all direct children first, and then the
  /// descendants of each child.
  static Ref<SceneObject> FindSubChild(Ref<Node> parent, std::string_view childName);
  static Ref<SceneObject> FindSubChild(Ref<SceneObject> parent, std::string_view childName);
  static void RemoveAllChildren(Ref<Node> parent) { RemovePartChildren(parent, {}); }
  static void RemovePartChildren(Ref<Node> parent, const std::vector<Ref<Node>>& exceptChildren);
  /// Finds an active object by its name or path. If there is none, also finds an inactive one, but only by
  /// its path from the root, such as "Root/a".
  static Ref<Node> Find(std::string_view name);

 private:
  static Vec3 Get(const Node& t, bool local) { return local ? t.LocalPosition() : t.Position(); }
  static void Set(Node& t, Vec3 position, bool local) {
    if (local)
      t.SetLocalPosition(position);
    else
      t.SetPosition(position);
  }
  static void SetOne(Ref<Node> t, int axis, float value, bool local);
  static void Move(Ref<Node> t, Vec3 by, bool local) { Set(*t, Get(*t, local) + by, local); }
};

}  // namespace tansy
