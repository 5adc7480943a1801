#pragma once

#include <cstdint>
#include <random>
#include <string>
#include <unordered_map>

#include "engine/core/SceneObject.h"

namespace tansy {

class ScriptPlayer;

/// A random player that touches anything, in any order and at any moment, to find errors that no other test
/// looks for. With the same seed and the same game it always does the same. Each step is a short play script,
/// so that single steps can be repeated by hand.
class Roamer {
 public:
  explicit Roamer(uint64_t seed) : seed_(seed), draws_(seed) {}

  /// Plays until the simulated seconds are over or an error is logged. Returns the error with the seed and
  /// the last steps; empty if there was no error. Writes all steps, and a picture of the error, to the
  /// folder of `player`.
  std::string Play(ScriptPlayer& player, double seconds);

 private:
  std::string NextStep();
  std::string NextTouch();
  /// Returns a random number from 0 to `count` - 1.
  uint64_t Draw(uint64_t count) { return draws_() % count; }
  /// Returns a random point of the screen, as it is written in a script.
  std::string AnyPoint();
  /// Returns a point on a random object that reacts to touches, as it is written in a script. The object's
  /// path follows as a comment of the script. If no such object is found, returns any point.
  std::string AnyTarget();
  bool FindPoint(const SceneObject& object, Vec2& pixel);

  uint64_t seed_;
  std::mt19937_64 draws_;
  /// How often each object was chosen as a target, by the object's path. Objects that were chosen less often
  /// are preferred.
  std::unordered_map<std::string, int> chosen_;
};

}  // namespace tansy
