/*
 * Turns each path into a dense list of round steps once, on creation, and uses this list both to
 * paint the path and to test whether a point lies on it. Painting goes layer by layer over all
 * paths and places, so that their sand flows together where they meet and no edge cuts through it.
 * Before `OnCreate` has filled the list, `Covers` finds only the round places.
 */
#include "game/map/land/Footpath.h"

#include <algorithm>
#include <cmath>

#include "game/map/land/SoftCurve.h"

namespace tansy {

COMPONENT(Footpath)
MEMBERS_OF(Footpath, ways_, places_)

namespace {

constexpr float Rim = 0.12f;

BoxStyle Plain(Color color) { return {.top = color, .bottom = color}; }

}  // namespace

void Footpath::OnCreate() {
  LandPart::OnCreate();
  for (const std::vector<Vec3>& way : ways_) {
    const std::vector<Vec3> points = SoftCurve(way, 0.13f);
    for (size_t i = 0; i < points.size(); ++i) {
      // Take the direction from two points before to two points after, which evens out small
      // bends. At the ends of the path, the indices stop at the first and last point.
      const Vec2 ahead = Vec2(points[std::min(points.size() - 1, i + 2)]) - Vec2(points[i < 2 ? 0 : i - 2]);
      const float length = glm::length(ahead);
      // The player looks at the ground at an angle. A path that runs sideways therefore looks half as wide as
      // a path that runs up.
      const float upright = length > 0 ? std::abs(ahead.y) / length : 1;
      // A path straight up keeps its full width, a sideways one 0.52 of it. At 45 degrees
      // `upright` is 0.71 and the factor 0.86.
      steps_.push_back({Vec2(points[i]), points[i].z * (0.52f + 0.48f * upright)});
    }
  }
}

bool Footpath::Covers(Vec2 point, float margin) const {
  const auto isNear = [&](const Step& step) {
    return glm::distance(step.place, point) < step.width / 2 + margin;
  };
  const auto isInside = [&](const Vec4& place) {
    // Dividing by the half axes, each widened by `margin`, turns the ellipse into a circle of
    // radius 1.
    return glm::length((point - Vec2(place)) / (Vec2(place.z, place.w) / 2.0f + margin)) < 1;
  };
  return std::ranges::any_of(steps_, isNear) || std::ranges::any_of(places_, isInside);
}

void Footpath::Draw(Sketch& sketch) const {
  const Color edge = IsOld() ? Hex(0xb3a27c) : Hex(0xd9b075), sand = IsOld() ? Hex(0xd3c6a4) : Hex(0xf7e2b4),
              light = IsOld() ? Hex(0xe0d6bb) : Hex(0xfdf0cf);
  const auto drawPlaces = [&](float grown, Color color) {
    for (const Vec4& place : places_)
      sketch.Ellipse(Vec2(place), Vec2(place.z, place.w) + grown, Plain(color));
  };
  for (const Step& step : steps_)
    sketch.Oval(step.place - Vec2(0, 0.06f), Vec2(step.width + 2 * Rim), Plain(edge));
  drawPlaces(0.3f, edge);
  for (const Step& step : steps_) sketch.Oval(step.place, Vec2(step.width), Plain(sand));
  drawPlaces(0, sand);
  drawPlaces(-1.5f, light);
  drawPlaces(-1.7f, sand);
  Scatter scatter(static_cast<uint32_t>(steps_.size()));
  // The condition adds to `i`, because `size() - 2` would wrap round to a huge number for an empty
  // list.
  for (size_t i = 2; i + 2 < steps_.size(); i += 4) {
    const Step& step = steps_[i];
    const float size = scatter.Between(0.14f, 0.34f);
    const Vec2 aside(scatter.Between(-0.3f, 0.3f) * step.width, scatter.Between(-0.15f, 0.15f) * step.width);
    sketch.Oval(step.place + aside, {size, size * 0.6f},
                Plain(scatter.Unit() > 0.4f ? light : edge.WithAlpha(0.44f)));
  }
}

}  // namespace tansy
