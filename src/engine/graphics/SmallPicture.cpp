/*
 * Turns a painted frame into a small float picture, blurs it and hands it out as a texture.
 * Shrinking and blurring go row by row through `PaintWorkers`; a row writes only its own pixels,
 * so no row depends on another. The public `Blur` computes one list of weights and uses it for a
 * pass along each axis.
 */
#include "engine/graphics/SmallPicture.h"

#include <cmath>

#include "engine/graphics/PaintWorkers.h"
#include "engine/graphics/Texture.h"

namespace tansy {

void SmallPicture::Resize(int newWidth, int newHeight) {
  width = newWidth;
  height = newHeight;
  pixels.assign(static_cast<size_t>(width) * static_cast<size_t>(height), Floats{});
}

void SmallPicture::CopyShrunk(std::span<const uint32_t> frame, int frameWidth, int step) {
  const int frameHeight = static_cast<int>(frame.size()) / frameWidth;
  // Rounds up, so that leftover columns and rows count too: 10 columns with a step of 4 give 3
  // pixels, the last one from 2 columns.
  Resize((frameWidth + step - 1) / step, (frameHeight + step - 1) / step);
  PaintWorkers::Run(height, [&](int row) {
    // Each pixel is the mean of a square of the frame. At the right and lower edges of the frame, the squares
    // may be incomplete.
    const int top = row * step, rows = std::min(step, frameHeight - top);
    for (int x = 0; x < width; ++x) {
      const int left = x * step, columns = std::min(step, frameWidth - left);
      Floats sum{};
      for (int y = top; y < top + rows; ++y)
        for (const uint32_t pixel :
             frame.subspan(static_cast<size_t>(y * frameWidth + left), static_cast<size_t>(columns)))
          sum += Channels(pixel);
      At(x, row) = sum / All(static_cast<float>(rows * columns));
    }
  });
}

void SmallPicture::Blur(float spread) {
  // A spread of 5 gives a reach of 13, so 27 shares.
  const int reach = static_cast<int>(std::ceil(2.5f * spread));
  std::vector<float> shares;
  float sum = 0;
  for (int i = -reach; i <= reach; ++i) {
    const float way = static_cast<float>(i) / spread;
    sum += shares.emplace_back(std::exp(-way * way / 2));
  }
  // The shares must add up to 1, or the blur would change the brightness.
  for (float& share : shares) share /= sum;
  Blur(shares, 1, 0);
  Blur(shares, 0, 1);
}

void SmallPicture::Blur(std::span<const float> shares, int stepX, int stepY) {
  before_.resize(pixels.size());
  std::swap(pixels, before_);
  const int reach = static_cast<int>(shares.size()) / 2;
  PaintWorkers::Run(height, [&](int y) {
    Floats* const row = &At(0, y);
    // After the swap, this row holds old values, and the loop below only adds.
    std::fill_n(row, width, Floats{});
    for (int i = -reach; i <= reach; ++i) {
      const Floats* const source =
          before_.data() + std::clamp(y + i * stepY, 0, height - 1) * static_cast<std::ptrdiff_t>(width);
      const float share = shares[static_cast<size_t>(i + reach)];
      for (int x = 0; x < width; ++x) row[x] += source[std::clamp(x + i * stepX, 0, width - 1)] * share;
    }
  });
}

std::shared_ptr<Texture> SmallPicture::ToTexture() const {
  auto texture = std::make_shared<Texture>(width, height);
  const Floats* pixel = pixels.data();
  // The upper row comes first here but has the highest index in a texture.
  for (int y = height - 1; y >= 0; --y)
    for (int x = 0; x < width; ++x, ++pixel) {
      const auto part = [color = *pixel + 0.5f](int channel) {
        return static_cast<uint8_t>(std::min(color[channel], 255.0f));
      };
      // `Channels` puts blue first, `Pixel` red.
      texture->Row(y)[x] = {part(2), part(1), part(0), 255};
    }
  return texture;
}

}  // namespace tansy
