#include "toolkit/components/TamsinCheatView.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "base/Format.h"
#include "engine/core/Camera.h"
#include "engine/core/Clock.h"
#include "engine/core/Screen.h"
#include "engine/input/Pointer.h"

namespace tansy {

COMPONENT(TamsinCheatView)
MEMBERS_OF(TamsinCheatView)

namespace {

/// The longest time between two taps of a tap code, in seconds. A tap that comes later begins a new tap code.
constexpr double LongestGap = 3;

/// Returns where the mouse or a finger was pressed down in this frame; nullopt if neither was.
std::optional<Vec2> TapOfFrame() {
  if (Pointer::WentDown()) return Pointer::Position();
  for (const Touch& touch : Touches::All())
    if (touch.phase == TouchPhase::Began) return touch.position;
  return {};
}

}  // namespace

Ref<TamsinCheat> TamsinCheatView::TamsinCheat() {
  if (!_TamsinCheat) _TamsinCheat = tansy::TamsinCheat::Instance();
  return _TamsinCheat;
}

void TamsinCheatView::OnFrame() {
  const Ref<tansy::TamsinCheat> cheat = TamsinCheat();
  if (!cheat || cheat->Authorized()) return;
  const std::optional<Vec2> tap = TapOfFrame();
  if (!tap) return;
  if (Clock::Time() - _lastCodeTime > LongestGap) _code.clear();
  _lastCodeTime = Clock::Time();

  const int digit = static_cast<int>(tap->x * 3 / static_cast<float>(Screen::Width())) + 1;
  _code += Format("{0}", digit);
  const bool isComplete = _code.size() == static_cast<size_t>(cheat->codeCount);
  // The tap code must be passed to `SetCode` before the handlers of `myCoded` are called, because a handler
  // may destroy this view or raise an error.
  if (isComplete) cheat->SetCode(std::exchange(_code, {}));
  const Ref<Camera> camera = Camera::Main();
  myCoded.Raise(camera ? camera->ScreenToWorld(*tap) : Vec3(0, 0, 0), digit, isComplete);
}

}  // namespace tansy
