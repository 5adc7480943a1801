/*
 * Keeps a value within its limits and draws it as a fill and in percent. Changes of the value go
 * through `SetCurrValue`, which also turns the calls of `OnFrame` on or off and reports when the
 * bar becomes full. `SetValueTween` only sets a target, and `OnFrame` then moves the value towards
 * it step by step.
 */
#include "game/widgets/bars/ProgressBar.h"

#include <algorithm>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "toolkit/utils/StringUtil.h"

namespace tansy {

COMPONENT(ProgressBar)
MEMBERS_OF(ProgressBar, fillImage, progressText, noticeText, minValue, maxValue, invokeFinishImmedia,
           progressType, progressStep, progressSpeed, targetValue, currValue)

void ProgressBar::OnCreate() { SetCurrValue(currValue); }

float ProgressBar::InRange(float value) const { return std::max(minValue, std::min(value, maxValue)); }

float ProgressBar::progress() const {
  return maxValue > minValue ? (currValue - minValue) / (maxValue - minValue) : 0;
}

void ProgressBar::SetCurrValue(float value) {
  const float before = std::exchange(currValue, InRange(value));
  // Call `OnFrame` only while the bar grows.
  SetEnabled(targetValue > currValue);
  UpdateFillView();
  if (progressText) progressText->SetText(StringUtil::ProgressString(progress()));
  // Reports only a rise to the maximum: with a maximum of 1, going from 0.5 to 1 counts, but
  // setting 1 again doesn't.
  if (currValue < maxValue || currValue <= before) return;
  if (invokeFinishImmedia || !Object().ActiveInScene())
    InvokeFinished();
  else
    Start(FinishInNextFrame());
}

Routine ProgressBar::FinishInNextFrame() {
  co_await NextFrame();
  InvokeFinished();
}

void ProgressBar::SetValueImmedia(float per) {
  // Limit the target. The bar could never reach a target beyond the maximum, so `OnFrame` would be called
  // forever.
  targetValue = InRange(per);
  SetCurrValue(per);
}

void ProgressBar::SetValueTween(float per, Delegate<> onCompleted) {
  targetValue = InRange(per);
  SetEnabled(targetValue > currValue);
  if (targetValue <= currValue)
    onCompleted();
  else
    onTweenCompleted = std::move(onCompleted);
}

void ProgressBar::SetNoticeText(const std::string& text) {
  if (noticeText) noticeText->SetText(text);
}

void ProgressBar::UpdateFillView() {
  if (fillImage) fillImage->SetFillAmount(progress());
}

void ProgressBar::OnFrame() {
  const float step = progressType == ProgressType::Step ? progressStep : progressSpeed * Clock::Dt();
  // `min` makes the last step land exactly on the target, so the comparison below holds: 0.98 plus
  // 0.05 with target 1 gives 1.
  SetCurrValue(std::min(currValue + step, targetValue));
  // The delegate is emptied before it runs, so a callback that starts a new tween can store its
  // own.
  if (currValue == targetValue) std::exchange(onTweenCompleted, {})();
}

}  // namespace tansy
