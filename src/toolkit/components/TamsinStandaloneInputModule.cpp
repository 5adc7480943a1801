#include "toolkit/components/TamsinStandaloneInputModule.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvents.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

COMPONENT(TamsinStandaloneInputModule)
MEMBERS_OF(TamsinStandaloneInputModule, _multiTouchEnabled, _singleClickInterval)

void TamsinStandaloneInputModule::OnActivate() {
  // Forget the last finger, because it may have been lifted while the module was inactive.
  _lastFingerID = NoFinger;
  Input::SetTouchPass({this, &TamsinStandaloneInputModule::Process});
}
void TamsinStandaloneInputModule::OnDeactivate() { Input::SetTouchPass({}); }

void TamsinStandaloneInputModule::Process() {
  for (const Touch& touch : Touches::All()) {
    const bool pressed = touch.phase == TouchPhase::Began;
    const bool released = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    if (pressed && _lastFingerID == NoFinger) _lastFingerID = touch.id;
    if (_multiTouchEnabled || touch.id == _lastFingerID) {
      if (pressed || released)
        ProcessTouchPress(touch, pressed, released);
      else
        PointerEvents::ProcessTouch(touch);
    } else if (released) {
      // This finger is ignored now. But if it touched an object while several fingers were allowed, that
      // object is still waiting for the finger to be lifted. The touch is reported as cancelled, so that the
      // object doesn't count as tapped.
      Touch lost = touch;
      lost.phase = TouchPhase::Cancelled;
      PointerEvents::ProcessTouch(lost);
    }
    if (released && touch.id == _lastFingerID) _lastFingerID = NoFinger;
  }
}

void TamsinStandaloneInputModule::ProcessTouchPress(const Touch& pointerEvent, bool pressed, bool released) {
  if (pressed) {
    // The object must be found before the press is handled, because a listener may put another object under
    // the finger. If the finger hits a part of a button, such as its text, the press counts for the button.
    const Ref<SceneObject> hit = PointerEvents::HitAt(pointerEvent.position);
    const Ref<Selectable> control = hit ? hit->GetInParents<Selectable>() : Ref<Selectable>();
    CountClick(control ? control->Object() : hit);
    PointerEvents::ProcessTouch(pointerEvent);
  }
  if (released)
    PointerEvents::ProcessTouch(pointerEvent, [this](SceneObject& tapped) { return MayTap(tapped); });
}

void TamsinStandaloneInputModule::CountClick(const Ref<SceneObject>& pressed) {
  constexpr double LongestPause = 0.3;
  const double now = Clock::UnscaledTime();
  const bool isAgain = pressed && pressed == _lastPress && now - _lastPressTime < LongestPause;
  _clickCount = isAgain ? _clickCount + 1 : 1;
  _lastPress = pressed;
  _lastPressTime = now;
}

bool TamsinStandaloneInputModule::MayTap(SceneObject& object) {
  if (!_multiTouchEnabled && _lastSingleClickObject == &object &&
      Clock::UnscaledTime() - _lastSingleClickTime <= _singleClickInterval)
    return false;
  _lastSingleClickObject = object;
  _lastSingleClickTime = Clock::UnscaledTime();
  return true;
}

}  // namespace tansy
