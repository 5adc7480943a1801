/*
 * Draws two pieces of scenery from overlapping boxes and ovals, where later shapes cover earlier
 * ones. The stairs go from a dark block at the back over the steps to the posts at the sides, the
 * bush from its shadow over three clumps of leaves to the shine and the flowers. Both take duller
 * colours while `IsOld` is true.
 */
#include "game/map/land/Stairs.h"

namespace tansy {

COMPONENT(Stairs)
MEMBERS_OF(Stairs, height_, width_, steps_)
COMPONENT(Bush)
MEMBERS_OF(Bush, flowers_)

void Stairs::Draw(Sketch& sketch) const {
  const Color light = IsOld() ? Hex(0xd2c8b2) : Hex(0xfff3d6),
              stone = IsOld() ? Hex(0xada08a) : Hex(0xe3c08c), dark = IsOld() ? Hex(0x8b7e68) : Hex(0xc2935f),
              darkest = IsOld() ? Hex(0x75684f) : Hex(0xa87748);
  const Color shadow = Hex(0x4a2812, 0.44f);
  // `steps_` has to be above 0. The default height of 1.6 with 5 steps makes each step 0.32 high.
  const float step = height_ / static_cast<float>(steps_);
  sketch.Box({0, -0.1f}, {width_ + 0.62f, height_ + 0.12f},
             {.top = dark,
              .bottom = darkest,
              .radius = 0.12f,
              .shadow = shadow,
              .shadowOffset = {0, -0.1f},
              .shadowBlur = 0.2f});
  // Go from the top step down, so that the light upper part of each step covers the foot of the
  // step above it.
  for (int i = steps_ - 1; i >= 0; --i) {
    // For a `width_` of 1.2 and 5 steps, the lowest step is 1.7 wide and the top one 1.3.
    const float width = width_ + 0.5f - 0.5f * static_cast<float>(i) / static_cast<float>(steps_);
    const float foot = static_cast<float>(i) * step;
    sketch.Box({0, foot - 0.04f}, {width, step + 0.02f}, {.top = stone, .bottom = dark, .radius = 0.03f});
    sketch.Box({0, foot + step * 0.5f}, {width + 0.05f, step * 0.55f},
               {.top = light, .bottom = light, .radius = 0.05f});
  }
  for (const float side : {-1.0f, 1.0f})
    for (const bool isBelow : {true, false}) {
      // The lower posts stand 0.25 further out than the upper ones, half of the 0.5 by which the
      // stairs widen towards the bottom.
      const Vec2 place(side * (width_ / 2 + (isBelow ? 0.35f : 0.1f)), isBelow ? -0.08f : height_ - 0.2f);
      const Color rim = darkest.WithAlpha(0.44f);
      sketch.Box(place, {0.34f, 0.62f},
                 {.top = IsOld() ? Hex(0xc3b79e) : Hex(0xf6ddb0),
                  .bottom = dark,
                  .radius = 0.08f,
                  .border = rim,
                  .borderWidth = 0.02f});
      sketch.Oval(place + Vec2(0, 0.66f), {0.32f, 0.3f},
                  {.top = light, .bottom = stone, .border = rim, .borderWidth = 0.02f});
    }
}

void Bush::Draw(Sketch& sketch) const {
  const BoxStyle leaves{.top = IsOld() ? Hex(0xa9a671) : Hex(0x8fd65c),
                        .bottom = IsOld() ? Hex(0x73734c) : Hex(0x3f9a3a)};
  sketch.Shadow({0, 0}, 1.2f);
  sketch.Oval({-0.36f, 0.26f}, Vec2(0.56f), leaves);
  sketch.Oval({0.36f, 0.24f}, Vec2(0.52f), leaves);
  sketch.Oval({0, 0.38f}, Vec2(0.74f), leaves);
  const Color shine = Hex(0xffffff, 0.19f);
  sketch.Oval({-0.1f, 0.52f}, {0.24f, 0.14f}, {.top = shine, .bottom = shine});
  if (flowers_.empty() || IsOld()) return;
  // The tilt comes from the flower's x, so flowers on the left and right turn in opposite
  // directions: -84 degrees at -0.42 and 84 at 0.42.
  for (const Vec2 place : {Vec2(-0.42f, 0.3f), {-0.1f, 0.5f}, {0.22f, 0.3f}, {0.42f, 0.2f}, {-0.16f, 0.16f}})
    sketch.Picture(flowers_, place, 0.22f, Sketch::Centered(place.x * 200));
}

}  // namespace tansy
