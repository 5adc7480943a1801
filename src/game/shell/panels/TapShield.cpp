/*
 * Activates an object at the newest touch and deactivates it when the tapping ends. Raising it
 * again moves it and restarts the wait.
 */
#include "game/shell/panels/TapShield.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Screen.h"
#include "engine/input/Pointer.h"

namespace tansy {

COMPONENT(TapShield)

void TapShield::Raise(double pause) {
  // Another call may have asked for a longer pause.
  pause_ = Object().ActiveSelf() ? std::max(pause_, pause) : pause;
  Object().SetActive(true);
  GetNode().SetPosition(Screen::ToCanvasPlane(Touches::Newest().position));
  Stop(catching_);
  catching_ = Start(CatchTaps());
}

Routine TapShield::CatchTaps() {
  co_await UntilTapsEnd(pause_, /*longest=*/2.5 * pause_);
  Object().SetActive(false);
}

Routine TapShield::UntilTapsEnd(double pause, double longest) {
  const double start = Clock::UnscaledTime();
  // Each touch postpones the end, up to the limit. With `pause` 0.4 and `longest` 1, touches at
  // 0.3 and 0.7 move it to 0.7, then to 1 instead of 1.1.
  for (double lastTap = start; Clock::UnscaledTime() < std::min(lastTap + pause, start + longest);) {
    co_await NextFrame();
    if (Touches::Newest().phase < TouchPhase::Ended) lastTap = Clock::UnscaledTime();
  }
}

}  // namespace tansy
