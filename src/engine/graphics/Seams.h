#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/graphics/PaintFrame.h"

namespace tansy {

/// Finds the sides that two shapes share, such as neighbouring tiles of a picture or triangles of a mesh. If
/// both shapes had soft edges there, the colours below would show through. So each pixel on a shared side is
/// given completely to one of the two shapes.
class Seams {
 public:
  void Begin();
  /// Checks the last side in `frame.sides`, which leads from the corner `from` to the corner `to`. If another
  /// shape already has a side between the same corners, joins the two sides, so that no seam shows between
  /// the shapes.
  void Add(PaintFrame& frame, Vec2 from, Vec2 to);

 private:
  struct Side {
    Vec2 from, to;
    /// Indexes of the shape and of its side in the frame's lists.
    size_t shape, side;
    bool isJoined;
    int32_t next;
  };
  std::vector<Side> sides_;
  /// A hash table of the sides: for each bucket the index of its newest side, or -1 if it is empty. The
  /// bucket is chosen by the middle of a side.
  std::array<int32_t, 1024> newest_;
};

}  // namespace tansy
