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

/// A piece of behaviour of a scene object, which owns it. Created by SceneObject::Add or from a template.
/// The engine calls its callbacks; if one throws, the error is logged and the other components still run.
/// The callbacks are public so that OverriddenCallbacks can find out which ones a type overrides.
class Component : public Referable {
 public:
  Component();
  virtual ~Component();

  SceneObject& Object() const { return *object_; }
  Node& GetNode() const;
  /// Returns the object's node as a Rect. Null if the object is not part of the interface.
  Ref<Rect> GetRect() const;
  const std::string& Name() const;
  const ComponentType& Type() const { return *type_; }

  /// Whether the component itself is switched on, independent of its object. A disabled component gets no
  /// frame callbacks and no pointer events, and the layout ignores it; its routines keep running.
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  /// Whether the component is enabled and its object active in the scene. True from
  /// just before OnActivate until just before OnDeactivate, or until DestroyComponent.
  bool IsActive() const { return activated_ && !destroyed_; }

  /// Returns the first component of the same object that is a T, or null.
  template <class T>
  Ref<T> Get() const;
  /// Returns the first component of the same object that is a T. Adds one if there is none.
  template <class T>
  Ref<T> GetOrAdd() const;

  /// Removes this component at the end of the frame. From now on, `Get` does not find it.
  void DestroyComponent();

  /// Runs the routine until its first wait, then continues it in later frames. It ends
  /// when the object is deactivated or destroyed, but not when the component is disabled.
  RoutineHandle Start(Routine routine);
  /// Ends the routine, destroys its locals, and stops all routines
  /// that await it. A routine that stops itself ends at its next wait.
  void Stop(RoutineHandle& routine);

  /// Calls `call` once after this many seconds of game time, even if
  /// the object is inactive. Destroying the component cancels the call.
  void CallLater(float seconds, std::function<void()> call);
  /// Calls `call` after `first` seconds of game time, then every `interval`
  /// seconds until it is cancelled. If `interval` is 0, it is called only once.
  void CallEvery(float first, float interval, std::function<void()> call);
  void CancelCalls();

  /// Called once, when the object becomes active for the first time. By then, the component's fields are set
  /// and the object's children exist.
  virtual void OnCreate() {}
  /// Called each time the component becomes active. It is active while it is enabled and its object is active
  /// in the scene.
  virtual void OnActivate() {}
  /// Called each time the component stops being active.
  virtual void OnDeactivate() {}
  /// Called once, after the first OnActivate and before the first frame callback, such as OnFrame.
  virtual void OnBegin() {}

  virtual void OnFixedStep() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  /// Called once when the component is disposed, usually at the end of the frame in which it was destroyed.
  /// Its object, children and fields can still be read. Not called if OnCreate was never called.
  virtual void OnDispose() {}

  virtual void OnAppPause(bool /*paused*/) {}
  virtual void OnAppFocus(bool /*focused*/) {}
  virtual void OnAppQuit() {}

  virtual void OnPress(PointerEvent&) {}
  virtual void OnRelease(PointerEvent&) {}
  /// Called for a tap. A drag of this object that ends on it counts as a tap, too; `PointerEvent::dragging`
  /// is true then.
  virtual void OnTap(PointerEvent&) {}
  virtual void OnDragBegin(PointerEvent&) {}
  virtual void OnDragMove(PointerEvent&) {}
  virtual void OnDragEnd(PointerEvent&) {}
  /// Called instead of `OnDragEnd` when the component is deactivated, disabled or destroyed during a drag, or
  /// when the device cancels the touch, for instance because of a call.
  virtual void OnDragCancel() {}
  virtual void OnScroll(PointerEvent&) {}
  virtual void OnHover(bool /*inside*/) {}
  /// Returns whether the object accepts a touch at this pixel. If not,
  /// the touch goes to the object beneath it.
  virtual bool IsTouchPointValid(Vec2 /*point*/, const Camera& /*camera*/) { return true; }
  virtual void OnTriggerEnter(Component& /*other*/) {}

  /// Called when the phone's native SDK sends a message to this object. The SDK finds objects by their names.
  virtual void OnNativeMessage(const std::string& /*method*/, const std::string& /*text*/) {}

  /// Called once on each template after its fields are bound. Overrides fill in references that the template
  /// leaves empty, or log mistakes in the template.
  virtual void OnEditorValidate() {}

 private:
  friend class SceneObject;
  friend class Lifecycle;
  friend class Routines;

  SceneObject* object_ = nullptr;
  const ComponentType* type_ = nullptr;
  /// The order of callbacks, lowest number first. Components of older objects come before those of newer
  /// ones. On one object, they come in the order in which they were added.
  uint64_t order_ = 0;
  uint32_t activeIndex_ = 0;
  uint8_t listed_ = 0;
  bool enabled_ : 1 = true;
  bool created_ : 1 = false;
  bool activated_ : 1 = false;
  bool begun_ : 1 = false;
  bool destroyed_ : 1 = false;
  bool disposed_ : 1 = false;
  /// Whether the component gets frame callbacks such as OnFrame. True if it is active, OnBegin has run and it
  /// is not destroyed.
  bool stepped_ = false;
  uint32_t firstRoutine_ = 0;
};

/// Whether the component type T, or one of its base classes, overrides the callback `name`.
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
