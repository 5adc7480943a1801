#pragma once

#include <cstdint>
#include <utility>

#include "base/Vectors.h"

namespace tansy {

/// The run's random source: one seed feeds every draw, so that a run can be
/// played again. A test or a full run without a window sets the seed.
class Random {
 public:
  static void Seed(uint64_t seed);

  static uint64_t Bits();
  /// Both ends included; the ends may come in either order.
  static int32_t Int(int32_t min, int32_t max);
  static int64_t Long(int64_t min, int64_t max);
  /// 0 up to and without `count`; a count below 1 raises a RangeError.
  static int32_t Index(size_t count);
  /// 0 up to and without 1.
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
