#pragma once

#include <array>
#include <vector>

#include "engine/graphics/PaintFrame.h"

namespace tansy {

/// How deep masks can lie in one another.
constexpr int MostMasks = 16;

/// A piece of a frame, painted by one worker from its first command to the last. It stays
/// in the worker's cache all the while.
class Tile {
 public:
  /// `pixels` is where the piece's upper-left pixel lies, `stride` the way to the next row.
  Tile(const PaintFrame& frame, const PixelArea& area, uint32_t* pixels, int stride)
      : frame_(frame), area_(area), pixels_(pixels), stride_(stride) {}

  /// What came before the first command does not show here.
  void Paint(uint32_t firstCommand) { Paint(firstCommand, static_cast<uint32_t>(frame_.commands.size())); }
  /// Paints only the commands before `end`.
  void Paint(uint32_t firstCommand, uint32_t end);
  /// Draws the commands from `begin` up to `end` on what the piece shows already.
  void Draw(uint32_t begin, uint32_t end);

 private:
  void OpenMask(const PaintCommand& command);
  void CloseMask(const PaintCommand& command);
  void DrawBox(const PaintCommand& command, const PaintBox& box);
  void DrawShape(const PaintCommand& command, const PaintShape& shape);
  /// The columns of a row among these that the command's mask lets anything through to.
  PixelSpan OpenPart(const PaintCommand& command, int y, PixelSpan columns) const;
  /// What is known of a piece's pixels: all are opaque, or some outshine their alpha.
  enum class Ink { Any, Opaque, Shining };
  /// Puts a piece of a row down from column `x` on, wherever the command draws.
  void Lay(const PaintCommand& command, int x, int y, const uint32_t* source, int count, Ink ink);

  uint32_t* PixelAt(int x, int y) const {
    return pixels_ + (y - area_.top) * static_cast<std::ptrdiff_t>(stride_) + (x - area_.left);
  }
  uint8_t* MaskAt(int mask, int x, int y) const {
    return masks_[static_cast<size_t>(mask) - 1].data() +
           (y - area_.top) * static_cast<std::ptrdiff_t>(area_.Width()) + (x - area_.left);
  }

  const PaintFrame& frame_;
  const PixelArea area_;
  uint32_t* const pixels_;
  const int stride_;
  /// Each worker keeps its own for the next tile.
  static thread_local std::array<std::vector<uint8_t>, MostMasks> masks_;
};

}  // namespace tansy
