#pragma once

#include <array>

#include "engine/graphics/PaintFrame.h"
#include "engine/graphics/PixelLoops.h"

namespace tansy {

/// Reads the colours of a shape for the pixels of a row, each mixed from neighbouring texels.
class TexelReader {
 public:
  /// If `level` is nullptr, the whole shape has the colour of its tint.
  TexelReader(const PaintShape& shape, const TextureLevel* level);

  /// Returns the colours of `count` pixels of row `y`, from column `x` on. The result is valid until the next
  /// call.
  const uint32_t* Read(int x, int y, int count);
  bool IsOpaque() const { return isOpaque_; }

 private:
  /// The largest number of texels that are read for one piece of a row. A piece may need more texels than it
  /// has pixels, since the texture level can be up to twice as large as its picture on the screen.
  static constexpr int MostTexels = 2 * pixels::LongestPiece;

  const uint32_t* ReadStraight(int u, int v, int count);
  void ReadTurned(const pixels::TexelLine& line, int count);
  /// Returns the first texel of a row. For a row outside the level, returns the nearest row inside.
  const uint32_t* RowAt(int row) const {
    return level_->pixels.data() +
           std::clamp(row, 0, level_->height - 1) * static_cast<std::ptrdiff_t>(level_->width);
  }
  /// Returns `count` texels of a row, from index `first` on. If some of them lie outside the level, the
  /// texels are copied to `room`, with the nearest texel inside in place of those outside.
  const uint32_t* Texels(int row, int first, int count, uint32_t* room) const;

  const PaintShape& shape_;
  const TextureLevel* level_;
  bool isOpaque_;
  /// The steps in the texture from one pixel of a row to the next, as fixed-point numbers with 16 fractional
  /// bits.
  int stepU_, stepV_;
  std::array<uint32_t, pixels::LongestPiece> pixels_, toned_;
  std::array<uint32_t, MostTexels> low_, high_, mixed_;
};

}  // namespace tansy
