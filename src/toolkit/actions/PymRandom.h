#pragma once

#include <cstdint>
#include <span>

namespace tansy::Tamsinkit::Actions {

/// A source of random numbers for effects. It has a seed of its own and is separate from `Random`, so that
/// effects don't change which numbers the game gets next. Unused by this game.
class PymRandom {
 public:
  static void Randomize(int seed);
  /// Returns a number from `min` to `max`, both inclusive.
  static int GetRandomInt(int min, int max);
  static int Next();
  /// Returns a number below `max`: `Next(3)` returns 0, 1 or 2, and `Next(1, 3)` returns 1 or 2.
  static int Next(int max) { return Next(0, max); }
  static int Next(int min, int max);
  static double NextDouble();
  static float GetRandomFloat(float min, float max) {
    return min + (max - min) * static_cast<float>(NextDouble());
  }
  static float Float_0_1();
  static float Float_Minus1_1() { return static_cast<float>(2 * NextDouble() - 1); }
};

/// A small random generator (xorshift with 128 bits of state). The same seed gives the same numbers on every
/// device. Unused by this game.
class PymFastRandom {
 public:
  static constexpr double REAL_UNIT_INT = 1.0 / 2147483648.0;
  static constexpr double REAL_UNIT_UINT = 1.0 / 4294967296.0;
  static constexpr uint32_t Y = 842502087, Z = 3579807591, W = 273326509;

  /// Creates a generator that is seeded from the clock.
  PymFastRandom();
  explicit PymFastRandom(int seed) { Reinitialise(seed); }
  void Reinitialise(int seed);

  int Next();
  int Next(int upperBound);
  int Next(int lowerBound, int upperBound);
  double NextDouble() { return REAL_UNIT_INT * NextInt(); }
  uint32_t NextUInt();
  int NextInt() { return static_cast<int>(NextUInt() & 0x7FFFFFFF); }
  void NextBytes(std::span<uint8_t> buffer);
  bool NextBool();

 private:
  uint32_t x = 0, y = Y, z = Z, w = W;
  uint32_t bitBuffer = 0, bitMask = 1;
};

}  // namespace tansy::Tamsinkit::Actions
