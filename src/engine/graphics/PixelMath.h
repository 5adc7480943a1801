#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "base/Vectors.h"

// Arithmetic on pixels in the format of painters: alpha, red, green and blue from the highest byte to the
// lowest, with colours multiplied by alpha. Each step handles two channels together. A "share" is a fraction
// given as a whole number from 0 to 256, so that a full share changes nothing. All results are rounded, so
// that white stays white under any number of layers.

namespace tansy::pixels {

using Word = uint32_t;
constexpr Word Pairs = 0x00FF00FF, Halves = 0x00800080;

/// Converts a byte from 0 to 255 into a share from 0 to 256.
inline Word ToShare(Word byte) { return byte + (byte >> 7); }

inline Word Scale(Word pixel, Word share) {
  return (((pixel & Pairs) * share + Halves) >> 8 & Pairs) |
         (((pixel >> 8 & Pairs) * share + Halves) & ~Pairs);
}
inline Word Between(Word a, Word b, Word shareOfB) {
  const Word shareOfA = 256 - shareOfB;
  return (((a & Pairs) * shareOfA + (b & Pairs) * shareOfB + Halves) >> 8 & Pairs) |
         (((a >> 8 & Pairs) * shareOfA + (b >> 8 & Pairs) * shareOfB + Halves) & ~Pairs);
}
inline Word Over(Word below, Word above) { return above + Scale(below, 256 - ToShare(above >> 24)); }

/// Changes the saturation and brightness of a colour by mixing it with its grey. `grey` and `color` are the
/// shares of the grey and of the colour itself. 256 is a full share.
struct ToneShares {
  int32_t grey = 0, color = 256;

  ToneShares() = default;
  ToneShares(float saturation, float value)
      : grey(static_cast<int32_t>(std::lround((1 - saturation) * value * 256))),
        color(static_cast<int32_t>(std::lround(saturation * value * 256))) {}
  bool IsPlain() const { return grey == 0 && color == 256; }
};

/// Returns a colour multiplied by its alpha, as whole numbers from 0 to 255: blue, green, red, alpha.
inline Vec4 ToBytes(Color color) {
  // NaN becomes 0.
  const auto part = [](float value) { return value > 0 ? std::min(value, 1.0f) : 0.0f; };
  const float alpha = part(color.a) * 255;
  return {std::round(part(color.b) * alpha), std::round(part(color.g) * alpha),
          std::round(part(color.r) * alpha), std::round(alpha)};
}
inline Word ToPixel(Color color) {
  const Vec4 bytes = ToBytes(color);
  return static_cast<Word>(bytes.x) | static_cast<Word>(bytes.y) << 8 | static_cast<Word>(bytes.z) << 16 |
         static_cast<Word>(bytes.w) << 24;
}

}  // namespace tansy::pixels
