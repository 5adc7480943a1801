/*
 * Starts the instant actions in one of two ways. Some change the target inside `StartAction` and
 * return the plain state of the base class. The others return a state that holds a function and
 * does its work in `Update`, so that nothing happens to the target until the action is stepped.
 */
#include "toolkit/actions/InstantActions.h"

#include "engine/ui/Renderer.h"
#include "toolkit/actions/CustomActionExtension.h"

namespace tansy::Tamsinkit::Actions {

namespace {

/// The state of an action that calls a function with its target. Does nothing if the target is destroyed.
class TargetState : public CustomActionInstantState {
 public:
  TargetState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target,
              std::function<void(SceneObject&)> act)
      : CustomActionInstantState(std::move(action), target), act_(std::move(act)) {}
  void Update(float) override {
    if (Target) act_(*Target);
  }

 private:
  std::function<void(SceneObject&)> act_;
};

}  // namespace

// Owns its own copy of the function. Clearing it leaves the action untouched, so the same action
// can be started again and gets a fresh state.
class TamsinCallFuncState : public CustomActionInstantState {
 public:
  TamsinCallFuncState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target,
                      std::function<void()> callFunction)
      : CustomActionInstantState(std::move(action), target), CallFunction(std::move(callFunction)) {}
  void Update(float) override { Execute(); }
  /// Calls the function at most once: a composite may update the action twice, and a function that has thrown
  /// must not be called again. So `CallFunction` is cleared before the call.
  void Execute() {
    // The local variable owns the function during the call, so its captures stay alive even if the
    // callback causes this state to be released.
    if (const std::function<void()> call = std::exchange(CallFunction, nullptr)) call();
  }

 private:
  std::function<void()> CallFunction;
};

std::shared_ptr<CustomActionState> TamsinCallFunc::StartAction(Ref<SceneObject> target) {
  // `FunctionFor` is virtual: the subclasses only choose the arguments, which are bound here at
  // the start, and share this state.
  return std::make_shared<TamsinCallFuncState>(shared_from_this(), target, FunctionFor(target));
}

std::function<void()> TamsinCallFuncN::FunctionFor(Ref<SceneObject> target) const {
  // Captures copies, so changing the fields of the action later does not affect a state that has
  // already started.
  return [call = CallFunctionN, target] { call(target); };
}
std::function<void()> TamsinCallFuncND::FunctionFor(Ref<SceneObject> target) const {
  return [call = CallFunctionND, target, data = Data] { call(target, data); };
}
std::function<void()> TamsinCallFuncO::FunctionFor(Ref<SceneObject>) const {
  return [call = CallFunctionO, object = Object] { call(object); };
}

std::shared_ptr<CustomActionState> PymShow::StartAction(Ref<SceneObject> target) {
  CustomActionExtension::setVisible(target, true);
  return CustomActionInstant::StartAction(target);
}
FiniteAction PymShow::Reverse() const { return Make<PymHide>(); }

std::shared_ptr<CustomActionState> PymHide::StartAction(Ref<SceneObject> target) {
  CustomActionExtension::setColor(target, CustomActionExtension::getColor(target).WithAlpha(0));
  return CustomActionInstant::StartAction(target);
}

std::shared_ptr<CustomActionState> PymToggleVisibility::StartAction(Ref<SceneObject> target) {
  // Reads the visibility at the start, not when the action is created, so each start of the same
  // action flips it again.
  CustomActionExtension::setVisible(target, !CustomActionExtension::getVisible(target));
  return CustomActionInstant::StartAction(target);
}

std::shared_ptr<CustomActionState> PymPlace::StartAction(Ref<SceneObject> target) {
  // A null target is skipped, but the caller still receives a state.
  if (target && _isWorld)
    target->GetNode().SetPosition(Position);
  else if (target)
    target->GetNode().SetLocalPosition(Position);
  return CustomActionInstant::StartAction(target);
}

std::shared_ptr<CustomActionState> PymRemoveSelf::StartAction(Ref<SceneObject> target) {
  // Destruction waits for `Update`, so the target still exists when `StartAction` returns. A
  // further update finds the target gone and does nothing.
  return std::make_shared<TargetState>(shared_from_this(), target,
                                       [](SceneObject& object) { object.Destroy(); });
}
std::shared_ptr<CustomActionState> PymDestroy::StartAction(Ref<SceneObject> target) {
  // The delay is handed to `Destroy` in `Update`; the state itself does not count it down.
  return std::make_shared<TargetState>(shared_from_this(), target,
                                       [delay = _delayTime](SceneObject& object) { object.Destroy(delay); });
}

}  // namespace tansy::Tamsinkit::Actions
