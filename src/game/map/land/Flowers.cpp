/*
 * Draws flowers into a sketch in two ways: scattered at random over a rectangle, or set at even
 * distances along a smoothed line. Both ask for the state of their area first and draw nothing if
 * it is too early or no kinds are given. The scattered flowers keep clear of a path, and the row
 * can take its bend from the terrace's edge.
 */
#include "game/map/land/Flowers.h"

#include <algorithm>

#include "game/map/land/Footpath.h"
#include "game/map/land/SoftCurve.h"
#include "game/map/land/Terrace.h"

namespace tansy {

COMPONENT(Meadow)
MEMBERS_OF(Meadow, area_, kinds_, count_, height_, seed_, path_)
COMPONENT(FlowerRow)
MEMBERS_OF(FlowerRow, way_, followsEdge_, kinds_, step_, height_, from_)

void Meadow::Draw(Sketch& sketch) const {
  if (IsOld() || kinds_.empty()) return;
  struct Flower {
    Vec2 place;
    size_t kind;
    float height;
  };
  Scatter scatter(static_cast<uint32_t>(seed_));
  std::vector<Flower> flowers;
  const int32_t count = AreaState() == GroundState::Finished ? count_ : count_ / 3;
  for (int32_t i = 0; i < count; ++i) {
    const Flower flower{{area_.x + area_.z * scatter.Unit(), area_.y + area_.w * scatter.Unit()},
                        scatter.Index(kinds_.size()),
                        height_ * scatter.Between(0.8f, 1.3f)};
    // A flower that falls on the path is dropped, not moved, so fewer than `count` may appear. Its
    // random numbers are used up before this test, so a changed path doesn't shift the other
    // flowers.
    if (!path_ || !path_->Covers(flower.place, 0.15f)) flowers.push_back(flower);
  }
  // Draw from back to front.
  std::ranges::sort(flowers, std::greater<>(), [](const Flower& flower) { return flower.place.y; });
  for (const Flower& flower : flowers) sketch.Picture(kinds_[flower.kind], flower.place, flower.height);
}

void FlowerRow::Draw(Sketch& sketch) const {
  if (AreaState() < from_ || kinds_.empty()) return;
  std::vector<Vec3> way;
  for (const Vec2 point : way_) way.emplace_back(point, 0);
  const std::vector<Vec3> points = SoftCurve(way, 0.05f);
  float left = 0;
  size_t kind = 0;
  for (size_t i = 0; i < points.size(); ++i) {
    if (i > 0) left -= glm::distance(points[i], points[i - 1]);
    if (left > 0) continue;
    // Add to the remainder instead of setting it, so that overshoot doesn't build up. With a step
    // of 0.43 and points 0.05 apart, the ninth point leaves -0.02, and the next gap starts from
    // 0.41.
    left += step_;
    const float bend = followsEdge_ ? Terrace::EdgeBendAt(points[i].x) : 0;
    sketch.Picture(kinds_[kind++ % kinds_.size()], Vec2(points[i]) + Vec2(0, bend), height_);
  }
}

}  // namespace tansy
