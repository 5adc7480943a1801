#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/graphics/PaintFrame.h"

namespace tansy {

/// Finds shapes that meet at a side: the tiles and slices of a picture, the triangles of a
/// mesh. Two soft edges on one line would let through what lies below, so such shapes share
/// out the pixels there instead.
class Seams {
 public:
  void Begin();
  /// `side` is the last one of the frame; it leads from one corner of its shape to the
  /// next.
  void Add(PaintFrame& frame, Vec2 from, Vec2 to);

 private:
  struct Side {
    Vec2 from, to;
    /// Places in the frame.
    size_t shape, side;
    bool isJoined;
    int32_t next;
  };
  std::vector<Side> sides_;
  /// The newest side in each bucket, by where its middle lies.
  std::array<int32_t, 1024> newest_;
};

}  // namespace tansy
