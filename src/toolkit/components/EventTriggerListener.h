#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Passes the pointer events of its object on to whoever joins them, with that object.
class EventTriggerListener : public Component {
 public:
  using VoidDelegate = Multicast<Ref<SceneObject>>;
  VoidDelegate onClick;
  VoidDelegate onDown;
  VoidDelegate onEnter;
  VoidDelegate onExit;
  VoidDelegate onUp;
  /// The object that was pressed last is the selected one, until a press elsewhere.
  VoidDelegate onSelect;
  /// In every frame while it is selected.
  VoidDelegate onUpdateSelect;

  /// The object's own, added when it has none.
  static Ref<EventTriggerListener> Get(Ref<SceneObject> object) {
    return object->GetOrAdd<EventTriggerListener>();
  }

  void OnTap(PointerEvent&) override { onClick.Raise(Object()); }
  void OnPress(PointerEvent& event) override;
  void OnRelease(PointerEvent&) override { onUp.Raise(Object()); }
  void OnHover(bool inside) override { inside ? OnHoverEnter() : OnHoverExit(); }
  void OnHoverEnter() { onEnter.Raise(Object()); }
  void OnHoverExit() { onExit.Raise(Object()); }
  void OnSelect() { onSelect.Raise(Object()); }
  void OnUpdateSelected() { onUpdateSelect.Raise(Object()); }

  HAS_MEMBERS(EventTriggerListener)

 private:
  Routine StaySelected();

  RoutineHandle selected_;
};

}  // namespace tansy
