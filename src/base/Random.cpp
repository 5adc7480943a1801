#include "base/Random.h"

#include <array>
#include <bit>
#include <random>

#include "base/Errors.h"
#include "base/RunState.h"

namespace tansy {

namespace {

/// The generator xoshiro256**: small, fast, and random in all of its bits.
struct Source {
  std::array<uint64_t, 4> state;

  Source() {
    std::random_device device;
    Seed(uint64_t{device()} << 32 | device());
  }
  void Seed(uint64_t seed) {
    // Mixes the bits of the seed, so that small seeds, too, give a state with random bits everywhere.
    for (uint64_t& part : state) {
      uint64_t mixed = seed += 0x9E3779B97F4A7C15;
      mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
      mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
      part = mixed ^ mixed >> 31;
    }
  }
  uint64_t Next() {
    const uint64_t result = std::rotl(state[1] * 5, 7) * 9;
    const uint64_t shifted = state[1] << 17;
    state[2] ^= state[0];
    state[3] ^= state[1];
    state[1] ^= state[2];
    state[0] ^= state[3];
    state[2] ^= shifted;
    state[3] = std::rotl(state[3], 45);
    return result;
  }
};

RunState<Source> Draws;

/// Returns a number from 0 to `most`, inclusive, each equally likely.
uint64_t UpTo(uint64_t most) {
  const uint64_t mask = ~uint64_t{0} >> std::countl_zero(most | 1);
  uint64_t drawn;
  do drawn = Draws->Next() & mask;
  while (drawn > most);
  return drawn;
}

}  // namespace

void Random::Seed(uint64_t seed) { Draws->Seed(seed); }
uint64_t Random::Bits() { return Draws->Next(); }

int32_t Random::Int(int32_t min, int32_t max) { return static_cast<int32_t>(Long(min, max)); }

int64_t Random::Long(int64_t min, int64_t max) {
  if (min > max) std::swap(min, max);
  return static_cast<int64_t>(static_cast<uint64_t>(min) +
                              UpTo(static_cast<uint64_t>(max) - static_cast<uint64_t>(min)));
}

int32_t Random::Index(size_t count) {
  if (count < 1) throw RangeError("There is nothing to draw from.");
  return static_cast<int32_t>(UpTo(count - 1));
}

double Random::Unit() { return static_cast<double>(Draws->Next() >> 11) * 0x1p-53; }
float Random::Real(float min, float max) { return min + (max - min) * static_cast<float>(Unit()); }

// Values in braces are calculated in order. So x is generated before y with every compiler, and the same seed
// gives the same points.
Vec2 Random::InUnitCircle() {
  for (;;)
    if (const Vec2 point{Real(-1, 1), Real(-1, 1)}; point.x * point.x + point.y * point.y <= 1) return point;
}

Vec3 Random::InUnitSphere() {
  for (;;)
    if (const Vec3 p{Real(-1, 1), Real(-1, 1), Real(-1, 1)}; p.x * p.x + p.y * p.y + p.z * p.z <= 1) return p;
}

}  // namespace tansy
