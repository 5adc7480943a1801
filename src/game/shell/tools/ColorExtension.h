#pragma once

#include "base/Vectors.h"

namespace tansy {

/// Makes colours from other colours, as `Color` does. Unused by this game.
class ColorExtension {
 public:
  static Color GetNewColorWithDifferentAlpha(Color color, float alpha) { return color.WithAlpha(alpha); }
};

}  // namespace tansy
