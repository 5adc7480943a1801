#pragma once

#include <cmath>
#include <cstdint>

// Vectors of four numbers, to calculate four pixels at the same time. The usual operators work on all four
// numbers, on any processor.

namespace tansy {

using Floats = float __attribute__((vector_size(16)));
using Ints = int32_t __attribute__((vector_size(16)));

inline Floats All(float value) { return Floats{value, value, value, value}; }
inline Floats Least(Floats a, Floats b) { return a < b ? a : b; }
inline Floats Most(Floats a, Floats b) { return a > b ? a : b; }
inline Floats Within(float low, Floats value, float high) { return Least(Most(value, All(low)), All(high)); }
inline Floats Positive(Floats value) { return Most(value, -value); }
inline Floats Root(Floats value) {
  return Floats{std::sqrt(value[0]), std::sqrt(value[1]), std::sqrt(value[2]), std::sqrt(value[3])};
}

}  // namespace tansy
