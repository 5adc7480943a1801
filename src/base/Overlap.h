#pragma once

#include <algorithm>

#include "base/Vectors.h"

namespace tansy {

/// Returns how far two areas overlap horizontally or vertically, whichever is less. Negative if there is a
/// gap between them.
inline float Overlap(const Area& a, const Area& b) {
  return std::min(std::min(a.Right(), b.Right()) - std::max(a.x, b.x),
                  std::min(a.Top(), b.Top()) - std::max(a.y, b.y));
}

}  // namespace tansy
