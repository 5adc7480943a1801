#pragma once

#include <string_view>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

class Drawable;

/// Leaves some drawables out of the picture for as long as it lives.
class LeftOut {
 public:
  explicit LeftOut(std::vector<Ref<Drawable>> drawables);
  ~LeftOut();
  LeftOut(const LeftOut&) = delete;

 private:
  std::vector<Ref<Drawable>> drawables_;
  std::vector<Color> colors_;
};

/// Looks at the running game as a player does. For play scripts and tests.
class Eye {
 public:
  /// All objects of that name, or at the end of a path that begins at any object:
  /// "Order 2/btn_Serve". What lies between two names of the path may be left out.
  static std::vector<Ref<SceneObject>> FindAll(std::string_view path, Search search = Search::ActiveOnly);
  /// In pixels of the screen.
  static Vec2 MiddleOf(const SceneObject& object);
  /// Whether something of the object, or of what is below it, can be made out in the
  /// picture. What is clear, covered, masked or beside the screen can not.
  static bool Sees(const SceneObject& object);
};

}  // namespace tansy
