/*
 * Builds a fence between two x positions into a sketch once, on creation, and then paints that
 * sketch. The length is split into equal fields, with rails across each field and a picket at each
 * border, both ends included. Heights count from the terrace's bent edge, so the fence follows the
 * hill. One generator is passed through the drawing methods, so the order of its calls decides
 * which parts of a ruined fence are missing or tilted.
 */
#include "game/map/land/PicketFence.h"

#include <algorithm>
#include <cmath>

#include "game/map/land/Terrace.h"

namespace tansy {

COMPONENT(PicketFence)
MEMBERS_OF(PicketFence, from_, to_, ruined_)

namespace {

constexpr float Gap = 0.3f;

}  // namespace

void PicketFence::Paint(Painter& painter) {
  TintOwn(painter);
  sketch_.Paint(painter);
}

void PicketFence::Draw() {
  sketch_.Clear();
  // Rounding to whole fields puts a picket exactly at both ends. A length of 2 gives 2 / 0.3 =
  // 6.67, so 7 fields about 0.286 wide and 8 pickets.
  const int count = std::max(1, static_cast<int>(std::lround((to_ - from_) / Gap)));
  const float width = (to_ - from_) / static_cast<float>(count);
  const BoxStyle wood{.top = ruined_ ? Hex(0xcdc0a9) : Hex(0xfffdf4),
                      .bottom = ruined_ ? Hex(0x968971) : Hex(0xe3d6be)};
  Scatter scatter(static_cast<uint32_t>(std::lround(from_ * 7) + 100));
  for (int i = 0; i < count; ++i)
    DrawRails(scatter, wood, from_ + width * (static_cast<float>(i) + 0.5f), width);
  for (int i = 0; i <= count; ++i) DrawPicket(scatter, wood, from_ + width * static_cast<float>(i));
  if (!ruined_) return;
  for (int i = 0; i < 4; ++i) {
    const float x = from_ + (to_ - from_) * (static_cast<float>(i) + 0.5f) / 4;
    sketch_.Picture(i % 2 ? "🌿" : "🌾", {x, Terrace::EdgeBendAt(x) - 0.03f}, scatter.Between(0.4f, 0.6f),
                    {.mirrored = scatter.Unit() > 0.5f, .tint = Hex(0xb7b277), .saturation = 0.75f});
  }
}

void PicketFence::DrawRails(Scatter& scatter, const BoxStyle& wood, float x, float width) {
  // The edge is an arc of radius 13, whose slope at `x` has the sine x / 13. The number must match
  // `Radius` in Terrace.cpp, or the rails no longer run along the edge. The clamp keeps `asin`
  // defined beyond the arc.
  const float slope = glm::degrees(std::asin(std::clamp(x / 13, -1.0f, 1.0f)));
  BoxStyle rail = wood;
  rail.shadow = Hex(0x4a2812, 0.25f);
  rail.shadowOffset = {0, -0.03f};
  rail.shadowBlur = 0.04f;
  for (const float height : {0.2f, 0.46f}) {
    if (ruined_ && scatter.Unit() < 0.45f) continue;
    const float askew = ruined_ ? scatter.Between(-9, 9) : 0;
    sketch_.Box({x, height + Terrace::EdgeBendAt(x)}, {width + 0.04f, 0.09f}, rail,
                {.degrees = slope + askew});
  }
}

void PicketFence::DrawPicket(Scatter& scatter, const BoxStyle& wood, float x) {
  BoxStyle picket = wood;
  if (ruined_) {
    if (scatter.Unit() < 0.3f) return;
    picket.radius = 0.05f;
    sketch_.Box({x, Terrace::EdgeBendAt(x)}, {0.16f, scatter.Between(0.35f, 0.73f)}, picket,
                {.degrees = scatter.Between(-14, 14)});
    return;
  }
  picket.radius = 0.08f;
  picket.border = Hex(0xc9b89a);
  picket.borderWidth = 0.015f;
  picket.shadow = Hex(0x2c4a1c, 0.31f);
  picket.shadowOffset = {0.03f, -0.04f};
  picket.shadowBlur = 0.06f;
  sketch_.Box({x, Terrace::EdgeBendAt(x)}, {0.165f, 0.72f}, picket);
}

}  // namespace tansy
