#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/graphics/PaintFrame.h"

namespace tansy {

/// Finds shapes that share a side: the tiles and slices of a picture, the triangles of a mesh.
/// Between two soft edges on one line, the colours below would show through. So each pixel on such
/// a side is given to one of the two shapes.
class Seams {
 public:
  void Begin();
  /// Adds the last side of the frame, which leads between two corners of its shape. Joins it with
  /// the side of another shape if both are the same line.
  void Add(PaintFrame& frame, Vec2 from, Vec2 to);

 private:
  struct Side {
    Vec2 from, to;
    /// Indexes in the frame's lists.
    size_t shape, side;
    bool isJoined;
    int32_t next;
  };
  std::vector<Side> sides_;
  /// Index of the newest side in each bucket; -1 if there is none. The middle of a side
  /// determines its bucket.
  std::array<int32_t, 1024> newest_;
};

}  // namespace tansy
