#include "engine/graphics/Surroundings.h"

#include <cmath>

#include "engine/graphics/Painter.h"

namespace tansy {

namespace {

/// Length of the longer side of the background in pixels. It is stretched over the window; with more pixels
/// it would look the same, since it is blurred.
constexpr float Longest = 144;
constexpr float Spread = 5;
constexpr float Brightness = 0.72f;
/// The background's colours are taken at this distance from the picture's left and right edges, as a fraction
/// of the picture's width. Nearer to the edges, they would come from the brown frame of the merge board;
/// further inside, from open panels.
constexpr float Inside = 0.026f;
constexpr int FramesBetweenLooks = 30;
/// The background's colours approach those of the picture. In each frame they change by this fraction of the
/// remaining difference.
constexpr float Pace = 0.04f;

int Steps(int size, float step) {
  return std::max(static_cast<int>(std::lround(static_cast<float>(size) / step)), 1);
}

}  // namespace

Surroundings::Surroundings(int width, int height, const PixelArea& view)
    : view_(view),
      step_(std::max(static_cast<float>(std::max(width, height)) / Longest, 1.0f)),
      shown_(Steps(width, step_), Steps(height, step_)) {}

SmallPicture Surroundings::MakeBackground(const Painter& picture) const {
  // Make a small copy of the picture. Each of its pixels is the mean of only 16 pixels of the picture: using
  // all of them would take longer and look the same.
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

  // The part of the background behind the picture is filled with the colours of the picture's edges, too. If
  // it showed the picture itself, the blur would spread the light of a bright panel beyond the edges.
  SmallPicture around(shown_.width, shown_.height);
  const int middle = around.width / 2, top = static_cast<int>(static_cast<float>(view_.top) / step_);
  const int left = static_cast<int>(Inside * static_cast<float>(small.width)), right = small.width - 1 - left;
  for (int y = 0; y < around.height; ++y)
    for (int x = 0; x < around.width; ++x) around.At(x, y) = small.At(x < middle ? left : right, y - top);
  around.Blur(Spread);
  return around;
}

void Surroundings::BlendTowards(const Painter& picture) {
  const bool isFirst = frames_ == 0;
  if (frames_++ % FramesBetweenLooks == 0) wanted_ = MakeBackground(picture);
  for (size_t i = 0; i < shown_.pixels.size(); ++i)
    shown_.pixels[i] += (wanted_.pixels[i] - shown_.pixels[i]) * (isFirst ? 1 : Pace);
}

}  // namespace tansy
