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
  /// Number of the mask that the command draws into, from 1 on; 0 if it draws into the picture itself.
  uint8_t target = 0;
  /// Number of the mask that limits the command, from 1 on; 0 if there is none.
  uint8_t mask = 0;
  /// For CloseMask: whether later commands are visible outside the mask instead of inside. For all others:
  /// whether their colours are added to the pixels below, as light is.
  uint8_t isSpecial = 0;
  /// The pixels that the command may change.
  PixelArea area;
  /// Index of the command's box or shape in `PaintFrame::boxes` or `PaintFrame::shapes`. New fields that
  /// affect the pixels belong above this one: the checksum that tells whether a tile has changed leaves out
  /// this field and those below it.
  uint32_t item = 0;
  /// The pixels that the command would paint over completely if `area` did not limit it. So it hides
  /// everything below it in the pixels that belong to both `covers` and `area`.
  PixelArea covers;
};

/// A rectangle with round corners, centred on the point 0, 0.
struct RoundArea {
  float halfWidth = 0, halfHeight = 0;
  /// Radius of the upper and of the lower corners; -1 if they are sharp. Never 0: all pixels inside would
  /// count as pixels of the edge, which are half transparent.
  float radius = -1, lowerRadius = -1;

  RoundArea() = default;
  /// Takes half the width, half the height, and the radii of the upper and lower corners.
  RoundArea(float width, float height, float upper, float lower);
};

/// A box to paint: a rectangle with round corners, a gradient, and optionally a border, a highlight and a
/// shadow. Its own axes begin in its middle and point right and up; `unit` tells how long their units are.
/// Colours are multiplied by their alpha and have channels from 0 to 255.
struct PaintBox {
  Vec2 middle{0, 0};
  /// Converts pixels to the box's own axes: the dot product of `toX` and a pixel's offset from `middle` is
  /// the pixel's position on the x axis, and the dot product with `toY` is its position on the y axis.
  Vec2 toX{1, 0}, toY{0, -1};
  /// Length of one unit on the box's own x and y axes, in pixels. Both are 1, unless the box is stretched
  /// more along one axis than along the other.
  Vec2 unit{1, 1};
  /// How far the visible parts of the box, including its shadow, reach from the middle along the box's own x
  /// and y axes.
  Vec2 reach{0, 0};
  RoundArea outer;
  /// The part of the box inside its border.
  RoundArea inner;
  /// The highlight on the upper half is visible where these two areas overlap. `glossRim` is centred in the
  /// box, and the middle of `gloss` lies higher by `glossMiddle`.
  RoundArea glossRim, gloss;
  float glossMiddle = 0, glossStrength = 0;
  RoundArea shadow;
  Vec2 shadowMiddle{0, 0};
  /// Standard deviation of the shadow's blur; 0 if the box has no shadow.
  float shadowSpread = 0;
  /// `isPlain`: all corners are equal, the scale is even, and the gradient leads from the upper edge down.
  /// Such boxes are painted faster. `isLight`: the gradient leads from the middle to the edges.
  uint32_t isPlain = true, isLight = false;
  Vec4 topColor{0}, bottomColor{0}, borderColor{0}, shadowColor{0};
};

/// One side of a convex shape. `x * column + y * row + rest` is the distance of a point from the
/// side in pixels, positive inside the shape.
struct PaintSide {
  /// What happens to the pixels that a side runs through. Soft: the shape covers them in part. Keeps and
  /// Leaves are for a line where two shapes meet: the side of one shape has Keeps, that of the other Leaves.
  /// Each pixel on the line belongs completely to the shape that contains the middle of the pixel. If the
  /// middle lies exactly on the line, the pixel belongs to the shape with Keeps.
  enum Edge : uint32_t { Soft, Keeps, Leaves };

  float x = 0, y = 0, rest = 0;
  Edge edge = Soft;

  /// Returns which fraction of a pixel lies inside the shape. `depth` is the distance of its middle from the
  /// side in pixels, positive inside the shape.
  float CoverageAt(float depth) const {
    if (edge == Soft) return std::clamp(depth + 0.5f, 0.0f, 1.0f);
    return depth > 0 || (depth == 0 && edge == Keeps) ? 1.0f : 0.0f;
  }
};

/// A convex shape, with or without a picture on it.
struct PaintShape {
  TexelArea texels;
  /// Tells which texel each pixel shows. `texel` is the position in the texture level, in texels, for the
  /// point (0, 0) of the frame. `toRight` and `toDown` are added to it for each pixel to the right and down.
  Vec2 texel{0, 0}, toRight{0, 0}, toDown{0, 0};
  uint32_t tint = 0xFFFFFFFF;
  /// A change of saturation and brightness, applied to the picture's colours before they are tinted.
  pixels::ToneShares tone;
  /// The largest fraction of a pixel that the shape can cover. Below 1 for shapes that are thinner than a
  /// pixel.
  float mostCover = 1;
  uint64_t texture = 0;
  uint32_t textureVersion = 0;
  uint32_t sideCount = 0;
  /// Indexes of the shape's first side in `PaintFrame::sides` and of its level in `PaintFrame::levels`. They
  /// stand last in the struct, because the checksum of a tile leaves them out.
  uint32_t firstSide = 0, level = 0;
};

/// The division of an area into tiles.
struct TileGrid {
  PixelArea area;
  int width, height;
  /// Number of additional pixels that are painted around each tile. A TiledPicture needs them, so that no
  /// seams are visible between its tiles; a frame needs none.
  int margin = 0;

  int Columns() const { return (area.Width() + width - 1) / width; }
  int Rows() const { return (area.Height() + height - 1) / height; }
  PixelArea At(int column, int row) const {
    const int x = area.left + column * width, y = area.top + row * height;
    return PixelArea{x, y, x + width, y + height}.Grown(margin);
  }
};

/// The commands that are visible in one tile of a frame.
struct TileContent {
  /// A command that draws in the tile, and the checksum of all visible commands up to this one.
  struct Step {
    uint64_t sum;
    uint32_t command;
  };

  /// A checksum of all visible commands of the tile. Equal sums mean equal pixels.
  uint64_t sum;
  /// The visible commands, in drawing order. If a command covers the whole tile, it is the first one, because
  /// it hides all earlier ones.
  std::vector<Step> steps;
};

/// The checksums of a frame's commands, with which the frame is compared with the next one.
struct FrameSums {
  struct Command {
    uint64_t sum;
    /// The pixels that the command may change.
    PixelArea area;
  };

  std::vector<Command> commands;
  /// The tiles of the frame, row by row from the upper left.
  std::vector<TileContent> tiles;
};

/// All commands of a frame and their data, ready to be painted tile by tile.
struct PaintFrame {
  /// The area of the whole frame, in pixels. Nothing is drawn outside.
  PixelArea area;
  /// The part of `area` that is going to be painted.
  PixelArea seen;
  /// Whether pictures were left out because their files are still being unpacked.
  bool isWaiting = false;
  uint32_t background = 0;
  std::vector<PaintCommand> commands;
  std::vector<PaintBox> boxes;
  std::vector<PaintShape> shapes;
  std::vector<PaintSide> sides;
  /// The texture levels that the shapes use. Holding them here keeps them in memory until the frame is
  /// painted. The first is nullptr, for shapes without a picture.
  std::vector<std::shared_ptr<const TextureLevel>> levels;

  void Begin(const PixelArea& whole, const PixelArea& part, uint32_t color);
  /// Removes all commands and releases their textures.
  void Clear();
  /// Finds the visible commands of each tile of the grid, and writes them and their checksums to `sums`.
  void SumUp(const TileGrid& grid, FrameSums& sums) const;
  /// Returns the checksum of a tile without visible commands.
  uint64_t EmptySum() const;
};

}  // namespace tansy
