#pragma once

#include <memory>
#include <vector>

#include "base/Vectors.h"
#include "engine/core/Component.h"

namespace tansy {

class Camera;
class Graphic;
class Painter;
class Texture;

/// Lays the interface out and draws the scene: its part of every frame.
class Interface {
 public:
  /// Skeletal animations, animators and particles go on.
  static void Animate(float seconds);
  /// Layouts and scroll views settle.
  static void Arrange();
  /// Paints the frame for a window: in the screen's own pixels, unless the town is on the move.
  static void Draw();

  /// The graphics that a touch at this pixel could meet, topmost first: active,
  /// inside their masks, not switched off by a group.
  static std::vector<Ref<Graphic>> HitsAt(Vec2 pixel);
  /// All that is drawn now, in this order: the last one lies on top. Without what is clear.
  static std::vector<Ref<Graphic>> Shown();

  /// The painted frame.
  static Painter& Picture();
  /// Draws the scene as it stands now. Works without a window too.
  static std::shared_ptr<Texture> Capture();
  /// Only what this camera sees, on a picture of its own: as high as its view, and as
  /// much to the sides as the picture's shape has room for.
  static std::shared_ptr<Texture> Capture(Ref<Camera> camera, int width, int height);
};

}  // namespace tansy
