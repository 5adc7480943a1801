#pragma once

#include <array>
#include <vector>

#include "engine/graphics/PaintFrame.h"

namespace tansy {

/// How deep masks can lie in one another.
constexpr int MostMasks = 16;

/// Some rows of a frame, painted by one worker from the first command to the last. They
/// stay in its cache all the while.
class Band {
 public:
  /// The masks of a band; a worker keeps them for the next one.
  using Masks = std::array<std::vector<uint8_t>, MostMasks>;

  Band(const PaintFrame& frame, int top, int bottom, uint32_t* pixels, Masks& masks)
      : frame_(frame), rows_{0, top, frame.width, bottom}, pixels_(pixels), masks_(masks) {}

  void Paint();

 private:
  void OpenMask(const PaintCommand& command);
  void CloseMask(const PaintCommand& command);
  void DrawBox(const PaintCommand& command, const PaintBox& box);
  void DrawShape(const PaintCommand& command, const PaintShape& shape);
  /// Puts a piece of a row down from column `x` on, wherever the command draws.
  void Lay(const PaintCommand& command, int x, int y, const uint32_t* source, int count, bool isOpaque);

  uint8_t* MaskAt(int mask, int x, int y) const {
    return masks_[static_cast<size_t>(mask) - 1].data() + Offset(x, y);
  }
  size_t Offset(int x, int y) const {
    return static_cast<size_t>(y - rows_.top) * static_cast<size_t>(frame_.width) + static_cast<size_t>(x);
  }

  const PaintFrame& frame_;
  const PixelArea rows_;
  uint32_t* const pixels_;
  Masks& masks_;
};

}  // namespace tansy
