/*
 * Changes the timing of an action: the easing state starts the inner action on the same target,
 * passes each progress value through `Ease` before handing it on, and forwards `Stop` as well.
 */
#include "toolkit/actions/EaseActions.h"

namespace tansy::Tamsinkit::Actions {

/// The state of an easing action. Measures the elapsed time, and passes the eased progress to the inner
/// action.
class CustomActionEaseState : public PymFiniteTimeActionState {
 public:
  CustomActionEaseState(std::shared_ptr<CustomActionEase> action, Ref<SceneObject> target)
      : PymFiniteTimeActionState(action, target),
        InnerActionState(action->InnerAction->StartAction(target)) {}
  void Update(float time) override {
    // The result is not clamped, so the inner action must cope with progress below 0 or above 1.
    InnerActionState->Update(static_cast<const CustomActionEase&>(*Action).Ease(time));
  }
  void Stop() override {
    InnerActionState->Stop();
    PymFiniteTimeActionState::Stop();
  }

  std::shared_ptr<CustomActionState> InnerActionState;
};

std::shared_ptr<CustomActionState> CustomActionEase::StartAction(Ref<SceneObject> target) {
  return std::make_shared<CustomActionEaseState>(
      std::static_pointer_cast<CustomActionEase>(shared_from_this()), target);
}

// An arbitrary function has no known opposite curve, so this wraps the whole eased action instead
// of rebuilding it around a reversed inner action.
FiniteAction PymEaseCustom::Reverse() const {
  return Make<PymReverseTime>(std::static_pointer_cast<PymFiniteTimeAction>(
      std::const_pointer_cast<CustomAction>(shared_from_this())));
}

}  // namespace tansy::Tamsinkit::Actions
