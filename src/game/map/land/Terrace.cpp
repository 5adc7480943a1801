/*
 * Draws a terrace from two large discs of the same size: one of earth, lowered by the height of
 * the wall, and one of grass in front of it. The strip of earth that stays visible below the grass
 * is filled with rows of stones. Everything is clipped to one rounded box, which cuts the discs
 * down to the terrace's width and depth. One generator serves first the wall and then the grass,
 * so a change to the number of stones also moves the tufts and blades. `EdgeBendAt` describes the
 * lower arc of the grass disc, and flowers and fences use it too.
 */
#include "game/map/land/Terrace.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace tansy {

COMPONENT(Terrace)
MEMBERS_OF(Terrace, depth_, wall_, halfWidth_, crest_, seed_)

namespace {

/// The front edge of each terrace is an arc of a circle with this radius, so that the hill looks round.
constexpr float Radius = 13;

struct Grass {
  // `back` and `front` colour the ground, `lip` and `lipLow` the tufts at the edge, and `rim` the
  // border line. The soft patches reuse `rim` and `lip`, the blades `lipLow`.
  Color back, front, lip, lipLow, rim;
};
/// Colours of the grass, indexed by `GroundState`.
constexpr std::array<Grass, 4> Grasses = {{
    {Hex(0xc9d1bb), Hex(0xa6b19b), Hex(0x8f9a83), Hex(0x76826c), Hex(0xdbe2cd)},
    {Hex(0xcfc58b), Hex(0xaea368), Hex(0x9a9058), Hex(0x7f7647), Hex(0xe0d8a4)},
    {Hex(0xc3e07c), Hex(0x93c558), Hex(0x80b24c), Hex(0x68983c), Hex(0xdcef9f)},
    {Hex(0xbfe874), Hex(0x86cd50), Hex(0x74bf45), Hex(0x5aa636), Hex(0xdcf59c)},
}};

struct Stone {
  Color top, bottom;
};
// `DrawWall` picks by the size of the list, so this list and `OldStones` may differ in length, but
// neither may be empty.
constexpr std::array<Stone, 4> Stones = {{{Hex(0xf0c892), Hex(0xd8a368)},
                                          {Hex(0xe6b67e), Hex(0xc48c56)},
                                          {Hex(0xf3d2a2), Hex(0xdcae76)},
                                          {Hex(0xdba873), Hex(0xb87f4e)}}};
constexpr std::array<Stone, 3> OldStones = {
    {{Hex(0xcbbba2), Hex(0xa8967c)}, {Hex(0xbdac92), Hex(0x98866c)}, {Hex(0xd3c4ac), Hex(0xb0a086)}}};

}  // namespace

// At x = 5 the edge lies 13 - sqrt(169 - 25) = 1 higher than in the middle. Beyond the radius,
// `max` keeps the root at 0 and the result stays 13.
float Terrace::EdgeBendAt(float x) { return Radius - std::sqrt(std::max(0.0f, Radius * Radius - x * x)); }

void Terrace::Draw(Sketch& sketch) const {
  Scatter scatter(static_cast<uint32_t>(seed_));
  // All four corners of the clip are rounded by `crest_`. Reaching this far down keeps the lower
  // roundings below the wall: by default `low` is -5.7, the roundings end at -2.7 and the wall's
  // foot is at -1.5.
  const float low = -wall_ - 1.2f - crest_;
  sketch.BeginInside({0, (depth_ + low) / 2}, {2 * halfWidth_, depth_ - low}, crest_);
  DrawWall(sketch, scatter);
  DrawGrass(sketch, scatter);
  sketch.EndInside();
}

void Terrace::DrawWall(Sketch& sketch, Scatter& scatter) const {
  const Vec2 hill(2 * Radius, 2 * Radius);
  const bool isLocked = AreaState() == GroundState::Locked;
  const Color earth = isLocked ? Hex(0x85705a) : Hex(0xa26a40);
  sketch.Box({0, -wall_}, hill,
             {.top = earth,
              .bottom = earth,
              .radius = Radius,
              .shadow = Hex(0x244816, 0.6f),
              .shadowOffset = {0, -0.28f},
              .shadowBlur = 0.5f});
  // The default wall of 1.5 gives 3.75, so 4 rows, each 0.375 high.
  const int rows = std::max(1, static_cast<int>(std::lround(wall_ / 0.4f)));
  const float height = wall_ / static_cast<float>(rows);
  // Each row begins at its own random offset, so that the joints don't form straight lines up the
  // wall.
  for (int row = 0; row < rows; ++row)
    for (float x = -halfWidth_ + scatter.Unit() * 0.5f; x < halfWidth_;) {
      const float width = scatter.Between(0.6f, 1.2f), middle = x + width / 2;
      const float slope = std::asin(std::clamp(middle / Radius, -1.0f, 1.0f));
      const Stone& stone =
          isLocked ? OldStones[scatter.Index(OldStones.size())] : Stones[scatter.Index(Stones.size())];
      sketch.Box({middle, -wall_ + 0.05f + static_cast<float>(row) * height + EdgeBendAt(middle)},
                 {width - 0.07f, height - 0.05f}, {.top = stone.top, .bottom = stone.bottom, .radius = 0.13f},
                 {.degrees = glm::degrees(slope)});
      // A tilted stone takes up less room sideways than its width, and a full step would open
      // gaps. Near x = 5 the cosine is 12 / 13, so a stone 1 wide moves `x` by about 0.92.
      x += width * std::cos(slope);
    }
}

void Terrace::DrawGrass(Sketch& sketch, Scatter& scatter) const {
  const Grass& grass = Grasses[static_cast<size_t>(AreaState())];
  // Draw tufts of grass that hang over the wall and hide its hard upper edge.
  for (float x = -halfWidth_; x < halfWidth_; x += 0.4f) {
    const float size = scatter.Between(0.6f, 0.9f);
    sketch.Oval({x, EdgeBendAt(x) + 0.05f - scatter.Unit() * 0.12f}, {size, size},
                {.top = grass.lip,
                 .bottom = grass.lipLow,
                 .shadow = Hex(0x5a321c, 0.44f),
                 .shadowOffset = {0, -0.1f},
                 .shadowBlur = 0.14f});
  }
  // The grass has to come after the tufts, because it covers their upper parts and leaves just the
  // lower ones hanging over the edge.
  sketch.Box({0, 0}, {2 * Radius, 2 * Radius},
             {.top = grass.front,
              .bottom = grass.front,
              .radius = Radius,
              .border = grass.rim,
              .borderWidth = 0.07f});
  // Paint the back of the grass in the brighter colour `grass.back`, which fades out towards the front.
  sketch.Box({0, 1.6f}, {2 * halfWidth_, depth_ - 1}, {.top = grass.back, .bottom = grass.back.WithAlpha(0)});
  for (int i = 0; i < 14; ++i) {
    const Vec2 place(scatter.Between(-4.8f, 4.8f), scatter.Between(0.12f, 0.7f) * depth_);
    const float size = scatter.Between(1.4f, 3.2f);
    const Color soft = i % 2 ? grass.rim.WithAlpha(0.4f) : grass.lip.WithAlpha(0.3f);
    sketch.Ellipse(place, {size, size * 0.45f},
                   {.top = soft, .bottom = soft.WithAlpha(0), .gradient = Gradient::Outwards});
  }
  for (int i = 0; i < 30; ++i) {
    const Vec2 place(scatter.Between(-4.9f, 4.9f), scatter.Between(0.05f, 0.72f) * depth_);
    const Color blade = grass.lipLow.WithAlpha(0.69f);
    // The three blades spread from one foot, because a box turns about the middle of its lower
    // side by default.
    for (const float degrees : {-26.0f, 0.0f, 26.0f})
      sketch.Box(place, {0.055f, degrees == 0 ? 0.24f : 0.16f},
                 {.top = blade, .bottom = blade, .radius = 0.027f}, {.degrees = degrees});
  }
}

}  // namespace tansy
