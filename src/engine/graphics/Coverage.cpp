#include "engine/graphics/Coverage.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

#include "engine/graphics/Texture.h"

namespace tansy {

namespace {

// The largest radius by which Grow moves an edge in one step. Larger radii take several steps,
// because the work grows with the square of the radius.
constexpr float LongestStep = 3;

/// Writes a smoothed copy of a row or column of bytes: each byte becomes the mean of the `2 * reach + 1`
/// bytes around it. `step` is the distance between two neighbouring bytes in memory. Bytes beyond the ends
/// count as 0.
void SmoothLine(const uint8_t* from, uint8_t* to, int count, ptrdiff_t step, int reach) {
  const int width = 2 * reach + 1;
  int sum = 0;
  for (int i = 0; i < std::min(reach, count); ++i) sum += from[i * step];
  for (int i = 0; i < count; ++i) {
    if (i + reach < count) sum += from[(i + reach) * step];
    if (i - reach > 0) sum -= from[(i - reach - 1) * step];
    to[i * step] = static_cast<uint8_t>((sum + width / 2) / width);
  }
}

}  // namespace

std::shared_ptr<Texture> Coverage::ToTexture() const {
  auto texture = std::make_shared<Texture>(width + 2, height + 2, Pixel{255, 255, 255, 0});
  for (int y = 0; y < height; ++y) {
    const uint8_t* const from = pixels.data() + static_cast<ptrdiff_t>(y) * width;
    std::transform(from, from + width, texture->Row(y + 1) + 1, [](uint8_t a) {
      return Pixel{255, 255, 255, a};
    });
  }
  texture->MarkChanged();
  return texture;
}

Coverage Grow(const Coverage& source, float radius) {
  if (radius > LongestStep) return Grow(Grow(source, LongestStep), radius - LongestStep);
  const int reach = static_cast<int>(std::ceil(radius));
  Coverage grown{source.width + 2 * reach,
                 source.height + 2 * reach,
                 source.corner - Vec2(static_cast<float>(reach)),
                 {}};
  grown.pixels.resize(static_cast<size_t>(grown.width) * grown.height);
  for (int dy = -reach; dy <= reach; ++dy) {
    for (int dx = -reach; dx <= reach; ++dx) {
      const float distance = std::hypot(static_cast<float>(dx), static_cast<float>(dy));
      const auto more = static_cast<int>(std::lround(std::clamp(radius - distance, -1.0f, 1.0f) * 255));
      if (more == -255) continue;
      // Calculates only with bytes and without branches, so that the compiler can handle sixteen pixels in
      // one instruction.
      const auto added = static_cast<uint8_t>(std::max(more, 0)),
                 taken = static_cast<uint8_t>(std::max(-more, 0));
      const auto most = static_cast<uint8_t>(255 - added);
      for (int y = 0; y < source.height; ++y) {
        const uint8_t* const from = source.pixels.data() + static_cast<ptrdiff_t>(y) * source.width;
        uint8_t* const to =
            grown.pixels.data() + static_cast<ptrdiff_t>(y + dy + reach) * grown.width + dx + reach;
        for (int x = 0; x < source.width; ++x) {
          const uint8_t covered = from[x];
          const auto moved = static_cast<uint8_t>(std::max(std::min(covered, most), taken) + added - taken);
          const uint8_t shown = covered == 0 ? uint8_t{0} : moved;
          to[x] = std::max(to[x], shown);
        }
      }
    }
  }
  return grown;
}

Coverage Blur(const Coverage& source, float radius) {
  // Averaging neighbouring pixels three times gives nearly the same result as a Gaussian blur.
  constexpr int Rounds = 3;
  const int reach = static_cast<int>(std::lround(radius / 2)), margin = Rounds * reach;
  if (reach == 0) return source;
  Coverage blurred{source.width + 2 * margin,
                   source.height + 2 * margin,
                   source.corner - Vec2(static_cast<float>(margin)),
                   {}};
  blurred.pixels.resize(static_cast<size_t>(blurred.width) * blurred.height);
  for (int y = 0; y < source.height; ++y)
    std::copy_n(source.pixels.begin() + static_cast<ptrdiff_t>(y) * source.width, source.width,
                blurred.pixels.begin() + static_cast<ptrdiff_t>(y + margin) * blurred.width + margin);
  std::vector<uint8_t> other(blurred.pixels.size());
  for (int round = 0; round < Rounds; ++round) {
    for (int y = 0; y < blurred.height; ++y) {
      const ptrdiff_t row = static_cast<ptrdiff_t>(y) * blurred.width;
      SmoothLine(blurred.pixels.data() + row, other.data() + row, blurred.width, 1, reach);
    }
    for (int x = 0; x < blurred.width; ++x)
      SmoothLine(other.data() + x, blurred.pixels.data() + x, blurred.height, blurred.width, reach);
  }
  return blurred;
}

}  // namespace tansy
