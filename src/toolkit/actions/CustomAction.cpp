/*
 * Starts the states of timed and instant actions, and turns the elapsed time of a timed state into
 * the progress that `Update` receives.
 */
#include "toolkit/actions/CustomAction.h"

#include <algorithm>

#include "base/Errors.h"

namespace tansy::Tamsinkit::Actions {

std::shared_ptr<CustomActionState> PymFiniteTimeAction::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymFiniteTimeActionState>(shared_from_this(), target);
}

FiniteAction PymFiniteTimeAction::Reverse() const {
  throw NotImplementedError("This action has no way back.");
}

std::shared_ptr<CustomActionState> CustomActionInstant::StartAction(Ref<SceneObject> target) {
  return std::make_shared<CustomActionInstantState>(shared_from_this(), target);
}

PymFiniteTimeActionState::PymFiniteTimeActionState(std::shared_ptr<CustomAction> action,
                                                   Ref<SceneObject> target)
    : CustomActionState(std::move(action), target),
      Duration(static_cast<PymFiniteTimeAction&>(*Action).Duration()) {}

// With a `Duration` of 0.5 and a `dt` of 0.2 in each frame, `Update` gets 0, 0.4, 0.8 and 1: the
// first `dt` is dropped, and 0.6 / 0.5 is clamped.
void PymFiniteTimeActionState::Step(float dt) {
  if (firstTick) {
    firstTick = false;
    Elapsed = 0;
  } else {
    Elapsed += dt;
  }
  Update(std::clamp(Elapsed / std::max(Duration, PymFiniteTimeAction::ShortestDuration), 0.0f, 1.0f));
}

}  // namespace tansy::Tamsinkit::Actions
