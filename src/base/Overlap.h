#pragma once

#include <algorithm>

#include "base/Vectors.h"

namespace tansy {

/// Returns how far two areas overlap, in the direction in which they overlap
/// less. Negative if they are apart.
inline float Overlap(const Area& a, const Area& b) {
  return std::min(std::min(a.Right(), b.Right()) - std::max(a.x, b.x),
                  std::min(a.Top(), b.Top()) - std::max(a.y, b.y));
}

}  // namespace tansy
