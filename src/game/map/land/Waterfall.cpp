/*
 * Paints falling water from two sketches, built once on creation, and from streaks that are worked
 * out anew for each frame. The streaks are painted between the sketches, so they run over the
 * water and disappear behind the foam. Their places follow from the clock and a fixed seed alone,
 * so nothing has to be stored or updated between frames.
 */
#include "game/map/land/Waterfall.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Clock.h"

namespace tansy {

COMPONENT(Waterfall)
MEMBERS_OF(Waterfall, height_, width_)

void Waterfall::Draw() {
  mouth_.Box({0, height_ - 0.55f}, {width_ + 0.62f, 0.95f},
             {.top = Hex(0xf3dcb4),
              .bottom = Hex(0xb98a5a),
              .radius = 0.3f,
              .border = Hex(0x8f643f, 0.5f),
              .borderWidth = 0.025f,
              .shadow = Hex(0x4a2812, 0.44f),
              .shadowOffset = {0, -0.08f},
              .shadowBlur = 0.15f});
  mouth_.Box({0, height_ - 0.5f}, {width_ + 0.1f, 0.72f},
             {.top = Hex(0x3b5c6e), .bottom = Hex(0x2b7fae), .radius = 0.26f});
  mouth_.Box({0, -0.1f}, {width_, height_ - 0.02f},
             {.top = Hex(0xc4f3ff), .bottom = Hex(0x4fb6ea), .radius = 0.2f});
  Scatter scatter(7);
  for (float x = -width_ / 2 - 0.05f; x < width_ / 2 + 0.2f; x += 0.14f) {
    const float size = scatter.Between(0.24f, 0.46f);
    foam_.Oval({x, -0.06f + 0.1f * scatter.Unit()}, {size, size * 0.75f},
               {.top = Hex(0xffffff, 0.91f), .bottom = Hex(0xd8f5ff, 0.88f)});
  }
}

void Waterfall::Paint(Painter& painter) {
  TintOwn(painter);
  const Affine placement = painter.Placement();
  mouth_.Paint(painter);
  // `Sketch::Paint` leaves the painter at the placement of its last piece, so the base placement
  // has to be set again.
  painter.SetPlacement(placement);
  PaintStreaks(painter);
  painter.SetPlacement(placement);
  foam_.Paint(painter);
}

void Waterfall::PaintStreaks(Painter& painter) const {
  // The water moves only 15 times per second. It looks the same, and fewer frames have to be painted for it.
  constexpr double unitsPerSecond = 1.6, stepsPerSecond = 15;
  // Round the time down to a fifteenth of a second: 0.5 seconds are 7.5 steps, which become 7, and
  // the water has fallen about 0.75.
  const double fallen = std::floor(Clock::Time() * stepsPerSecond) / stepsPerSecond * unitsPerSecond;
  const int count = std::max(1, static_cast<int>(width_ / 0.17f));
  const float fall = height_ - 0.4f;
  // The same seed in each frame gives every streak the same length and start again, so that only
  // `fallen` moves it.
  Scatter scatter(3);
  for (int i = 0; i < count; ++i) {
    // A width of 1 gives 5 streaks, 0.19 apart. The inner `max` avoids a division by zero for a
    // single streak.
    const float x = -width_ / 2 + 0.12f +
                    static_cast<float>(i) * (width_ - 0.24f) / static_cast<float>(std::max(1, count - 1));
    const float length = fall * scatter.Between(0.25f, 0.5f), start = scatter.Unit() * fall;
    // The way wraps only after `fall + length`, when the whole streak has left at the bottom, so
    // the jump back to the top isn't seen. With a fall of 1.6 and a length of 0.5, a way of 1
    // paints from 0.6 to 1.1, while ways of 0 and 2.1 leave nothing to paint.
    const auto way = static_cast<float>(std::fmod(start + fallen, double{fall + length}));
    // Draw only the part of the streak that is between the stone mouth at the top and the foam at the bottom.
    const float top = std::min(fall - way + length, fall), foot = std::max(fall - way, 0.0f);
    if (top > foot)
      painter.Box({x - 0.03f, foot, 0.06f, top - foot},
                  {.top = Hex(0xffffff, 0.2f), .bottom = Hex(0xffffff, 0.85f), .radius = 0.03f});
  }
}

}  // namespace tansy
