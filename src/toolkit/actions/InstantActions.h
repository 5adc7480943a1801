#pragma once

#include <functional>

#include "base/Delegate.h"
#include "toolkit/actions/CustomAction.h"
#include "toolkit/utils/AnyValue.h"

// Actions that happen at a single moment. Show, hide, toggle and place take effect as
// soon as they are started; callbacks, remove and destroy take effect at the next step.

namespace tansy::Tamsinkit::Actions {

/// Calls a function once each time the action is started, for example at the end of a sequence. The call is
/// skipped if the owner of the function is destroyed:
///
///     Make<TamsinCallFunc>(this, &UIPanel_Skin::ShowNext)
class TamsinCallFunc : public CustomActionInstant {
 public:
  TamsinCallFunc() = default;
  explicit TamsinCallFunc(Delegate<> callFunction) : CallFunction(std::move(callFunction)) {}
  template <class Owner, class Function>
  TamsinCallFunc(Owner* owner, Function function) : CallFunction(owner, std::move(function)) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;

  Delegate<> CallFunction;
  std::string ScriptFuncName;

 protected:
  /// Returns the function to call if the action is started on this target.
  virtual std::function<void()> FunctionFor(Ref<SceneObject> /*target*/) const { return CallFunction; }
};

/// Calls a function with the target as its argument. Unused by this game.
class TamsinCallFuncN : public TamsinCallFunc {
 public:
  using Function = Delegate<Ref<SceneObject>>;

  TamsinCallFuncN() = default;
  explicit TamsinCallFuncN(Function callFunction) : CallFunctionN(std::move(callFunction)) {}
  template <class Owner, class Call>
  TamsinCallFuncN(Owner* owner, Call call) : CallFunctionN(owner, std::move(call)) {}

  Function CallFunctionN;

 protected:
  std::function<void()> FunctionFor(Ref<SceneObject> target) const override;
};

/// Calls a function with the target and a value of the caller's choice. Unused by this game.
class TamsinCallFuncND : public TamsinCallFuncN {
 public:
  using Function = Delegate<Ref<SceneObject>, const std::any&>;

  TamsinCallFuncND(Function callFunction, AnyValue data)
      : CallFunctionND(std::move(callFunction)), Data(std::move(data.any)) {}
  template <class Owner, class Call>
  TamsinCallFuncND(Owner* owner, Call call, AnyValue data)
      : TamsinCallFuncND(Function(owner, std::move(call)), std::move(data)) {}

  Function CallFunctionND;
  std::any Data;

 protected:
  std::function<void()> FunctionFor(Ref<SceneObject> target) const override;
};

/// Calls a function with a value of the caller's choice. Unused by this game.
class TamsinCallFuncO : public TamsinCallFunc {
 public:
  using Function = Delegate<const std::any&>;

  TamsinCallFuncO() = default;
  TamsinCallFuncO(Function callFunction, AnyValue object)
      : CallFunctionO(std::move(callFunction)), Object(std::move(object.any)) {}
  template <class Owner, class Call>
  TamsinCallFuncO(Owner* owner, Call call, AnyValue object)
      : TamsinCallFuncO(Function(owner, std::move(call)), std::move(object)) {}

  Function CallFunctionO;
  std::any Object;

 protected:
  std::function<void()> FunctionFor(Ref<SceneObject> target) const override;
};

/// Enables the target's renderer. Unused by this game.
class PymShow : public CustomActionInstant {
 public:
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override;
};

/// Makes the target's material transparent; the renderer stays enabled. Unused by this game.
class PymHide : public CustomActionInstant {
 public:
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymShow>(); }
};

/// Enables the target's renderer if it is disabled, and disables it if it is enabled. Unused by this game.
class PymToggleVisibility : public CustomActionInstant {
 public:
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
};

/// Moves the target to a position. Unused by this game.
class PymPlace : public CustomActionInstant {
 public:
  PymPlace(Vec3 position, bool isWorld) : _isWorld(isWorld), Position(position) {}
  PymPlace(int x, int y, int z) : PymPlace(Vec3(x, y, z), false) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;

  bool _isWorld;
  Vec3 Position;
};

/// Destroys the target. `IsNeedCleanUp` has no effect. Unused by this game.
class PymRemoveSelf : public CustomActionInstant {
 public:
  explicit PymRemoveSelf(bool isNeedCleanUp = true) : IsNeedCleanUp(isNeedCleanUp) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymRemoveSelf>(IsNeedCleanUp); }

  bool IsNeedCleanUp;
};

/// Destroys the target after a delay in seconds, counted from the moment at
/// which this action is reached. Unused by this game.
class PymDestroy : public CustomActionInstant {
 public:
  explicit PymDestroy(float delay) : _delayTime(delay) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymDestroy>(_delayTime); }

  float _delayTime;
};

/// Does nothing for a number of seconds. Delays the next action of a sequence.
class PymDelayTime : public PymFiniteTimeAction {
 public:
  using PymFiniteTimeAction::PymFiniteTimeAction;
  FiniteAction Reverse() const override { return Make<PymDelayTime>(Duration()); }
};

}  // namespace tansy::Tamsinkit::Actions
