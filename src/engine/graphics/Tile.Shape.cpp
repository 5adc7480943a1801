/*
 * Fills a shape bounded by straight sides, row by row. Each side narrows the row to the pixels it
 * touches and to those it covers fully. The touched pixels are then read in pieces, and those
 * outside the full span are scaled by their coverage before drawing.
 */
#include "engine/graphics/Tile.h"

#include "engine/graphics/TexelReader.h"

namespace tansy {

void Tile::DrawShape(const PaintCommand& command, const PaintShape& shape) {
  const PaintSide* const sides = frame_.sides.data() + shape.firstSide;
  const PaintSide* const end = sides + shape.sideCount;
  const TextureLevel* const level = frame_.levels[shape.level].get();
  TexelReader reader(shape, level);
  const Ink ink = level && level->isShining ? Ink::Shining : Ink::Any;
  std::array<uint32_t, pixels::LongestPiece> softened;

  for (int y = command.area.top; y < command.area.bottom; ++y) {
    // The pixels of the row that the shape covers at least in part, and those that it covers completely.
    PixelSpan touched{command.area.left, command.area.right}, inside = touched;
    const float middle = static_cast<float>(y) + 0.5f;
    for (const PaintSide* side = sides; side != end; ++side) {
      // The side's value at the middle of column 0; each further column adds `side->x`. With x =
      // 1, y = 0 and rest = -10, column 9 gets -0.5 and column 10 gets 0.5, so `inside` begins at
      // 10.
      const float first = side->x * 0.5f + (side->y * middle + side->rest);
      touched = touched.Above(-0.5f, first, side->x);
      inside = inside.Above(0.499f, first, side->x);
    }
    touched = OpenPart(command, y, touched);
    // A translucent shape has no full pixels; the empty span sends every pixel through `share`.
    if (shape.mostCover < 1) inside.to = inside.from;

    const auto share = [&](int x) {
      float cover = shape.mostCover;
      for (const PaintSide* side = sides; side != end; ++side)
        cover = std::min(cover, side->CoverageAt(side->x * (static_cast<float>(x) + 0.5f) +
                                                 (side->y * middle + side->rest)));
      return static_cast<uint32_t>(cover * 256 + 0.5f);
    };
    for (int x = touched.from; x < touched.to; x += pixels::LongestPiece) {
      const int count = std::min(touched.to - x, pixels::LongestPiece);
      const uint32_t* read = reader.Read(x, y, count);
      // Using `full` as the lower limit keeps the two loops from overlapping when `inside` is
      // empty.
      const int full = std::clamp(inside.from - x, 0, count), rest = std::clamp(inside.to - x, full, count);
      if (full > 0 || rest < count) {
        std::copy_n(read, count, softened.begin());
        for (int i = 0; i < full; ++i)
          softened[static_cast<size_t>(i)] = pixels::Scale(read[i], share(x + i));
        for (int i = rest; i < count; ++i)
          softened[static_cast<size_t>(i)] = pixels::Scale(read[i], share(x + i));
        DrawPixels(command, x, y, softened.data(), count, ink);
      } else {
        // Only unscaled pieces may count as opaque, since scaling lowers alpha.
        DrawPixels(command, x, y, read, count, reader.IsOpaque() ? Ink::Opaque : ink);
      }
    }
  }
}

}  // namespace tansy
