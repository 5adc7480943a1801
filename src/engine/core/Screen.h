#pragma once

#include "base/Delegate.h"
#include "base/Vectors.h"

namespace tansy {

/// The view that the player sees. It is always upright: 9 wide and 16 high, or taller on longer
/// phones. In a wider window it has bars at its sides. Positions are pixels of this view, y up.
class Screen {
 public:
  /// Width of the interface in its own units, whatever the window's size.
  static constexpr float CanvasWidth = 1080;
  /// Least height of the interface, in its own units: the height on a screen of 9:16. On longer screens the
  /// interface is higher.
  static constexpr float LeastCanvasHeight = 1920;
  /// Returns the present height of the interface in its own units.
  static float CanvasHeight() { return static_cast<float>(Height()) / PixelsPerUnit(); }
  /// Interface units per world unit.
  static constexpr float UnitsPerWorld = 192;

  static int Width();
  static int Height();
  struct Size {
    int width, height;
    friend bool operator==(const Size&, const Size&) = default;
  };
  /// Returns the largest upright view that fits into a window of this many pixels.
  static Size Fit(int width, int height);
  /// Adapts the size of the view to a window of this many pixels, as calculated by `Fit`.
  static void SetSize(int width, int height);
  /// Raised when the size of the view has changed.
  static Multicast<>& Resized();
  /// Returns the part of the view that neither a notch nor a system bar covers.
  static Area SafeArea();
  /// Sets how many pixels of the view are covered: by a notch at the top, and by a system bar at the bottom.
  static void SetCovered(int above, int below);
  static float PixelsPerUnit() { return static_cast<float>(Width()) / CanvasWidth; }

  /// Returns the point on the plane of the interface that is shown at this pixel, as a world position.
  static Vec3 ToCanvasPlane(Vec2 pixel);
};

}  // namespace tansy
