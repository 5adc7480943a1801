#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/Vectors.h"

namespace tansy {

class Texture;

/// A shape without colours: how far each pixel is covered, the lowest row first.
struct Coverage {
  int width = 0;
  int height = 0;
  /// Where the lower-left corner lies, in pixels from the shape's own origin.
  Vec2 corner{0, 0};
  std::vector<uint8_t> pixels;

  /// In white, to be tinted as it is painted. A clear edge of one pixel all around gives a
  /// turned picture soft sides.
  std::shared_ptr<Texture> ToTexture() const;
};

/// Moves the edge of all that is covered outwards. How much of a pixel is covered
/// tells where in it the edge runs, so edges stay as sharp as they were.
Coverage Grow(const Coverage& source, float radius);
/// Softens the edge over about this many pixels to both sides.
Coverage Blur(const Coverage& source, float radius);

}  // namespace tansy
