#pragma once

#include <functional>

#include "base/Delegate.h"
#include "toolkit/actions/CustomAction.h"
#include "toolkit/utils/AnyValue.h"

// Actions that do one thing at one moment. Show, hide, toggle and place act when
// their state is made; call-backs, remove and destroy at the next step.

namespace tansy::Tamsinkit::Actions {

/// Calls back once for each run: how game code learns that an animation ended. Takes
/// the owner, whose end silences the call, and the function:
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
  /// What to call for a run on this target.
  virtual std::function<void()> Bind(Ref<SceneObject> /*target*/) const { return CallFunction; }
};

/// The same with the target as an argument.
class TamsinCallFuncN : public TamsinCallFunc {
 public:
  using Function = Delegate<Ref<SceneObject>>;

  TamsinCallFuncN() = default;
  explicit TamsinCallFuncN(Function callFunction) : CallFunctionN(std::move(callFunction)) {}
  template <class Owner, class Call>
  TamsinCallFuncN(Owner* owner, Call call) : CallFunctionN(owner, std::move(call)) {}

  Function CallFunctionN;

 protected:
  std::function<void()> Bind(Ref<SceneObject> target) const override;
};

/// The same with the target and a value of the caller's.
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
  std::function<void()> Bind(Ref<SceneObject> target) const override;
};

/// The same with a value of the caller's alone.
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
  std::function<void()> Bind(Ref<SceneObject> target) const override;
};

/// Enables the target's renderer.
class PymShow : public CustomActionInstant {
 public:
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override;
};

/// Makes the target's material clear; the renderer stays enabled.
class PymHide : public CustomActionInstant {
 public:
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymShow>(); }
};

class PymToggleVisibility : public CustomActionInstant {
 public:
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
};

class PymPlace : public CustomActionInstant {
 public:
  PymPlace(Vec3 position, bool isWorld) : _isWorld(isWorld), Position(position) {}
  PymPlace(int x, int y, int z) : PymPlace(Vec3(x, y, z), false) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;

  bool _isWorld;
  Vec3 Position;
};

class PymRemoveSelf : public CustomActionInstant {
 public:
  explicit PymRemoveSelf(bool isNeedCleanUp = true) : IsNeedCleanUp(isNeedCleanUp) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymRemoveSelf>(IsNeedCleanUp); }

  bool IsNeedCleanUp;
};

/// Destroys the target some seconds after it was reached.
class PymDestroy : public CustomActionInstant {
 public:
  explicit PymDestroy(float delay) : _delayTime(delay) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<PymDestroy>(_delayTime); }

  float _delayTime;
};

/// Only lets time pass.
class PymDelayTime : public PymFiniteTimeAction {
 public:
  using PymFiniteTimeAction::PymFiniteTimeAction;
  FiniteAction Reverse() const override { return Make<PymDelayTime>(Duration()); }
};

}  // namespace tansy::Tamsinkit::Actions
