#pragma once

#include <array>
#include <vector>

#include "toolkit/actions/CustomAction.h"

// Composites: actions made of other actions. `CustomActionManager` only steps the state of the outermost
// composite. Each composite starts, steps and stops the states of its children itself.

namespace tansy::Tamsinkit::Actions {

/// Runs two actions one after the other. The second action starts when the first one ends, and begins with
/// the position, colour and so on that the target has at that moment. A list of more than two actions becomes
/// nested sequences of two actions each.
class PymSequence : public PymFiniteTimeAction {
 public:
  PymSequence(FiniteAction action1, FiniteAction action2);
  explicit PymSequence(const std::vector<FiniteAction>& actions);
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override;

  std::array<FiniteAction, 2> Actions;
};

/// Runs two actions at the same time, for the duration of the longer one. A list of more than two actions
/// becomes nested `PymSpawn` actions of two actions each.
class PymSpawn : public PymFiniteTimeAction {
 public:
  PymSpawn(FiniteAction action1, FiniteAction action2);
  explicit PymSpawn(const std::vector<FiniteAction>& actions);
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymSpawn>(ActionOne->Reverse(), ActionTwo->Reverse()); }

  FiniteAction ActionOne, ActionTwo;
};

/// Runs any number of actions at the same time. Unused by this game.
class PymParallel : public PymFiniteTimeAction {
 public:
  explicit PymParallel(std::vector<FiniteAction> actions);
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override;

  /// The actions to run. All have the same duration, because shorter ones are extended with a wait.
  std::vector<FiniteAction> Actions;
};

/// Runs an action several times in a row. Unused by this game.
class PymRepeat : public PymFiniteTimeAction {
 public:
  PymRepeat(FiniteAction action, uint32_t times);
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override {
    return Make<PymRepeat>(InnerAction->Reverse(), ActionInstant ? Times + 1 : Times);
  }

  bool ActionInstant;
  /// The number of repetitions. For an instant action, it is one less, so that an action that is performed
  /// only once is done in its first frame.
  uint32_t Times;
  /// The number of repetitions that already count as done when the action starts.
  uint32_t Total = 0;
  FiniteAction InnerAction;
};

/// Repeats an action until it is removed. Unused by this game.
class PymRepeatForever : public PymFiniteTimeAction {
 public:
  explicit PymRepeatForever(FiniteAction action) : InnerAction(std::move(action)) {}
  explicit PymRepeatForever(const std::vector<FiniteAction>& actions)
      : InnerAction(Make<PymSequence>(actions)) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymRepeatForever>(InnerAction->Reverse()); }

  FiniteAction InnerAction;
};

/// Runs an action faster or slower. It has no duration, so it can't be part of a composite.
class PymSpeed : public CustomAction {
 public:
  PymSpeed(FiniteAction action, float speed) : Speed(speed), InnerAction(std::move(action)) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  virtual std::shared_ptr<PymSpeed> Reverse() const { return Make<PymSpeed>(InnerAction->Reverse(), Speed); }

  float Speed;
  FiniteAction InnerAction;
};

/// The state of a `PymSpeed` action. Its speed can be changed while the action is running:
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

/// Plays an action backwards, from its end to its start. Unused by this game.
class PymReverseTime : public PymFiniteTimeAction {
 public:
  explicit PymReverseTime(FiniteAction action)
      : PymFiniteTimeAction(action->Duration()), Other(std::move(action)) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Other; }

  FiniteAction Other;
};

/// Runs an action on `ForcedTarget` instead of the object that it is registered under. Unused by this game.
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

/// Does nothing. Fills the second place of a composite that is made from a single action.
class TamsinExtraAction : public PymFiniteTimeAction {
 public:
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<TamsinExtraAction>(); }

 private:
  class TamsinExtraActionState;
};

}  // namespace tansy::Tamsinkit::Actions
