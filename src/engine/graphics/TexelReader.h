#pragma once

#include <array>

#include "engine/graphics/PaintFrame.h"
#include "engine/graphics/PixelLoops.h"

namespace tansy {

/// Reads the texels under the pixels of a row, mixed from their neighbours.
class TexelReader {
 public:
  /// Without a level, the shape has the colour of its tint.
  TexelReader(const PaintShape& shape, const TextureLevel* level);

  /// A piece of a row from column `x` on. It holds until the next call.
  const uint32_t* Read(int x, int y, int count);
  bool IsOpaque() const { return isOpaque_; }

 private:
  /// A picture can take more texels than pixels, though its level fits its size.
  static constexpr int MostTexels = 2 * pixels::LongestPiece;

  const uint32_t* ReadStraight(int u, int v, int step, int count);
  void ReadTurned(const pixels::TexelLine& line, int count);
  /// Rows and texels outside the level are like the nearest inside.
  const uint32_t* RowAt(int row) const {
    return level_->pixels.data() +
           std::clamp(row, 0, level_->height - 1) * static_cast<std::ptrdiff_t>(level_->width);
  }
  const uint32_t* Texels(int row, int first, int count, uint32_t* room) const;

  const PaintShape& shape_;
  const TextureLevel* level_;
  bool isOpaque_;
  std::array<uint32_t, pixels::LongestPiece> pixels_, toned_;
  std::array<uint32_t, MostTexels> low_, high_, mixed_;
};

}  // namespace tansy
