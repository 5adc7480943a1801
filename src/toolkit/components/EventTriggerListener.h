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

  /// The object's own, added when it has none.
  static Ref<EventTriggerListener> Get(Ref<SceneObject> object) {
    return object->GetOrAdd<EventTriggerListener>();
  }

  void OnTap(PointerEvent&) override { onClick.Raise(Object()); }
  void OnPress(PointerEvent&) override { onDown.Raise(Object()); }
  void OnRelease(PointerEvent&) override { onUp.Raise(Object()); }
  void OnHover(bool inside) override { (inside ? onEnter : onExit).Raise(Object()); }

  HAS_MEMBERS(EventTriggerListener)
};

}  // namespace tansy
