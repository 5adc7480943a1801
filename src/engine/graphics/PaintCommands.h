#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/MipMaps.h"
#include "engine/graphics/Painter.h"

namespace tansy {

/// What a frame is made of, ready to be painted band by band. Plain values
/// without padding, so that two frames are compared as bytes.
struct PaintCommand {
  enum Kind : uint32_t { Box, Shape, BeginMask, EndMask, PopMask };

  Kind kind = Box;
  uint32_t blend = 0;
  /// The pixels that may change: columns and rows, the upper row first, the ends excluded.
  int32_t left = 0, top = 0, right = 0, bottom = 0;
  /// In the frame's boxes or corners.
  uint32_t first = 0, count = 0;
  uint32_t tint = 0xFFFFFFFF;
  /// For BeginMask: whether later drawing stays outside.
  uint32_t isOutside = 0;
  uint64_t texture = 0;
  uint32_t textureVersion = 0;
  uint32_t mipLevel = 0;
};

/// A box in its own units, with the way from pixels into them.
struct PaintBox {
  Affine fromPixels;
  /// How many pixels one unit is long, for edges of one pixel's width.
  float scale = 1;
  Area area;
  BoxStyle style;
  Color tint;
};

/// A corner in pixels, y down, with its texel at the chosen level.
struct PaintCorner {
  Vec2 position;
  Vec2 texel;
};

struct PaintFrame {
  int width = 0, height = 0;
  uint32_t background = 0;
  std::vector<PaintCommand> commands;
  std::vector<PaintBox> boxes;
  std::vector<PaintCorner> corners;
  /// One for each command; null where it shows no texture.
  std::vector<const MipMap*> textures;

  bool Equals(const PaintFrame& other) const;
  void Clear();
};

/// Paints the rows from `top` up to `bottom` of the frame.
void PaintBand(const PaintFrame& frame, int top, int bottom, uint32_t* pixels, std::vector<std::vector<uint8_t>>& masks);

}  // namespace tansy
