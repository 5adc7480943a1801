/*
 * Changes the alpha of a canvas group step by step. `FadeInAnim` and `FadeOutAnim` choose a
 * target, `ActionAnim` ends the previous fade and computes the speed, and `OnFrame` applies it
 * until `_endTime`. `StopActionAnim` ends a fade and calls its callback.
 */
#include "game/widgets/overlays/CanvasGroupFade.h"

#include <utility>

#include "engine/core/Clock.h"

namespace tansy {

COMPONENT(CanvasGroupFade)
MEMBERS_OF(CanvasGroupFade, canvasGroup, fadeInTime, fadeOutTime)

void CanvasGroupFade::OnCreate() {
  if (!canvasGroup) canvasGroup = GetOrAdd<CanvasGroup>();
  _alpValue = canvasGroup->Alpha();
  // Call `OnFrame` only during a fade.
  SetEnabled(_action);
}

void CanvasGroupFade::FadeInAnim(CallBack actionCallBack) {
  // `IsRising` looks at the speed of the last fade, which is kept after it ends, so `_action` must
  // be checked too.
  if (!canvasGroup || (_action && IsRising())) return;
  canvasGroup->SetAlpha(0);
  ActionAnim(_alpValue, std::move(actionCallBack));
}

void CanvasGroupFade::FadeOutAnim(CallBack actionCallBack) {
  if (!canvasGroup || (_action && !IsRising())) return;
  ActionAnim(0, std::move(actionCallBack));
}

void CanvasGroupFade::ActionAnim(float targetAlpValue, CallBack actionCallBack) {
  StopActionAnim();
  if (!canvasGroup) return;
  _actionCallBack = std::move(actionCallBack);
  const float way = targetAlpValue - canvasGroup->Alpha();
  if (way == 0) {
    StopActionAnim();
    return;
  }
  const float seconds = way > 0 ? fadeInTime : fadeOutTime;
  _targetAlpValue = targetAlpValue;
  // From alpha 1 to 0 in 0.1 seconds, this is -10 per second. From 0.5 it is -5, so a shorter way
  // takes just as long.
  _changeAplSpeed = way / seconds;
  _endTime = Clock::Time() + seconds;
  _action = true;
  SetEnabled(true);
}

void CanvasGroupFade::OnFrame() {
  if (!_action) return;
  if (canvasGroup && Clock::Time() < _endTime) {
    canvasGroup->SetAlpha(canvasGroup->Alpha() + _changeAplSpeed * Clock::Dt());
    return;
  }
  // The steps of the frames rarely add up to the exact target, so set it.
  if (canvasGroup) canvasGroup->SetAlpha(_targetAlpValue);
  StopActionAnim();
}

void CanvasGroupFade::StopActionAnim() {
  _action = false;
  SetEnabled(false);
  // Remove the callback before calling it, since it may start the next fade.
  std::exchange(_actionCallBack, {})();
}

void CanvasGroupFade::ResetAlpha() {
  if (canvasGroup) canvasGroup->SetAlpha(_alpValue);
}

}  // namespace tansy
