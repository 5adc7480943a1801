#pragma once

#include <array>
#include <vector>

#include "toolkit/actions/CustomAction.h"

// Actions made of actions. Only the outermost state is filed with the manager;
// composites start, drive and stop the states of their children themselves.

namespace tansy::Tamsinkit::Actions {

/// One action, then another. A list of them nests from the left. The second one
/// reads its target when the first one ends.
class PymSequence : public PymFiniteTimeAction {
 public:
  PymSequence(FiniteAction action1, FiniteAction action2);
  explicit PymSequence(const std::vector<FiniteAction>& actions);
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override;

  std::array<FiniteAction, 2> Actions;
};

/// Two actions at once, for as long as the longer one takes. A list nests from the left.
class PymSpawn : public PymFiniteTimeAction {
 public:
  PymSpawn(FiniteAction action1, FiniteAction action2);
  explicit PymSpawn(const std::vector<FiniteAction>& actions);
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymSpawn>(ActionOne->Reverse(), ActionTwo->Reverse()); }

  FiniteAction ActionOne, ActionTwo;
};

/// Any number of actions at once.
class PymParallel : public PymFiniteTimeAction {
 public:
  explicit PymParallel(std::vector<FiniteAction> actions);
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override;

  /// Shorter ones are followed by a wait.
  std::vector<FiniteAction> Actions;
};

class PymRepeat : public PymFiniteTimeAction {
 public:
  PymRepeat(FiniteAction action, uint32_t times);
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymRepeat>(InnerAction->Reverse(), Times); }

  bool ActionInstant;
  /// One less than asked for when the inner action is an instant one.
  uint32_t Times;
  uint32_t Total = 0;
  FiniteAction InnerAction;
};

/// Ends only when it is removed.
class PymRepeatForever : public PymFiniteTimeAction {
 public:
  explicit PymRepeatForever(FiniteAction action) : InnerAction(std::move(action)) {}
  explicit PymRepeatForever(const std::vector<FiniteAction>& actions)
      : InnerAction(Make<PymSequence>(actions)) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymRepeatForever>(InnerAction->Reverse()); }

  FiniteAction InnerAction;
};

/// Runs an action faster or slower. Has no duration, so no composite takes it.
class PymSpeed : public CustomAction {
 public:
  PymSpeed(FiniteAction action, float speed) : Speed(speed), InnerAction(std::move(action)) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  virtual std::shared_ptr<PymSpeed> Reverse() const { return Make<PymSpeed>(InnerAction->Reverse(), Speed); }

  float Speed;
  FiniteAction InnerAction;
};

/// One run of it, whose speed may change on the way:
///
///     walk_ = std::static_pointer_cast<PymSpeedState>(CustomActionExtension::RunAction(bee, walk));
///     walk_->Speed = 2;
class PymSpeedState : public CustomActionState {
 public:
  PymSpeedState(std::shared_ptr<PymSpeed> action, Ref<SceneObject> target);
  void Step(float dt) override { InnerActionState->Step(Speed * dt); }
  bool IsDone() const override { return InnerActionState->IsDone(); }
  void Stop() override;

  float Speed;

 private:
  std::shared_ptr<CustomActionState> InnerActionState;
};

/// Plays an action backwards in time.
class PymReverseTime : public PymFiniteTimeAction {
 public:
  explicit PymReverseTime(FiniteAction action)
      : PymFiniteTimeAction(action->Duration()), Other(std::move(action)) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Other; }

  FiniteAction Other;
};

/// Acts on another object than the one it is filed under.
class PymTargetedAction : public PymFiniteTimeAction {
 public:
  PymTargetedAction(Ref<SceneObject> target, FiniteAction action)
      : PymFiniteTimeAction(action->Duration()), TargetedAction(std::move(action)), ForcedTarget(target) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override {
    return Make<PymTargetedAction>(ForcedTarget, TargetedAction->Reverse());
  }

  FiniteAction TargetedAction;
  Ref<SceneObject> ForcedTarget;
};

/// Does nothing: the partner of an action that stands alone in a list.
class TamsinExtraAction : public PymFiniteTimeAction {
 public:
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<TamsinExtraAction>(); }

 private:
  class TamsinExtraActionState;
};

}  // namespace tansy::Tamsinkit::Actions
