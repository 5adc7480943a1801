#pragma once

#include "base/Vectors.h"

namespace tansy {

/// Returns a copy of a colour with another opacity, like `Color::WithAlpha`. Unused by this game.
class ColorExtension {
 public:
  static Color GetNewColorWithDifferentAlpha(Color color, float alpha) { return color.WithAlpha(alpha); }
};

}  // namespace tansy
