#include "engine/graphics/Blur.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Lanes.h"
#include "engine/graphics/PaintWorkers.h"
#include "engine/graphics/Tile.h"

namespace tansy {

namespace {

constexpr int Rows = 320;

/// Colours with room for sums: one number for each channel.
struct SmallPicture {
  int width, height;
  std::vector<Floats> pixels = std::vector<Floats>(static_cast<size_t>(width) * static_cast<size_t>(height));

  Floats& At(int x, int y) {
    return pixels[static_cast<size_t>(std::clamp(y, 0, height - 1)) * static_cast<size_t>(width) +
                  static_cast<size_t>(std::clamp(x, 0, width - 1))];
  }
};

Floats Channels(uint32_t pixel) {
  return __builtin_convertvector((Ints{static_cast<int>(pixel & 255), static_cast<int>(pixel >> 8 & 255),
                                       static_cast<int>(pixel >> 16 & 255), static_cast<int>(pixel >> 24)}),
                                 Floats);
}

/// Paints one row of the small picture, the mean of `step` rows of the frame.
void PaintRow(const PaintFrame& frame, uint32_t firstCommand, SmallPicture& small, int row, int step) {
  const PixelArea area = PixelArea{0, row * step, frame.area.right, row * step + step}.Cut(frame.area);
  std::vector<uint32_t> pixels(static_cast<size_t>(area.Width()) * static_cast<size_t>(area.Height()));
  Tile(frame, area, pixels.data(), area.Width()).Paint(firstCommand);
  const uint32_t* pixel = pixels.data();
  for (int y = 0; y < area.Height(); ++y)
    for (int x = 0; x < area.Width(); ++x) small.At(x / step, row) += Channels(*pixel++);
  for (int x = 0; x < small.width; ++x)
    small.At(x, row) /= All(static_cast<float>(std::min(step, area.Width() - x * step) * area.Height()));
}

/// Mixes each pixel from its neighbours along one axis.
void Blur(SmallPicture& picture, float spread, int stepX, int stepY) {
  const int reach = static_cast<int>(std::ceil(2.5f * spread));
  std::vector<float> shares;
  float sum = 0;
  for (int i = -reach; i <= reach; ++i) {
    const float way = static_cast<float>(i) / spread;
    sum += shares.emplace_back(std::exp(-way * way / 2));
  }
  SmallPicture source = picture;
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x) {
      Floats mixed{};
      for (int i = -reach; i <= reach; ++i)
        mixed += source.At(x + i * stepX, y + i * stepY) * (shares[static_cast<size_t>(i + reach)] / sum);
      picture.At(x, y) = mixed;
    }
}

}  // namespace

std::shared_ptr<Texture> PaintBlurred(const PaintFrame& frame, float spread) {
  const int step = std::max(frame.area.Height() / Rows, 1);
  SmallPicture small{(frame.area.Width() + step - 1) / step, (frame.area.Height() + step - 1) / step};
  std::vector<TileContent> rows;
  frame.SumUp({frame.area, frame.area.Width(), step}, rows);
  PaintWorkers::Run(small.height, [&](int row) {
    PaintRow(frame, rows[static_cast<size_t>(row)].firstCommand, small, row, step);
  });
  const float own = std::clamp(spread / static_cast<float>(step), 0.3f, 40.0f);
  Blur(small, own, 1, 0);
  Blur(small, own, 0, 1);

  auto texture = std::make_shared<Texture>(small.width, small.height);
  for (int y = 0; y < small.height; ++y)
    for (int x = 0; x < small.width; ++x) {
      const Floats color = small.At(x, small.height - 1 - y) + 0.5f;
      const auto part = [&](int channel) { return static_cast<uint8_t>(std::min(color[channel], 255.0f)); };
      texture->Row(y)[x] = {part(2), part(1), part(0), 255};
    }
  return texture;
}

}  // namespace tansy
