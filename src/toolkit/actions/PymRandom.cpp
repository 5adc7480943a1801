/*
 * Draws random numbers from two independent kinds of generator. The static functions of
 * `PymRandom` share one Mersenne Twister, so each draw affects what later callers get. Each
 * `PymFastRandom` object has its own state, which `NextUInt` advances and the other draws build
 * on.
 */
#include "toolkit/actions/PymRandom.h"

#include <random>

#include "base/Errors.h"
#include "base/RunState.h"
#include "engine/core/Clock.h"

namespace tansy::Tamsinkit::Actions {

namespace {

/// The random generator of `PymRandom`, seeded from the clock on first use.
struct Source : std::mt19937_64 {
  Source() : std::mt19937_64(static_cast<uint64_t>(Clock::UtcNow().Ticks())) {}
  int Draw(int min, int max) { return std::uniform_int_distribution(min, max)(*this); }
};
RunState<Source> Shared;

}  // namespace

void PymRandom::Randomize(int seed) { Shared->seed(static_cast<uint64_t>(seed)); }
int PymRandom::GetRandomInt(int min, int max) {
  if (max < min) throw RangeError("The upper bound lies below the lower one.");
  return Shared->Draw(min, max);
}
int PymRandom::Next() { return Shared->Draw(0, 0x7FFFFFFE); }
int PymRandom::Next(int min, int max) {
  if (max < min) throw RangeError("The upper bound lies below the lower one.");
  // The upper bound is exclusive. Equal bounds return `min`, because max - 1 would lie below it.
  return max > min ? Shared->Draw(min, max - 1) : min;
}
// The shift keeps 53 bits, as many as a double holds exactly, so the result stays below 1.
double PymRandom::NextDouble() { return static_cast<double>((*Shared)() >> 11) * 0x1p-53; }
// The largest draws round up to 1.0f, so 1 is a possible result.
float PymRandom::Float_0_1() { return static_cast<float>(Next() * 0x1p-31); }

PymFastRandom::PymFastRandom()
    : PymFastRandom(static_cast<int>(static_cast<int64_t>(Clock::RealTime() * 1000))) {}

// The fixed non-zero words keep the state from being all zero, even for seed 0; xorshift would
// then return only zeros.
void PymFastRandom::Reinitialise(int seed) {
  x = static_cast<uint32_t>(seed);
  y = Y;
  z = Z;
  w = W;
}

uint32_t PymFastRandom::NextUInt() {
  const uint32_t t = x ^ x << 11;
  x = y;
  y = z;
  z = w;
  return w = (w ^ w >> 19) ^ (t ^ t >> 8);
}

int PymFastRandom::Next() {
  int drawn;
  do drawn = NextInt();
  while (drawn == 0x7FFFFFFF);
  return drawn;
}

int PymFastRandom::Next(int upperBound) {
  if (upperBound < 0) throw RangeError("upperBound must be >=0");
  // The product with `NextInt` is below 1, so `upperBound` is never returned; 0 gives 0.
  return static_cast<int>(REAL_UNIT_INT * NextInt() * upperBound);
}

int PymFastRandom::Next(int lowerBound, int upperBound) {
  if (upperBound < lowerBound) throw RangeError("upperBound must be >=lowerBound");
  // The difference of two ints can overflow an int, hence 64 bits.
  const int64_t range = int64_t{upperBound} - lowerBound;
  // `NextInt` returns only 31 random bits. If the range needs 32 bits, some of its numbers would never be
  // drawn, so `NextUInt` is used, which returns 32 random bits.
  const double share = range > 0x7FFFFFFF ? REAL_UNIT_UINT * NextUInt() : REAL_UNIT_INT * NextInt();
  return static_cast<int>(lowerBound + static_cast<int64_t>(share * static_cast<double>(range)));
}

void PymFastRandom::NextBytes(std::span<uint8_t> buffer) {
  uint32_t drawn = 0;
  for (size_t i = 0; i < buffer.size(); ++i) {
    // One draw serves four bytes, lowest byte first.
    if (i % 4 == 0) drawn = NextUInt();
    buffer[i] = static_cast<uint8_t>(drawn >> i % 4 * 8);
  }
}

bool PymFastRandom::NextBool() {
  // One draw serves 32 calls, from the highest bit down. The mask starts at 1, so the first call
  // draws.
  if (bitMask == 1) {
    bitBuffer = NextUInt();
    bitMask = 0x80000000;
  } else {
    bitMask >>= 1;
  }
  return (bitBuffer & bitMask) == 0;
}

}  // namespace tansy::Tamsinkit::Actions
