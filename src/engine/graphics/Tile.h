#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/graphics/PaintFrame.h"

namespace tansy {

/// The largest number of masks inside one another.
constexpr int MostMasks = 16;

/// Paints a piece of a frame. A single thread executes all commands of the piece, so that its pixels stay in
/// the processor's cache.
class Tile {
 public:
  /// `pixels` points at the upper-left pixel of the piece. `stride` is the number of pixels from one row to
  /// the next.
  Tile(const PaintFrame& frame, const PixelArea& area, uint32_t* pixels, int stride)
      : frame_(frame), area_(area), pixels_(pixels), stride_(stride) {}

  /// Fills the piece with the background, then executes these commands. They must include all that are
  /// visible in the piece.
  void Paint(std::span<const TileContent::Step> steps);
  /// Like Paint above, but does not fill the piece with the background first: the commands draw on top of the
  /// present pixels.
  void Draw(std::span<const TileContent::Step> steps);

 private:
  /// Returns the steps without those at the beginning that a later one hides completely in this piece.
  std::span<const TileContent::Step> Visible(std::span<const TileContent::Step> steps) const;
  /// Whether the step hides everything below it in this piece.
  bool IsCover(const TileContent::Step& step) const {
    const PaintCommand& command = frame_.commands[step.command];
    return command.covers.Intersect(command.area).Contains(area_);
  }
  void OpenMask(const PaintCommand& command);
  void CloseMask(const PaintCommand& command);
  void DrawBox(const PaintCommand& command, const PaintBox& box);
  void DrawShape(const PaintCommand& command, const PaintShape& shape);
  /// Shortens the range `columns` of row `y`: leaves out the pixels at both ends that the command's mask
  /// hides completely.
  PixelSpan OpenPart(const PaintCommand& command, int y, PixelSpan columns) const;
  /// The kind of pixels to draw. Opaque: all are opaque, so they can be copied if there is no mask. Shining:
  /// some have a colour above their alpha, which makes the pixels below lighter. Any: all other pixels.
  enum class Ink { Any, Opaque, Shining };
  /// Draws `count` pixels into a row from column `x` on, with the mask, target and blending of the command.
  void DrawPixels(const PaintCommand& command, int x, int y, const uint32_t* source, int count, Ink ink);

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
  /// The masks' pixels. Each thread keeps their memory for its next tile.
  static thread_local std::array<std::vector<uint8_t>, MostMasks> masks_;
};

}  // namespace tansy
