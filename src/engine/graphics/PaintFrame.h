#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/graphics/PixelArea.h"
#include "engine/graphics/PixelMath.h"
#include "engine/graphics/TextureLevels.h"

namespace tansy {

/// One step of painting a frame.
struct PaintCommand {
  enum Kind : uint8_t { Box, Shape, OpenMask, CloseMask };

  Kind kind = Box;
  /// The mask that is drawn into, or 0 for the picture itself.
  uint8_t target = 0;
  /// The mask through which it is drawn, or 0 for none.
  uint8_t mask = 0;
  /// It adds light; or, for CloseMask, it shows what lies outside.
  uint8_t isSpecial = 0;
  /// The pixels that may change.
  PixelArea area;
  /// Which of the frame's boxes or shapes; not part of what it looks like.
  uint32_t item = 0;
  /// Where it leaves nothing to see of what lies below. It may be larger than the area.
  PixelArea covers;
};

/// A rectangle with round corners around the point 0, 0.
struct RoundArea {
  float halfWidth = 0, halfHeight = 0;
  /// Of the upper and of the lower corners. Never 0: a sharp corner has -1, which lets it
  /// begin to turn outside.
  float radius = -1, lowerRadius = -1;

  RoundArea() = default;
  /// Half the width and the height, and how round the corners shall be.
  RoundArea(float width, float height, float upper, float lower);
};

/// A box in pixels. Its own axes begin in its middle, y up. Colours are multiplied by
/// alpha, their channels go to 255.
struct PaintBox {
  Vec2 middle{0, 0};
  /// From a pixel's offset to the place on the box's axes: across and up.
  Vec2 toX{1, 0}, toY{0, -1};
  /// How many pixels one step on each axis takes: not 1 where the box is scaled unevenly.
  Vec2 unit{1, 1};
  /// How far anything of it lies from the middle.
  Vec2 reach{0, 0};
  RoundArea outer;
  /// What the border leaves free.
  RoundArea inner;
  /// The light on the upper half: what it lies in, and its own shape.
  RoundArea glossRim, gloss;
  float glossMiddle = 0, glossStrength = 0;
  RoundArea shadow;
  Vec2 shadowMiddle{0, 0};
  /// The deviation of the bell curve that blurs the shadow, or 0 for none.
  float shadowSpread = 0;
  /// Without ellipses, corners of two kinds and a light from the middle, boxes are painted
  /// faster.
  uint32_t isPlain = true, isLight = false;
  Vec4 topColor{0}, bottomColor{0}, borderColor{0}, shadowColor{0};
};

/// One side of a convex shape: x * column + y * row + rest tells how many pixels inside a
/// point lies.
struct PaintSide {
  /// Where two shapes meet at a side, each pixel belongs to the one that its middle lies
  /// in, or to the keeper if it lies on the line.
  enum Edge : uint32_t { Soft, Keeps, Leaves };

  float x = 0, y = 0, rest = 0;
  Edge edge = Soft;

  /// How much of a pixel lies inside, from the depth of its middle.
  float Cover(float depth) const {
    if (edge == Soft) return std::clamp(depth + 0.5f, 0.0f, 1.0f);
    return depth > 0 || (depth == 0 && edge == Keeps) ? 1.0f : 0.0f;
  }
};

/// A convex shape, with or without a picture on it.
struct PaintShape {
  TexelArea texels;
  /// The place in these texels, counted at the level's size, at the frame's upper-left
  /// corner, and the way for one pixel to the right and down.
  Vec2 texel{0, 0}, toRight{0, 0}, toDown{0, 0};
  uint32_t tint = 0xFFFFFFFF;
  /// What the picture's colours keep, before they are tinted.
  pixels::ToneShares tone;
  /// How much of a pixel it can cover at most: less than 1 for hairlines.
  float mostCover = 1;
  uint64_t texture = 0;
  uint32_t textureVersion = 0;
  uint32_t sideCount = 0;
  /// Places in the frame's lists; not part of what it looks like.
  uint32_t firstSide = 0, level = 0;
};

/// How an area is divided into tiles.
struct TileGrid {
  PixelArea area;
  int width, height;
  /// How far each tile's picture reaches beyond its edges.
  int margin = 0;

  int Columns() const { return (area.Width() + width - 1) / width; }
  int Rows() const { return (area.Height() + height - 1) / height; }
  PixelArea At(int column, int row) const {
    const int x = area.left + column * width, y = area.top + row * height;
    return PixelArea{x, y, x + width, y + height}.Grown(margin);
  }
};

/// What shows in one tile of a frame.
struct TileContent {
  /// A command that draws here, and the sum of all that shows up to it.
  struct Step {
    uint64_t sum;
    uint32_t command;
  };

  /// Equal sums mean equal pixels.
  uint64_t sum;
  /// All before this command is hidden by it.
  uint32_t firstCommand;
  std::vector<Step> steps;
};

/// What a frame is made of, ready to be painted tile by tile.
struct PaintFrame {
  /// What is drawn outside shows nowhere.
  PixelArea area;
  /// Only this part is going to be painted.
  PixelArea seen;
  uint32_t background = 0;
  std::vector<PaintCommand> commands;
  std::vector<PaintBox> boxes;
  std::vector<PaintShape> shapes;
  std::vector<PaintSide> sides;
  /// Held until the frame is painted; the first is none.
  std::vector<std::shared_ptr<const TextureLevel>> levels;

  void Begin(const PixelArea& whole, const PixelArea& part, uint32_t color);
  /// Lets go of all that was drawn, with its textures.
  void Clear();
  /// Finds what shows in each tile, row by row from the upper left.
  void SumUp(const TileGrid& grid, std::vector<TileContent>& tiles) const;
  /// The sum of a tile in which nothing shows.
  uint64_t EmptySum() const;
};

}  // namespace tansy
