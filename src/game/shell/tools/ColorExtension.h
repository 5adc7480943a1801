#pragma once

#include "base/Vectors.h"

namespace tansy {

/// Changes the opacity of a colour, like `Color::WithAlpha`. Unused by this game.
class ColorExtension {
 public:
  static Color GetNewColorWithDifferentAlpha(Color color, float alpha) { return color.WithAlpha(alpha); }
};

}  // namespace tansy
