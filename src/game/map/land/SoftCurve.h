#pragma once

#include <vector>

#include "base/Vectors.h"

namespace tansy {

/// Returns points on a smooth curve through all given points, about `step` apart. Each has x, y and a width
/// that changes smoothly as well.
std::vector<Vec3> SoftCurve(const std::vector<Vec3>& through, float step);

}  // namespace tansy
