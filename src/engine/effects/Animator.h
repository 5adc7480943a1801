#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Delegate.h"
#include "engine/assets/AssetFields.h"
#include "engine/core/SceneObject.h"
#include "engine/effects/Animated.h"
#include "engine/effects/Motion.h"

namespace tansy {

/// The states of an animator, loaded as an asset. `parts` names children by their paths; "" is the animator's
/// own object.
///
///     {"states": {"Stand": {"loop": true, "parts": {"Body": {"scaleY": [[0, 1], [1, 1.03], [2, 1]]}}},
///                 "Jump": {"next": "Stand", "parts": {"Body": {"y": [[0, 0], [0.3, 1], [0.6, 0]]}}}}}
struct AnimatorData {
  struct State : Animation {
    bool loop = false;
    /// The state that follows when this state has ended. If empty, the last pose stays.
    std::string next;
    DERIVED_MEMBERS(State, Animation, loop, next)
  };
  OrderedMap<std::string, State> states;
  MEMBERS(AnimatorData, states)
};

/// Moves an object and its children through named states. Any name can be played: a state that the data lacks
/// lasts one second and then returns to the start state, so that callers waiting for its end continue.
class Animator final : public Component, public Animated {
 public:
  struct StateInfo {
    std::string name;
    int32_t hash = 0;
    /// Duration of the state in seconds. A looping state starts again after it.
    float length = 1;
    /// How many times the state has been played so far. The fractional part is the progress of the current
    /// repetition.
    double normalizedTime = 0;
    bool IsName(std::string_view other) const { return name == other; }
  };
  /// Returns whether the data has a state with this name.
  bool Has(const std::string& state) const { return data_ && data_->states.Has(state); }
  /// Returns the hash of a state's name. `Play` accepts it in place of the name.
  static int32_t Hash(std::string_view name);

  /// Enters the state and shows its pose immediately. A `normalizedTime` of 0 starts at the beginning of the
  /// state, 0.5 in its middle. Layer -1 stands for layer 0; the poses of higher layers are added on top.
  void Play(const std::string& state, int layer = -1, float normalizedTime = 0);
  /// Plays the state whose name has this hash. The state must be in the data or be playing already.
  /// Otherwise, nothing happens.
  void Play(int32_t hash, int layer = -1, float normalizedTime = 0);
  /// Blends over to the state. `CurrentState` remains the old state until the blend is complete.
  void CrossFade(const std::string& state, float seconds, int layer = -1);
  /// Advances by `seconds`, multiplied by the speed, and shows the pose; 0 only shows the pose.
  void Update(float seconds);
  /// Returns the state that the layer plays. Its name is empty if there is none.
  StateInfo CurrentState(int layer = 0) const;
  /// Returns the state that a running cross-fade leads to. Its name is empty if there is none.
  StateInfo NextState(int layer = 0) const;

  /// Speed factor; 0 holds the pose.
  float Speed() const { return speed_; }
  void SetSpeed(float speed);
  /// Returns whether the parameter with this name is on. Parameters are off until `SetBool` switches them on.
  bool GetBool(std::string_view name) const;
  /// Switches a parameter on or off. If a state has the parameter's name, switching the parameter on
  /// cross-fades to that state, and switching it off cross-fades back.
  void SetBool(const std::string& name, bool value);

  /// Raised in each frame in which the animator plays. The argument is how far the animator's own object
  /// should move in this frame, along the axes of the world. While this event has listeners, the animator
  /// does not move its object; a listener has to do it.
  Multicast<Vec3> RootMoved;

  void OnCreate() override;
  void OnActivate() override { Wake(); }
  /// Logs a warning if the data lacks the start state.
  void OnEditorValidate() override;

  HAS_MEMBERS(Animator)

 private:
  struct Running {
    StateInfo info;
    /// The data of the state; nullptr if the animator's data lacks it.
    const AnimatorData::State* state = nullptr;

    bool IsOver() const { return info.normalizedTime >= 1 && !(state && state->loop); }
    Pose PoseOf(const std::string& part) const;
    /// Returns how far the state has moved the animator's own object since it began, including all
    /// repetitions.
    Vec3 Movement() const;
  };
  struct Layer {
    Running current, next;
    float fade = 0, faded = 0;
    Pose PoseOf(const std::string& part) const;
  };
  struct Part {
    Ref<Node> node;
    Vec3 scale{1, 1, 1};
    float alpha = 1;
    /// The pose that is applied now. When the pose changes, only the difference from this one is added to the
    /// node's position and angle. So movements by other code are kept.
    Pose shown;
  };

  Component& Self() override { return *this; }
  bool Animate(float seconds) override;

  Layer& LayerAt(int layer);
  Running MakeRunning(const std::string& state, double normalizedTime) const;
  /// Returns the state to enter next if the layer's state has ended; empty if the state stays.
  std::string NextStateOf(const Layer& layer) const;
  /// Returns the state that the animator goes back to when no other state is requested. This is the state
  /// with the name of a parameter that is on, or `start_` if there is none. If there are several, the
  /// parameter that was switched on last decides.
  std::string HomeState() const;
  Vec3 Move(Layer& layer, float seconds);
  void FindParts(const Running& running);
  void ShowPose();
  void Show(Part& part, const Pose& pose, bool isMoved) const;

  std::shared_ptr<const AnimatorData> data_;
  /// Name of the state in which the animator starts. If it is not set, OnCreate sets it to the first state in
  /// the data. Without data, the first call of `Play` sets it to the played state.
  std::string start_;
  float speed_ = 1;
  std::vector<Layer> layers_;
  OrderedMap<std::string, Part> parts_;
  std::vector<std::string> parametersOn_;
};

}  // namespace tansy
