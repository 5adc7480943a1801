#pragma once

#include "base/Vectors.h"

namespace tansy {

/// Colours from numbers. Nothing in this game calls it.
class ColorUtil {
 public:
  /// 0xRRGGBB, opaque.
  static constexpr Color HexToColor(int hexVal) {
    const auto part = [hexVal](int shift) { return static_cast<float>(hexVal >> shift & 0xFF) / 255; };
    return {part(16), part(8), part(0), 1};
  }
};

}  // namespace tansy
