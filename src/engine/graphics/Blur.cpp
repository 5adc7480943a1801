/*
 * Shrinks a frame while painting it, then blurs the small picture and returns it as a texture.
 * Each row of the small picture is a separate job that paints its own strip of the frame and
 * writes only to its own row, so the workers need no lock.
 */
#include "engine/graphics/Blur.h"

#include <algorithm>

#include "engine/graphics/PaintWorkers.h"
#include "engine/graphics/SmallPicture.h"
#include "engine/graphics/Tile.h"

namespace tansy {

namespace {

constexpr int Rows = 320;

/// Paints one row of the small picture, the mean of `step` rows of the frame.
void PaintRow(const PaintFrame& frame, uint32_t firstCommand, SmallPicture& small, int row, int step) {
  const PixelArea area = PixelArea{0, row * step, frame.area.right, row * step + step}.Cut(frame.area);
  std::vector<uint32_t> pixels(static_cast<size_t>(area.Width()) * static_cast<size_t>(area.Height()));
  Tile(frame, area, pixels.data(), area.Width()).Paint(firstCommand);
  const uint32_t* pixel = pixels.data();
  for (int y = 0; y < area.Height(); ++y)
    for (int x = 0; x < area.Width(); ++x) small.At(x / step, row) += SmallPicture::Channels(*pixel++);
  // The last column and the last row may cover fewer than `step` pixels, so the sum is divided by
  // the real number. With a width of 1000 and a step of 3, column 333 is the mean of one pixel per
  // row.
  for (int x = 0; x < small.width; ++x)
    small.At(x, row) /= All(static_cast<float>(std::min(step, area.Width() - x * step) * area.Height()));
}

}  // namespace

std::shared_ptr<Texture> PaintBlurred(const PaintFrame& frame, float spread) {
  // Rounds down: a height of 1080 gives a step of 3 and 360 small rows.
  const int step = std::max(frame.area.Height() / Rows, 1);
  SmallPicture small((frame.area.Width() + step - 1) / step, (frame.area.Height() + step - 1) / step);
  std::vector<TileContent> rows;
  frame.SumUp({frame.area, frame.area.Width(), step}, rows);
  PaintWorkers::Run(small.height, [&](int row) {
    PaintRow(frame, rows[static_cast<size_t>(row)].firstCommand, small, row, step);
  });
  small.Blur(std::clamp(spread / static_cast<float>(step), 0.3f, 40.0f));
  return small.ToTexture();
}

}  // namespace tansy
