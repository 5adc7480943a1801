#pragma once

#include <algorithm>

#include "base/Vectors.h"

namespace tansy {

/// Returns the horizontal or the vertical overlap of two areas, whichever is smaller. Negative if the areas
/// are apart.
inline float Overlap(const Area& a, const Area& b) {
  return std::min(std::min(a.Right(), b.Right()) - std::max(a.x, b.x),
                  std::min(a.Top(), b.Top()) - std::max(a.y, b.y));
}

}  // namespace tansy
