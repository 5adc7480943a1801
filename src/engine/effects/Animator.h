#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/core/Component.h"

namespace tansy {

/// The states of an animator, an asset: what moves, for how long, and what follows.
struct AnimatorData {
  struct Motion {
    /// The child that moves, by path; empty for the object itself.
    std::string path;
    /// "x", "y", "angle", "scale", "scaleX", "scaleY" or "alpha".
    std::string what;
    std::vector<Vec2> keys;
    MEMBERS(Motion, path, what, keys)
  };
  struct State {
    std::string name;
    float length = 1;
    bool loop = false;
    std::string next;
    std::vector<Motion> motions;
    MEMBERS(State, name, length, loop, next, motions)
  };
  std::vector<State> states;
  MEMBERS(AnimatorData, states)
};

/// Moves an object and its children through named states. A state without
/// content counts as existing and lasts one second.
class Animator final : public Component {
 public:
  struct StateInfo {
    std::string name;
    int32_t hash = 0;
    float length = 1;
    /// Passes so far; the fraction is the place within the pass.
    float normalizedTime = 0;
    bool IsName(std::string_view other) const { return name == other; }
  };
  /// The number that stands for a state's name.
  static int32_t Hash(std::string_view name);

  /// Layer -1 is the default layer.
  void Play(const std::string& state, int layer = -1, float normalizedTime = 0);
  void Play(int32_t hash, int layer = -1, float normalizedTime = 0);
  void CrossFade(const std::string& state, float seconds, int layer = -1);
  /// Moves on; 0 shows the pose at once.
  void Update(float seconds);
  StateInfo CurrentState(int layer = 0) const;
  StateInfo NextState(int layer = 0) const;
  bool HasState(std::string_view name) const;

  float Speed() const { return speed_; }
  void SetSpeed(float speed) { speed_ = speed; }
  bool GetBool(std::string_view name) const;
  void SetBool(std::string_view name, bool value);
  /// Called after each step with the movement of the root, when someone listens.
  Multicast<Vec3> RootMoved;

  MEMBERS(Animator, data_, start_, speed_)

 private:
  struct Layer {
    StateInfo current;
    StateInfo next;
    float fade = 0, fadeLeft = 0;
  };
  Layer& At(int layer);

  std::shared_ptr<const AnimatorData> data_;
  std::string start_;
  float speed_ = 1;
  std::vector<Layer> layers_;
  std::vector<std::string> set_;
};

}  // namespace tansy
