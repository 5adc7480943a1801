#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/Lanes.h"

namespace tansy {

class Texture;

/// A picture to be blurred, with the upper row first. Its channels are floats, so that they can hold sums.
struct SmallPicture {
  int width = 0, height = 0;
  std::vector<Floats> pixels;

  SmallPicture() = default;
  SmallPicture(int width, int height) { Resize(width, height); }
  void Resize(int newWidth, int newHeight);

  /// Returns the pixel at this position. For a position outside the picture, returns the nearest pixel
  /// inside.
  Floats& At(int x, int y) {
    return pixels[static_cast<size_t>(std::clamp(y, 0, height - 1)) * static_cast<size_t>(width) +
                  static_cast<size_t>(std::clamp(x, 0, width - 1))];
  }
  /// Splits a painter's pixel into blue, green, red and alpha.
  static Floats Channels(uint32_t pixel) {
    return __builtin_convertvector((Ints{static_cast<int>(pixel & 255), static_cast<int>(pixel >> 8 & 255),
                                         static_cast<int>(pixel >> 16 & 255), static_cast<int>(pixel >> 24)}),
                                   Floats);
  }

  /// Replaces the picture by a smaller copy of a painted frame. Each pixel becomes the mean of a square of
  /// the frame with sides of `step` pixels.
  void CopyShrunk(std::span<const uint32_t> frame, int frameWidth, int step);
  /// Blurs the picture. `spread` is the standard deviation in pixels.
  void Blur(float spread);
  /// Returns the picture as an opaque texture. The alpha of the pixels is ignored.
  std::shared_ptr<Texture> ToTexture() const;

 private:
  /// Blurs the picture along one axis: `stepX`, `stepY` is 1, 0 or 0, 1. `shares` are the fractions that the
  /// neighbours of a pixel add to it, with the pixel itself in the middle.
  void Blur(std::span<const float> shares, int stepX, int stepY);

  /// The pixels as they were before the current blur. Kept as a member, because allocating the memory each
  /// time takes longer than the blur.
  std::vector<Floats> before_;
};

}  // namespace tansy
