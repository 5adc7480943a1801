#include "engine/tween/Curve.h"

#include <algorithm>
#include <cmath>

namespace tansy {

namespace {

float Steepness(Vec2 a, Vec2 b) { return b.x > a.x ? (b.y - a.y) / (b.x - a.x) : 0; }

/// Returns the slope at a key: 0 if the curve has a peak or a low there, or is flat on one side. Otherwise it
/// lies between the slopes on both sides, nearer to the flatter one, so that the curve doesn't overshoot.
float SlopeAt(const std::vector<Vec2>& keys, size_t key) {
  if (key == 0) return Steepness(keys[0], keys[1]);
  if (key + 1 == keys.size()) return Steepness(keys[key - 1], keys[key]);
  const float before = Steepness(keys[key - 1], keys[key]);
  const float after = Steepness(keys[key], keys[key + 1]);
  return before * after > 0 ? 2 * before * after / (before + after) : 0;
}

}  // namespace

Curve::Curve(std::vector<Vec2> keys) : keys_(std::move(keys)) {
  std::stable_sort(keys_.begin(), keys_.end(), [](Vec2 a, Vec2 b) { return a.x < b.x; });
}

float Curve::Evaluate(float time) const {
  if (keys_.empty()) return 0;
  const auto after =
      std::upper_bound(keys_.begin(), keys_.end(), time, [](float t, Vec2 key) { return t < key.x; });
  if (after == keys_.begin()) return keys_.front().y;
  if (after == keys_.end()) return keys_.back().y;
  const size_t next = static_cast<size_t>(after - keys_.begin());
  const Vec2 a = keys_[next - 1], b = keys_[next];
  const float span = b.x - a.x, t = (time - a.x) / span;
  const float bend = t * (1 - t);
  const float leaving = SlopeAt(keys_, next - 1) * span, arriving = SlopeAt(keys_, next) * span;
  return std::lerp(a.y, b.y, t * t * (3 - 2 * t)) + bend * ((1 - t) * leaving - t * arriving);
}

}  // namespace tansy
