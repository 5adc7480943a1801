#include "engine/graphics/Surroundings.h"

#include <cmath>

#include "engine/graphics/Painter.h"

namespace tansy {

namespace {

/// Its longer side: blurred, more pixels would look the same.
constexpr float Longest = 144;
constexpr float Spread = 5;
constexpr float Brightness = 0.72f;
constexpr int FramesBetweenLooks = 30;
/// How much of the way to what is wanted one frame goes.
constexpr float Pace = 0.04f;

int Steps(int size, float step) {
  return std::max(static_cast<int>(std::lround(static_cast<float>(size) / step)), 1);
}

/// The same place in a row of pictures each of which mirrors the one before.
int Mirrored(float place, int count) {
  const auto whole = static_cast<int>(std::floor(place)), round = 2 * count;
  const int within = (whole % round + round) % round;
  return std::min(within, round - 1 - within);
}

}  // namespace

Surroundings::Surroundings(int width, int height, const PixelArea& view)
    : view_(view),
      step_(std::max(static_cast<float>(std::max(width, height)) / Longest, 1.0f)),
      shown_(Steps(width, step_), Steps(height, step_)) {}

SmallPicture Surroundings::Look(const Painter& picture) const {
  // The means of some pixels for each of these: all would take longer and look no different.
  SmallPicture small(Steps(view_.Width(), step_), Steps(view_.Height(), step_));
  constexpr int Samples = 4;
  const uint32_t* const pixels = picture.Pixels().data();
  const int columns = small.width * Samples, rows = small.height * Samples;
  for (int y = 0; y < rows; ++y)
    for (int x = 0; x < columns; ++x)
      small.At(x / Samples, y / Samples) +=
          SmallPicture::Channels(pixels[(2 * y + 1) * picture.Height() / (2 * rows) * picture.Width() +
                                        (2 * x + 1) * picture.Width() / (2 * columns)]) *
          (Brightness / (Samples * Samples));

  SmallPicture around(shown_.width, shown_.height);
  const float left = static_cast<float>(view_.left) / step_, top = static_cast<float>(view_.top) / step_;
  for (int y = 0; y < around.height; ++y)
    for (int x = 0; x < around.width; ++x)
      around.At(x, y) = small.At(Mirrored(static_cast<float>(x) + 0.5f - left, small.width),
                                 Mirrored(static_cast<float>(y) + 0.5f - top, small.height));
  around.Blur(Spread);
  return around;
}

void Surroundings::Follow(const Painter& picture) {
  const bool isFirst = frames_ == 0;
  if (frames_++ % FramesBetweenLooks == 0) wanted_ = Look(picture);
  for (size_t i = 0; i < shown_.pixels.size(); ++i)
    shown_.pixels[i] += (wanted_.pixels[i] - shown_.pixels[i]) * (isFirst ? 1 : Pace);
}

}  // namespace tansy
