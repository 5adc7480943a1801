/*
 * Paints the rows of one band by running the frame's commands in order, so that later ones lie
 * over earlier ones. Lay takes finished pieces of rows and sends them to the pixels or into a
 * mask. A mask is cleared by its opening command, gathers cover from the commands that target it,
 * is completed by its closing command, and then cuts the commands that name it.
 */
#include "engine/graphics/Band.h"

#include "engine/graphics/PixelLoops.h"

namespace tansy {

void Band::Paint() {
  std::fill_n(pixels_, Offset(0, rows_.bottom), frame_.background);
  // The copy lets the area be cut to this band's rows without changing the shared frame.
  for (PaintCommand command : frame_.commands) {
    command.area = command.area.Cut(rows_);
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

void Band::Lay(const PaintCommand& command, int x, int y, const uint32_t* source, int count, bool isOpaque) {
  // With a mask, `count` must not exceed LongestPiece, because the cut piece is stored here.
  std::array<uint32_t, pixels::LongestPiece> cut;
  if (command.mask) {
    pixels::Cut(cut.data(), source, MaskAt(command.mask, x, y), count);
    source = cut.data();
  }
  uint32_t* const row = pixels_ + Offset(x, y);
  if (command.target)
    pixels::AddCover(MaskAt(command.target, x, y), source, count);
  else if (command.isSpecial)
    pixels::AddLight(row, source, count);
  else if (isOpaque && !command.mask)
    std::copy_n(source, count, row);
  else
    pixels::LayOver(row, source, count);
}

void Band::OpenMask(const PaintCommand& command) {
  // Targets count from 1, since 0 means none. The vector may still hold cover from an earlier
  // band, so the area is cleared below.
  masks_[command.target - size_t{1}].resize(Offset(0, rows_.bottom));
  for (int y = command.area.top; y < command.area.bottom; ++y)
    std::fill_n(MaskAt(command.target, command.area.left, y), command.area.right - command.area.left,
                uint8_t{0});
}

void Band::CloseMask(const PaintCommand& command) {
  const int left = command.area.left, width = command.area.right - left;
  for (int y = command.area.top; y < command.area.bottom; ++y) {
    uint8_t* const own = MaskAt(command.target, left, y);
    if (command.isSpecial)
      for (int i = 0; i < width; ++i) own[i] = static_cast<uint8_t>(255 - own[i]);
    // A mask within another one keeps only the cover that both share.
    if (!command.mask) continue;
    const uint8_t* const around = MaskAt(command.mask, left, y);
    for (int i = 0; i < width; ++i)
      own[i] = static_cast<uint8_t>((own[i] * pixels::ToShare(around[i]) + 128) >> 8);
  }
}

}  // namespace tansy
