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

/// Lays out the interface and draws the scene, in every frame.
class Interface {
 public:
  /// Advances skeletal animations, animators and particles.
  static void Animate(float seconds);
  /// Updates layouts and scroll views until they settle.
  static void UpdateLayouts();
  /// Paints the frame for a window, in the screen's resolution or, while the town is zoomed, in a lower one.
  static void Draw();

  /// Returns the graphics that a touch at this pixel could hit, topmost first. Leaves
  /// out those that are inactive, outside their masks or switched off by a canvas group.
  static std::vector<Ref<Graphic>> HitsAt(Vec2 pixel);
  /// Returns the graphics of the interface that are not transparent, in drawing order, the topmost last.
  static std::vector<Ref<Graphic>> VisibleGraphics();

  /// Returns the painter that holds the last frame.
  static Painter& FramePainter();
  /// Draws the current scene and returns the picture. Works without a window, too.
  static std::shared_ptr<Texture> Capture();
  /// Draws only what this camera shows. The picture has the full height of the
  /// camera's view; how much it shows at the sides follows from its aspect ratio.
  static std::shared_ptr<Texture> Capture(Ref<Camera> camera, int width, int height);
};

}  // namespace tansy
