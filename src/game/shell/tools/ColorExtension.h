#pragma once

#include "base/Vectors.h"

namespace tansy {

class ColorExtension {
 public:
  static Color GetNewColorWithDifferentAlpha(Color color, float alpha) { return color.WithAlpha(alpha); }
};

}  // namespace tansy
