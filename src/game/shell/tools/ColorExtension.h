#pragma once

#include "base/Vectors.h"

namespace tansy {

/// Creates a colour from another colour. `Color` has the same functions. Unused by this game.
class ColorExtension {
 public:
  static Color GetNewColorWithDifferentAlpha(Color color, float alpha) { return color.WithAlpha(alpha); }
};

}  // namespace tansy
