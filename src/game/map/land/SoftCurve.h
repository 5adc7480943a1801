#pragma once

#include <vector>

#include "base/Vectors.h"

namespace tansy {

/// Points along a soft curve through all that are given, about so far apart: x, y, and a width that
/// changes on the way.
std::vector<Vec3> SoftCurve(const std::vector<Vec3>& through, float step);

}  // namespace tansy
