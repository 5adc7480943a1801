#pragma once

#include <string_view>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

class Drawable;

/// Makes some drawables invisible for as long as this object exists.
class LeftOut {
 public:
  explicit LeftOut(std::vector<Ref<Drawable>> drawables);
  ~LeftOut();
  LeftOut(const LeftOut&) = delete;

 private:
  std::vector<Ref<Drawable>> drawables_;
  std::vector<Color> colors_;
};

/// Finds objects, and tells whether the player can see them. For play scripts and tests.
class Eye {
 public:
  /// Returns all objects with this name or path. A path may begin at any object: "Panel/Title" finds each
  /// "Title" whose parent is a "Panel". If there is none, it finds each "Title" anywhere below a "Panel".
  static std::vector<Ref<SceneObject>> FindAll(std::string_view path, Search search = Search::ActiveOnly);
  /// Returns the middle of the object in pixels of the screen.
  static Vec2 MiddleOf(const SceneObject& object);
  /// Whether the player can see any part of the object or of the objects below it. Parts that are
  /// transparent, covered, masked or outside the screen don't count.
  static bool Sees(const SceneObject& object);
};

}  // namespace tansy
