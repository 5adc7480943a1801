#pragma once

#include "base/Vectors.h"

namespace tansy {

/// Converts numbers to colours. Unused by this game.
class ColorUtil {
 public:
  /// Converts 0xRRGGBB to an opaque colour.
  static constexpr Color HexToColor(int hexVal) {
    const auto part = [hexVal](int shift) { return static_cast<float>(hexVal >> shift & 0xFF) / 255; };
    return {part(16), part(8), part(0), 1};
  }
};

}  // namespace tansy
