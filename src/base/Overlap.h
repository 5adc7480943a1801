#pragma once

#include <algorithm>

#include "base/Vectors.h"

namespace tansy {

/// How far two areas lie over one another; negative when they don't.
inline float Overlap(const Area& a, const Area& b) {
  return std::min(std::min(a.Right(), b.Right()) - std::max(a.x, b.x),
                  std::min(a.Top(), b.Top()) - std::max(a.y, b.y));
}

}  // namespace tansy
