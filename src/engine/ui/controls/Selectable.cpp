/*
 * Draws a control smaller while it is pressed. Press and release only set a flag, and a routine
 * moves the spring towards it each frame until the control is released and at rest.
 */
#include "engine/ui/controls/Selectable.h"

#include "engine/core/Clock.h"

namespace tansy {

DERIVED_MEMBERS_OF(Pressable, Selectable, showsPress_)

COMPONENT(Selectable)
MEMBERS_OF(Selectable, interactable_)

Affine Pressable::PressTransform() const {
  constexpr float PressedScale = 0.94f;
  const Vec2 middle = GetRect() ? GetRect()->LocalArea().Center() : Vec2(0, 0);
  // Half pressed, a depth of 0.5 gives a scale of 0.97.
  const float scale = 1 + (PressedScale - 1) * depth_.value;
  return Affine::Shift(middle) * Affine::Scale(scale, scale) * Affine::Shift(-middle);
}

void Pressable::OnPress(PointerEvent&) {
  pressed_ = showsPress_;
  if (pressed_ && !pressRoutine_) pressRoutine_ = Start(AnimatePress());
}

void Pressable::OnRelease(PointerEvent&) { pressed_ = false; }

void Pressable::OnDeactivate() {
  pressed_ = false;
  depth_.value = depth_.speed = 0;
}

Routine Pressable::AnimatePress() {
  do {
    const float target = pressed_ ? 1.0f : 0.0f;
    depth_.Advance(target, Clock::UnscaledDt());
    // Without this snap to the target, the spring would only creep towards 0 and keep the loop
    // running.
    depth_.StopIfNear(target, 0.01f);
    GetNode().LookChanged();
    co_await NextFrame();
  } while (pressed_ || depth_.value != 0);
}

}  // namespace tansy
