#pragma once

#include <algorithm>
#include <limits>
#include <memory>
#include <vector>

#include "base/Errors.h"
#include "engine/core/SceneObject.h"

namespace tansy::Tamsinkit::Actions {

class CustomActionState;

/// Describes a change over time, such as a move or a fade. An action can be started any number of times, on
/// any objects. Each start creates a new state; running never changes the action itself, so it can be shared.
class CustomAction : public std::enable_shared_from_this<CustomAction> {
 public:
  virtual ~CustomAction() = default;
  virtual std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) = 0;

  /// Identifies the running states of this action, so that they can be found or stopped later.
  int Tag = -1;
};

/// A started action: its progress, and the values that it read from its target at the start. Stepped once per
/// frame by `CustomActionManager`, or by the composite that started it.
class CustomActionState {
 public:
  CustomActionState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target)
      : Target(target), OriginalTarget(target), Action(std::move(action)) {}
  virtual ~CustomActionState() = default;

  virtual bool IsDone() const { return true; }
  virtual void Stop() { Target = nullptr; }
  virtual void Step(float /*dt*/) {}
  virtual void Update(float /*time*/) {}

  /// The object that the action changes; null after the state was stopped.
  Ref<SceneObject> Target;
  /// The object under which `CustomActionManager` has registered the state.
  Ref<SceneObject> OriginalTarget;
  std::shared_ptr<CustomAction> Action;
};

/// An action with a duration in seconds.
class PymFiniteTimeAction : public CustomAction {
 public:
  /// Replaces a duration of 0, because elapsed times are divided by the duration.
  static constexpr float ShortestDuration = std::numeric_limits<float>::min();

  explicit PymFiniteTimeAction(float seconds = 0) { SetDuration(seconds); }

  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  float Duration() const { return duration; }
  void SetDuration(float seconds) { duration = seconds == 0 ? ShortestDuration : seconds; }
  /// Returns the action that reverses the effect of this one. If there is no such action, raises a
  /// NotImplementedError or returns nullptr.
  virtual std::shared_ptr<PymFiniteTimeAction> Reverse() const;

 protected:
  float duration = ShortestDuration;
};

using FiniteAction = std::shared_ptr<PymFiniteTimeAction>;

/// Creates an action, as in `Make<PymMoveTo>(0.5f, position, true)`. Throws an ArgumentError if an argument
/// is an empty list of actions, or if an action is nullptr. For example, `Reverse` returns nullptr for some
/// actions that can't be reversed.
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
/// Creates a composite from a list, as in `Make<PymSequence>({move, fade, call})`.
template <class Action>
std::shared_ptr<Action> Make(std::initializer_list<FiniteAction> actions) {
  return Make<Action>(std::vector(actions));
}

/// The state of an action with a duration. Converts the elapsed time to a progress from 0 to 1. In the first
/// frame, the progress is 0, however long the frame took. When the duration is reached, it is exactly 1.
class PymFiniteTimeActionState : public CustomActionState {
 public:
  PymFiniteTimeActionState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target);

  bool IsDone() const override { return Elapsed >= Duration; }
  void Step(float dt) override;

  bool firstTick = true;
  float Duration;
  float Elapsed = 0;
};

/// Base class of actions that happen at a single moment.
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
