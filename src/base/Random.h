#pragma once

#include <cstdint>
#include <utility>

#include "base/Vectors.h"

namespace tansy {

/// The game's source of random numbers. All numbers follow from one seed, so that a game session can be
/// repeated.
class Random {
 public:
  static void Seed(uint64_t seed);

  static uint64_t Bits();
  /// Returns a number between `min` and `max`, both inclusive. Their order doesn't matter.
  static int32_t Int(int32_t min, int32_t max);
  static int64_t Long(int64_t min, int64_t max);
  /// Returns an index from 0 to `count` - 1. Raises a RangeError if `count` is 0.
  static int32_t Index(size_t count);
  /// Returns a number from 0, inclusive, to 1, exclusive.
  static double Unit();
  static float Real(float min, float max);
  static Vec2 InUnitCircle();
  static Vec3 InUnitSphere();

  template <class List>
  static void Shuffle(List& list) {
    for (size_t i = list.size(); i > 1; --i) std::swap(list[i - 1], list[Index(i)]);
  }
};

}  // namespace tansy
