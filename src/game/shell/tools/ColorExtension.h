#pragma once

#include "base/Vectors.h"

namespace tansy {

/// Colours made from colours. Nothing in this game calls it: `Color` does the same.
class ColorExtension {
 public:
  static Color GetNewColorWithDifferentAlpha(Color color, float alpha) { return color.WithAlpha(alpha); }
};

}  // namespace tansy
