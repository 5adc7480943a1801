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

  /// Positions outside return the nearest pixel inside.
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

  /// Takes over a painted frame in a smaller size. Each pixel becomes the mean of a square with
  /// sides of `step` pixels.
  void Shrink(std::span<const uint32_t> frame, int frameWidth, int step);
  /// Blurs the picture. `spread` is the standard deviation in pixels.
  void Blur(float spread);
  /// Returns an opaque texture and ignores the alpha of the pixels.
  std::shared_ptr<Texture> ToTexture() const;

 private:
  /// Mixes each pixel from its neighbours along one axis.
  void Blur(std::span<const float> shares, int stepX, int stepY);

  /// The source of the blur. Its memory is kept, because allocating it takes longer than the blur.
  std::vector<Floats> before_;
};

}  // namespace tansy
