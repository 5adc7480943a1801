#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/Lanes.h"

namespace tansy {

class Texture;

/// A picture to be blurred: colours with room for sums, the upper row first.
struct SmallPicture {
  int width = 0, height = 0;
  std::vector<Floats> pixels;

  SmallPicture() = default;
  SmallPicture(int width, int height) { Resize(width, height); }
  void Resize(int newWidth, int newHeight);

  /// Places outside take the nearest pixel inside.
  Floats& At(int x, int y) {
    return pixels[static_cast<size_t>(std::clamp(y, 0, height - 1)) * static_cast<size_t>(width) +
                  static_cast<size_t>(std::clamp(x, 0, width - 1))];
  }
  /// The channels of a painter's pixel.
  static Floats Channels(uint32_t pixel) {
    return __builtin_convertvector((Ints{static_cast<int>(pixel & 255), static_cast<int>(pixel >> 8 & 255),
                                         static_cast<int>(pixel >> 16 & 255), static_cast<int>(pixel >> 24)}),
                                   Floats);
  }

  /// Becomes the means of a painted frame's squares that are `step` pixels wide.
  void Shrink(std::span<const uint32_t> frame, int frameWidth, int step);
  /// Colours run so many pixels into one another.
  void Blur(float spread);
  /// Opaque, whatever the pixels cover.
  std::shared_ptr<Texture> ToTexture() const;

 private:
  /// Mixes each pixel from its neighbours along one axis.
  void Blur(std::span<const float> shares, int stepX, int stepY);

  /// What is being blurred. Kept, as fresh memory costs more than the blur itself.
  std::vector<Floats> before_;
};

}  // namespace tansy
