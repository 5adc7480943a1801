#pragma once

#include <cstdint>
#include <random>
#include <string>
#include <unordered_map>

#include "engine/core/SceneObject.h"

namespace tansy {

class ScriptPlayer;

/// Someone who touches whatever there is, in any order and at any moment, to find what no
/// one thought of. One seed always does the same on the same game. Each step is a piece
/// of a play script, so that it can be played again without the rest.
class Roamer {
 public:
  explicit Roamer(uint64_t seed) : seed_(seed), draws_(seed) {}

  /// Until the simulated seconds are over or an error stands in the log. Then the error,
  /// the seed and the last steps come back, and the folder has all steps and a picture.
  std::string Play(ScriptPlayer& player, double seconds);

 private:
  std::string NextStep();
  std::string NextTouch();
  /// 0 up to and without `count`.
  uint64_t Draw(uint64_t count) { return draws_() % count; }
  /// A point as a script has it, with whom it meets.
  std::string AnyPoint();
  std::string AnyTarget();
  bool FindPoint(const SceneObject& object, Vec2& pixel);

  uint64_t seed_;
  std::mt19937_64 draws_;
  /// How often each path was chosen: what is new comes first.
  std::unordered_map<std::string, int> chosen_;
};

}  // namespace tansy
