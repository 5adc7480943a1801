#include "toolkit/components/EventTriggerListener.h"

#include "engine/input/PointerEvents.h"

namespace tansy {

COMPONENT(EventTriggerListener)
MEMBERS_OF(EventTriggerListener)

void EventTriggerListener::OnPress(PointerEvent&) {
  // `StaySelected` runs in every frame while the object is selected. To save time, it is only started if
  // `onSelect` or `onUpdateSelect` has a handler.
  if (!(onSelect.Empty() && onUpdateSelect.Empty()) && !selectRoutine_.IsRunning()) {
    OnSelect();
    selectRoutine_ = Start(StaySelected());
  }
  onDown.Raise(Object());
}

Routine EventTriggerListener::StaySelected() {
  while (true) {
    co_await NextFrame();
    if (Pointer::WentDown()) {
      const Ref<SceneObject> pressed = PointerEvents::HitAt(Pointer::Position());
      if (!pressed || !(pressed == &Object() || pressed->GetNode().IsChildOf(GetNode()))) co_return;
    }
    OnUpdateSelected();
  }
}

}  // namespace tansy
