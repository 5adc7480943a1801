#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/Vectors.h"

namespace tansy {

class Texture;

/// A shape without colours: how much of each pixel it covers, from 0 to 255. The lowest row comes first.
struct Coverage {
  int width = 0;
  int height = 0;
  /// Position of the lower-left corner in pixels, from the shape's own origin.
  Vec2 corner{0, 0};
  std::vector<uint8_t> pixels;

  /// Returns the shape as a white texture, which painters tint. A transparent border of one pixel
  /// gives it soft edges when it is rotated.
  std::shared_ptr<Texture> ToTexture() const;
};

/// Moves the edges of a shape outwards by `radius` pixels. Partly covered pixels on the edge are moved with
/// it, so the edge stays as sharp as before.
Coverage Grow(const Coverage& source, float radius);
/// Blurs the edges of a shape. The blur reaches about `radius` pixels to both sides of an edge.
Coverage Blur(const Coverage& source, float radius);

}  // namespace tansy
