#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "base/Vectors.h"

// Arithmetic on pixels as the painter holds them: alpha, red, green and blue from
// the highest byte to the lowest, colours multiplied by alpha. Two channels are
// worked on at a time; shares go from 0 to 256.

namespace tansy::pixels {

using Word = uint32_t;
constexpr Word Pairs = 0x00FF00FF;

inline Word AlphaOf(Word pixel) { return pixel >> 24; }
/// 0 to 255 as a share.
inline Word ToShare256(Word byte) { return byte + (byte >> 7); }

inline Word Scale(Word pixel, Word share) {
  return ((pixel & Pairs) * share >> 8 & Pairs) | ((pixel >> 8 & Pairs) * share & ~Pairs);
}
inline Word Between(Word a, Word b, Word shareOfB) {
  const Word shareOfA = 256 - shareOfB;
  return (((a & Pairs) * shareOfA + (b & Pairs) * shareOfB) >> 8 & Pairs) | (((a >> 8 & Pairs) * shareOfA + (b >> 8 & Pairs) * shareOfB) & ~Pairs);
}
/// Each channel by its own share.
inline Word Multiply(Word pixel, Word tint) {
  const auto channel = [&](int shift) { return ((pixel >> shift & 255) * ToShare256(tint >> shift & 255) >> 8) << shift; };
  return channel(0) | channel(8) | channel(16) | channel(24);
}
inline Word Over(Word below, Word above) { return above + Scale(below, 256 - ToShare256(AlphaOf(above))); }
inline Word AddLight(Word below, Word light) {
  const auto channel = [&](int shift) { return std::min<Word>((below >> shift & 255) + (light >> shift & 255), 255) << shift; };
  return 0xFF000000 | channel(0) | channel(8) | channel(16);
}

inline Word FromColor(Color color) {
  const auto byte = [](float value) { return static_cast<Word>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); };
  const float alpha = std::clamp(color.a, 0.0f, 1.0f);
  return byte(alpha) << 24 | byte(std::clamp(color.r, 0.0f, 1.0f) * alpha) << 16 | byte(std::clamp(color.g, 0.0f, 1.0f) * alpha) << 8 |
         byte(std::clamp(color.b, 0.0f, 1.0f) * alpha);
}

}  // namespace tansy::pixels
