#include "engine/graphics/Seams.h"

#include <cmath>

namespace tansy {

namespace {

/// Corners of two shapes that are less than this number of pixels apart count as the same corner.
constexpr float Slack = 0.02f;

bool Meet(Vec2 a, Vec2 b) { return std::abs(a.x - b.x) < Slack && std::abs(a.y - b.y) < Slack; }

size_t BucketAt(Vec2 point) {
  const auto whole = [](float value) {
    return static_cast<uint32_t>(static_cast<int32_t>(std::floor(value)));
  };
  return (whole(point.x) * 0x9E3779B1u ^ whole(point.y) * 0x85EBCA6Bu) >> 22;
}

}  // namespace

void Seams::Begin() {
  sides_.clear();
  newest_.fill(-1);
}

void Seams::Add(PaintFrame& frame, Vec2 from, Vec2 to) {
  PaintSide& own = frame.sides.back();
  const Vec2 middle = (from + to) * 0.5f;
  for (const Vec2 shift :
       {Vec2(-Slack, -Slack), Vec2(Slack, -Slack), Vec2(-Slack, Slack), Vec2(Slack, Slack)})
    for (int32_t i = newest_[BucketAt(middle + shift)]; i >= 0; i = sides_[static_cast<size_t>(i)].next) {
      Side& other = sides_[static_cast<size_t>(i)];
      // All shapes list their corners in the same direction of rotation. So if two shapes share a side, one
      // lists its corners in the opposite order of the other.
      if (other.isJoined || !Meet(other.from, to) || !Meet(other.to, from)) continue;
      other.isJoined = true;
      PaintSide& keeper = frame.sides[other.side];
      keeper.edge = PaintSide::Keeps;
      // Both sides get exactly the same line, so that no pixel belongs to both shapes or to neither.
      own = {-keeper.x, -keeper.y, -keeper.rest, PaintSide::Leaves};
      frame.shapes[other.shape].mostCover = frame.shapes.back().mostCover = 1;
      return;
    }
  int32_t& newest = newest_[BucketAt(middle)];
  sides_.push_back({from, to, frame.shapes.size() - 1, frame.sides.size() - 1, false, newest});
  newest = static_cast<int32_t>(sides_.size()) - 1;
}

}  // namespace tansy
