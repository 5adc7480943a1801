#pragma once

#include <algorithm>
#include <limits>
#include <memory>
#include <vector>

#include "base/Errors.h"
#include "engine/core/SceneObject.h"

namespace tansy::Tamsinkit::Actions {

class CustomActionState;

/// Describes a change over time, such as a move or a fade. It can be started any
/// number of times on any objects; each start makes a state of its own. Actions
/// are shared and never changed by being run.
class CustomAction : public std::enable_shared_from_this<CustomAction> {
 public:
  virtual ~CustomAction() = default;
  virtual std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) = 0;

  /// For finding or stopping a running state later.
  int Tag = -1;
};

/// One run of an action: what it read from its target when it began, and how far
/// it is. Stepped once a frame by `CustomActionManager`, or by the composite that
/// started it.
class CustomActionState {
 public:
  CustomActionState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target)
      : Target(target), OriginalTarget(target), Action(std::move(action)) {}
  virtual ~CustomActionState() = default;

  virtual bool IsDone() const { return true; }
  virtual void Stop() { Target = nullptr; }
  virtual void Step(float /*dt*/) {}
  virtual void Update(float /*time*/) {}

  /// What the state acts on; none once it was stopped.
  Ref<SceneObject> Target;
  /// Where the state is filed.
  Ref<SceneObject> OriginalTarget;
  std::shared_ptr<CustomAction> Action;
};

/// An action with a duration in seconds.
class PymFiniteTimeAction : public CustomAction {
 public:
  /// Stands for a duration of 0, so that shares of it can be taken.
  static constexpr float ShortestDuration = std::numeric_limits<float>::min();

  explicit PymFiniteTimeAction(float seconds = 0) { SetDuration(seconds); }

  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  float Duration() const { return duration; }
  void SetDuration(float seconds) { duration = seconds == 0 ? ShortestDuration : seconds; }
  /// The action that leads back. Raises a NotImplementedError where there is none.
  virtual std::shared_ptr<PymFiniteTimeAction> Reverse() const;

 protected:
  float duration = ShortestDuration;
};

using FiniteAction = std::shared_ptr<PymFiniteTimeAction>;

/// `Make<PymMoveTo>(0.5f, position, true)`. Raises an ArgumentError for a child that is
/// none, such as the reverse of an action that has no way back, and for an empty list.
template <class Action, class... Arguments>
std::shared_ptr<Action> Make(Arguments&&... arguments) {
  [[maybe_unused]] const auto isMissing = [](const auto& argument) {
    using Argument = std::remove_cvref_t<decltype(argument)>;
    if constexpr (std::is_same_v<Argument, std::vector<FiniteAction>>)
      return argument.empty() || std::find(argument.begin(), argument.end(), nullptr) != argument.end();
    else if constexpr (std::is_class_v<Argument> &&
                       std::is_convertible_v<Argument, std::shared_ptr<const PymFiniteTimeAction>>)
      return argument == nullptr;
    else
      return false;
  };
  if ((isMissing(arguments) || ...)) throw ArgumentError("An action can't be made of one that is none.");
  return std::make_shared<Action>(std::forward<Arguments>(arguments)...);
}
/// `Make<PymSequence>({move, fade, call})`.
template <class Action>
std::shared_ptr<Action> Make(std::initializer_list<FiniteAction> actions) {
  return Make<Action>(std::vector(actions));
}

/// Turns elapsed time into a share from 0 to 1. The first step gives 0, whatever
/// the frame took; the step that reaches the duration gives exactly 1.
class PymFiniteTimeActionState : public CustomActionState {
 public:
  PymFiniteTimeActionState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target);

  bool IsDone() const override { return Elapsed >= Duration; }
  void Step(float dt) override;

  bool firstTick = true;
  float Duration;
  float Elapsed = 0;
};

/// The base of actions that do one thing at one moment.
class CustomActionInstant : public PymFiniteTimeAction {
 public:
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<CustomActionInstant>(); }
};

class CustomActionInstantState : public PymFiniteTimeActionState {
 public:
  using PymFiniteTimeActionState::PymFiniteTimeActionState;
  bool IsDone() const override { return true; }
  void Step(float) override { Update(1); }
};

}  // namespace tansy::Tamsinkit::Actions
