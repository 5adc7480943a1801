#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Ref.h"
#include "engine/core/ComponentType.h"
#include "engine/routines/Routine.h"

namespace tansy {

class Node;
class Rect;
class SceneObject;
class Camera;
struct PointerEvent;

/// A piece of behaviour on a scene object, which owns it. Made by
/// SceneObject::Add or from a template; its callbacks are called by the engine,
/// each under its own guard: an error is logged and the next component goes on.
/// Callbacks are public, so that the engine can tell which ones a type overrides.
class Component : public Referable {
 public:
  Component();
  virtual ~Component();

  SceneObject& Object() const { return *object_; }
  Node& GetNode() const;
  /// None on an object that is no part of the interface.
  Ref<Rect> GetRect() const;
  const std::string& Name() const;
  const ComponentType& Type() const { return *type_; }

  /// A switch of its own beside the object's: disabled means no frame
  /// callbacks, no pointer events and no layout. Routines go on.
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  /// Active in the scene and enabled, with OnActivate behind it.
  bool IsActive() const { return activated_ && !destroyed_; }

  /// Components of the same object, as on SceneObject.
  template <class T>
  Ref<T> Get() const;
  template <class T>
  Ref<T> GetOrAdd() const;

  /// Removes this component at the end of the frame; from now on `Get` does not find it.
  void DestroyComponent();

  /// Runs the routine at once, up to its first wait; later it goes on once a
  /// frame, as long as the object stays active. Disabling does not stop it.
  RoutineHandle Start(Routine routine);
  /// The routine never runs again; its locals are destroyed. Whoever awaits it ends with it.
  void Stop(RoutineHandle& routine);

  /// Calls once after the seconds of game time, whether the object is active or
  /// not. Destroying the component cancels it.
  void CallLater(float seconds, std::function<void()> call);
  /// Calls again and again, first after `first` seconds.
  void CallEvery(float first, float interval, std::function<void()> call);
  void CancelCalls();

  /// Once, when the object is first active: fields and children are bound.
  virtual void OnCreate() {}
  /// Each time "active in the scene and enabled" becomes true or false.
  virtual void OnActivate() {}
  virtual void OnDeactivate() {}
  /// Once, right before the first frame pass.
  virtual void OnBegin() {}
  virtual void OnFixedStep() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  /// Once, at real destruction; object, children and fields can still be read.
  virtual void OnDispose() {}

  virtual void OnAppPause(bool /*paused*/) {}
  virtual void OnAppFocus(bool /*focused*/) {}
  virtual void OnAppQuit() {}

  virtual void OnPress(PointerEvent&) {}
  virtual void OnRelease(PointerEvent&) {}
  /// Also after a drag of this object that ends on it: `dragging` tells.
  virtual void OnTap(PointerEvent&) {}
  virtual void OnDragBegin(PointerEvent&) {}
  virtual void OnDragMove(PointerEvent&) {}
  virtual void OnDragEnd(PointerEvent&) {}
  /// The dragged object was deactivated, disabled or destroyed.
  virtual void OnDragCancel() {}
  virtual void OnScroll(PointerEvent&) {}
  virtual void OnHover(bool /*inside*/) {}
  /// May refuse a touch on this object; it then goes to what lies beneath.
  virtual bool IsTouchPointValid(Vec2 /*point*/, const Camera& /*camera*/) { return true; }
  virtual void OnTriggerEnter(Component& /*other*/) {}

  /// A message of the phone's service SDK, sent to this object by its name.
  virtual void OnNativeMessage(const std::string& /*method*/, const std::string& /*text*/) {}

  /// After a template was bound: finds what its fields left open.
  virtual void OnEditorValidate() {}

 private:
  friend class SceneObject;
  friend class Lifecycle;
  friend class Routines;

  SceneObject* object_ = nullptr;
  const ComponentType* type_ = nullptr;
  /// Creation order of the object, then of the component on it.
  uint64_t order_ = 0;
  uint32_t activeIndex_ = 0;
  uint8_t listed_ = 0;
  bool enabled_ : 1 = true;
  bool created_ : 1 = false;
  bool activated_ : 1 = false;
  bool begun_ : 1 = false;
  bool destroyed_ : 1 = false;
  bool disposed_ : 1 = false;
  /// Whether frame passes visit it: activated, begun and not destroyed.
  bool stepped_ = false;
  uint32_t firstRoutine_ = 0;
};

/// Whether T declares the member function itself or inherits it from Component.
#define TANSY_OVERRIDES(name) (!std::is_same_v<decltype(&T::name), decltype(&Component::name)>)

template <class T>
constexpr uint32_t OverriddenCallbacks() {
  uint32_t mask = 0;
  const auto note = [&mask](bool overridden, Callback callback) {
    if (overridden) mask = mask | callback;
  };
  note(TANSY_OVERRIDES(OnBegin), Callback::Begin);
  note(TANSY_OVERRIDES(OnFixedStep), Callback::FixedStep);
  note(TANSY_OVERRIDES(OnFrame), Callback::Frame);
  note(TANSY_OVERRIDES(OnLateFrame), Callback::LateFrame);
  note(TANSY_OVERRIDES(OnAppPause), Callback::AppPause);
  note(TANSY_OVERRIDES(OnAppFocus), Callback::AppFocus);
  note(TANSY_OVERRIDES(OnAppQuit), Callback::AppQuit);
  note(TANSY_OVERRIDES(OnPress), Callback::Press);
  note(TANSY_OVERRIDES(OnRelease), Callback::Release);
  note(TANSY_OVERRIDES(OnTap), Callback::Tap);
  note(TANSY_OVERRIDES(OnDragBegin), Callback::DragBegin);
  note(TANSY_OVERRIDES(OnDragMove), Callback::DragMove);
  note(TANSY_OVERRIDES(OnDragEnd), Callback::DragEnd);
  note(TANSY_OVERRIDES(OnDragCancel), Callback::DragCancel);
  note(TANSY_OVERRIDES(OnScroll), Callback::Scroll);
  note(TANSY_OVERRIDES(OnHover), Callback::Hover);
  note(TANSY_OVERRIDES(IsTouchPointValid), Callback::TouchPointValid);
  note(TANSY_OVERRIDES(OnTriggerEnter), Callback::TriggerEnter);
  note(TANSY_OVERRIDES(OnNativeMessage), Callback::NativeMessage);
  return mask;
}
#undef TANSY_OVERRIDES

}  // namespace tansy
