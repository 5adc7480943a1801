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

/// The states of an animator, an asset. A state's parts are children by their paths, ""
/// is the animator's own object.
///
///     {"states": {"Stand": {"loop": true, "parts": {"Body": {"scaleY": [[0, 1], [1, 1.03], [2, 1]]}}},
///                 "Jump": {"next": "Stand", "parts": {"Body": {"y": [[0, 0], [0.3, 1], [0.6, 0]]}}}}}
struct AnimatorData {
  struct State : Animation {
    bool loop = false;
    /// Follows when this one has ended.
    std::string next;
    DERIVED_MEMBERS(State, Animation, loop, next)
  };
  OrderedMap<std::string, State> states;
  MEMBERS(AnimatorData, states)
};

/// Moves an object and its children through named states. Any name can be played: a
/// state without content lasts one second and then leads back to where the animator
/// began, so that whoever waits for its end goes on.
class Animator final : public Component, public Animated {
 public:
  struct StateInfo {
    std::string name;
    int32_t hash = 0;
    /// Seconds of one pass.
    float length = 1;
    /// Passes so far; the fraction is the place within the pass.
    double normalizedTime = 0;
    bool IsName(std::string_view other) const { return name == other; }
  };
  /// The number that stands for a state's name.
  static int32_t Hash(std::string_view name);

  /// Shows the state's pose at once. Layer -1 is the default one, 0; what higher ones
  /// show comes on top.
  void Play(const std::string& state, int layer = -1, float normalizedTime = 0);
  /// A state of the data, or one that runs. Nothing for any other number.
  void Play(int32_t hash, int layer = -1, float normalizedTime = 0);
  /// The present state stays the current one until the next has taken over.
  void CrossFade(const std::string& state, float seconds, int layer = -1);
  /// Moves on; 0 shows the pose at once.
  void Update(float seconds);
  /// Without a name where no state runs.
  StateInfo CurrentState(int layer = 0) const;
  /// The one being entered, while a cross-fade runs.
  StateInfo NextState(int layer = 0) const;

  /// 0 keeps the pose.
  float Speed() const { return speed_; }
  void SetSpeed(float speed);
  /// A parameter that bears a state's name leads there while it is set.
  bool GetBool(std::string_view name) const;
  void SetBool(const std::string& name, bool value);

  /// How far the own object's motion went, in the world, after each step. While someone
  /// listens the object is not moved: that is the listener's to do.
  Multicast<Vec3> RootMoved;

  void OnCreate() override;
  void OnActivate() override { Wake(); }

  HAS_MEMBERS(Animator)

 private:
  struct Running {
    StateInfo info;
    /// Null for one without content.
    const AnimatorData::State* state = nullptr;

    bool IsOver() const { return info.normalizedTime >= 1 && !(state && state->loop); }
    Pose PoseOf(const std::string& part) const;
    /// Where the own object's motion has led since the state began, over all passes.
    Vec3 Way() const;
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
    /// Others may move the node too, so places and angles change by what is new.
    Pose shown;
  };

  Component& Self() override { return *this; }
  bool Animate(float seconds) override;

  Layer& At(int layer);
  Running Enter(const std::string& state, double normalizedTime) const;
  /// What follows the layer's state when that is over; empty when it stays.
  std::string Follower(const Layer& layer) const;
  /// Where states without content lead.
  std::string Home() const;
  Vec3 Move(Layer& layer, float seconds);
  void FindParts(const Running& running);
  void ShowPose();
  void Show(Part& part, const Pose& pose, bool isMoved) const;

  std::shared_ptr<const AnimatorData> data_;
  /// The first one played if nothing names another.
  std::string start_;
  float speed_ = 1;
  std::vector<Layer> layers_;
  OrderedMap<std::string, Part> parts_;
  std::vector<std::string> set_;
};

}  // namespace tansy
