#pragma once

#include "base/Delegate.h"
#include "base/Vectors.h"

namespace tansy {

/// The picture that the player sees: always upright, 9 wide and 16 high, or higher on longer
/// phones, with bars beside it where the window is wider. Positions are pixels of this picture,
/// y up.
class Screen {
 public:
  /// The interface is laid out on this many units, whatever the window's size; on longer phones
  /// it is higher.
  static constexpr float CanvasWidth = 1080;
  static constexpr float LeastCanvasHeight = 1920;
  static float CanvasHeight() { return static_cast<float>(Height()) / PixelsPerUnit(); }
  /// One world unit in units of the interface.
  static constexpr float UnitsPerWorld = 192;

  static int Width();
  static int Height();
  struct Size {
    int width, height;
    friend bool operator==(const Size&, const Size&) = default;
  };
  /// The largest upright view that fits into a window of this many pixels.
  static Size Fit(int width, int height);
  /// Takes that view.
  static void SetSize(int width, int height);
  /// The view has another size.
  static Multicast<>& Resized();
  /// Where nothing of the device covers the picture.
  static Area SafeArea();
  /// What a notch takes of its top and the device's own bar of its bottom, in pixels.
  static void SetCovered(int above, int below);
  static float PixelsPerUnit() { return static_cast<float>(Width()) / CanvasWidth; }

  /// The point of a pixel on the plane that all canvases lie on.
  static Vec3 ToCanvasPlane(Vec2 pixel);
};

}  // namespace tansy
