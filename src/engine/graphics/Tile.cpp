/*
 * Executes the paint commands of one piece of a frame, clipped to that piece. `Paint` fills in the
 * background where needed, then `Draw` runs the steps in order. A mask has to be opened before
 * commands draw into it, and closed before others draw through it, since closing can still invert
 * or reduce its values.
 */
#include "engine/graphics/Tile.h"

#include "engine/graphics/PixelLoops.h"

namespace tansy {

thread_local std::array<std::vector<uint8_t>, MostMasks> Tile::masks_;

void Tile::Paint(std::span<const TileContent::Step> steps) {
  steps = Visible(steps);
  // If no step covers the piece, `Visible` stops at step 0, so the front step has to be tested
  // again here.
  const bool isCovered = !steps.empty() && IsCover(steps.front());
  for (int y = area_.top; y < area_.bottom && !isCovered; ++y)
    std::fill_n(PixelAt(area_.left, y), area_.Width(), frame_.background);
  Draw(steps);
}

void Tile::Draw(std::span<const TileContent::Step> steps) {
  for (const TileContent::Step& step : Visible(steps)) {
    // This is a copy because its area shrinks to the piece. `PixelAt` and `MaskAt` check no
    // bounds.
    PaintCommand command = frame_.commands[step.command];
    command.area = command.area.Intersect(area_);
    if (command.area.IsEmpty()) continue;
    switch (command.kind) {
      case PaintCommand::Box:
        DrawBox(command, frame_.boxes[command.item]);
        break;
      case PaintCommand::Shape:
        DrawShape(command, frame_.shapes[command.item]);
        break;
      case PaintCommand::OpenMask:
        OpenMask(command);
        break;
      case PaintCommand::CloseMask:
        CloseMask(command);
        break;
    }
  }
}

std::span<const TileContent::Step> Tile::Visible(std::span<const TileContent::Step> steps) const {
  size_t first = steps.empty() ? 0 : steps.size() - 1;
  while (first > 0 && !IsCover(steps[first])) --first;
  return steps.subspan(first);
}

PixelSpan Tile::OpenPart(const PaintCommand& command, int y, PixelSpan columns) const {
  if (!command.mask || columns.Length() <= 0) return columns;
  const uint8_t* const mask = MaskAt(command.mask, columns.from, y);
  // For columns 10 to 15 with mask values 0, 0, 90, 0, 255, 0, the result is 12 to 15: the gap
  // inside stays. If all are 0, the range becomes empty.
  int from = 0, to = columns.Length();
  while (from < to && mask[from] == 0) ++from;
  while (from < to && mask[to - 1] == 0) --to;
  return {columns.from + from, columns.from + to};
}

void Tile::DrawPixels(const PaintCommand& command, int x, int y, const uint32_t* source, int count, Ink ink) {
  std::array<uint32_t, pixels::LongestPiece> cut;
  // With a mask, `count` must not exceed `LongestPiece`, the size of `cut`.
  if (command.mask) {
    pixels::ApplyMask(cut.data(), source, MaskAt(command.mask, x, y), count);
    source = cut.data();
  }
  uint32_t* const row = PixelAt(x, y);
  // A target takes precedence over all blending. Opaque ink under a mask ends up in `LayOver`,
  // since the mask may have made its pixels partly transparent.
  if (command.target)
    pixels::AddCover(MaskAt(command.target, x, y), source, count);
  else if (command.isSpecial)
    pixels::AddLight(row, source, count);
  else if (ink == Ink::Opaque && !command.mask)
    std::copy_n(source, count, row);
  else if (ink == Ink::Shining)
    pixels::LayShining(row, source, count);
  else
    pixels::LayOver(row, source, count);
}

void Tile::OpenMask(const PaintCommand& command) {
  // Mask numbers start at 1, because 0 means no mask. Resizing can leave old values in place, so
  // the command's area is cleared below.
  masks_[command.target - size_t{1}].resize(static_cast<size_t>(area_.Width()) *
                                            static_cast<size_t>(area_.Height()));
  for (int y = command.area.top; y < command.area.bottom; ++y)
    std::fill_n(MaskAt(command.target, command.area.left, y), command.area.Width(), uint8_t{0});
}

void Tile::CloseMask(const PaintCommand& command) {
  const int left = command.area.left, width = command.area.Width();
  for (int y = command.area.top; y < command.area.bottom; ++y) {
    uint8_t* const own = MaskAt(command.target, left, y);
    // Invert before applying the outer mask. Otherwise pixels that the outer mask hides would turn
    // from 0 to 255.
    if (command.isSpecial)
      for (int i = 0; i < width; ++i) own[i] = static_cast<uint8_t>(255 - own[i]);
    if (!command.mask) continue;
    // Adding 128 rounds to the nearest value: 101 with a share of 128 gives 51.
    const uint8_t* const around = MaskAt(command.mask, left, y);
    for (int i = 0; i < width; ++i)
      own[i] = static_cast<uint8_t>((own[i] * pixels::ToShare(around[i]) + 128) >> 8);
  }
}

}  // namespace tansy
