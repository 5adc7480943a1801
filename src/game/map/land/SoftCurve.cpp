/*
 * Joins each pair of neighbouring points by a cubic piece of a Catmull-Rom curve and samples it,
 * with the width treated as a third coordinate.
 */
#include "game/map/land/SoftCurve.h"

#include <algorithm>

namespace tansy {

std::vector<Vec3> SoftCurve(const std::vector<Vec3>& through, float step) {
  std::vector<Vec3> points;
  for (size_t i = 0; i + 1 < through.size(); ++i) {
    // The first and last pair lack an outer neighbour, so the end point itself stands in for it.
    const Vec3 a = through[i > 0 ? i - 1 : 0], b = through[i], c = through[i + 1],
               d = through[std::min(through.size() - 1, i + 2)];
    const int count = std::max(2, static_cast<int>(glm::distance(Vec2(b), Vec2(c)) / step));
    for (int k = 0; k < count; ++k) {
      const float t = static_cast<float>(k) / static_cast<float>(count);
      points.push_back(0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * (t * t) +
                               (3.0f * b - a - 3.0f * c + d) * (t * t * t)));
    }
  }
  // `t` stays below 1, so each piece leaves its end to the next piece as a start. The very last
  // point has to be added here, and a single given point is returned as it is.
  if (!through.empty()) points.push_back(through.back());
  return points;
}

}  // namespace tansy
