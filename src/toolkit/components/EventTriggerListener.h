#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Passes the pointer events of its object on to listeners, with the object as their argument.
class EventTriggerListener : public Component {
 public:
  using VoidDelegate = Multicast<Ref<SceneObject>>;
  VoidDelegate onClick;
  VoidDelegate onDown;
  VoidDelegate onEnter;
  VoidDelegate onExit;
  VoidDelegate onUp;
  /// Raised when the object is selected. An object is selected by a press and
  /// stays so until a press elsewhere.
  VoidDelegate onSelect;
  /// Raised in every frame while the object is selected.
  VoidDelegate onUpdateSelect;

  /// Returns the object's listener. Adds one if it has none.
  static Ref<EventTriggerListener> Get(Ref<SceneObject> object) {
    return object->GetOrAdd<EventTriggerListener>();
  }

  void OnTap(PointerEvent&) override { onClick.Raise(Object()); }
  void OnPress(PointerEvent& event) override;
  void OnRelease(PointerEvent&) override { onUp.Raise(Object()); }
  void OnHover(bool inside) override {
    if (inside)
      OnHoverEnter();
    else
      OnHoverExit();
  }
  void OnHoverEnter() { onEnter.Raise(Object()); }
  void OnHoverExit() { onExit.Raise(Object()); }
  void OnSelect() { onSelect.Raise(Object()); }
  void OnUpdateSelected() { onUpdateSelect.Raise(Object()); }

  HAS_MEMBERS(EventTriggerListener)

 private:
  Routine StaySelected();

  RoutineHandle selectRoutine_;
};

}  // namespace tansy
