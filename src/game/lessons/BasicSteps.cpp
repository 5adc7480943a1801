/*
 * Runs the tutorial steps that need no target. OnBeginTutor sets up the layer and hands a
 * continuation from UI_TutorManager to a timer of the layer, to a tap, or to both; calling it
 * moves the tutorial on. OnEndTutor then cleans up what the step left running or changed. The
 * steps share the layer and its alpha, so a step that changes the alpha affects the ones after it.
 */
#include "game/lessons/BasicSteps.h"

#include "game/lessons/UI_TutorLayer.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

RECORD_TYPE(UI_TutorAtomBaseData, UI_TutorStart)
RECORD_TYPE(UI_TutorAtomBaseData, UI_TutorEnd)
RECORD_TYPE(UI_TutorAtomBaseData, UI_TutorDelayTime)
RECORD_TYPE(UI_TutorAtomBaseData, UI_TutorShowTips)

void UI_TutorStart::OnBeginTutor(UI_TutorLayer& layer) {
  layer.Object().SetActive(true);
  if (!KeepStartAlpha_) layer.SetAlpha(StartAlpha_);
  fade_ = Tween::Alpha(layer.Mask(), EndAlpha_, FadeInTime_);
  // The delay counts from now, not from the end of the fade, so both times are added: a fade of
  // 0.5 and a pause of 1 give 1.5 seconds.
  layer.CallLater(FadeInTime_ + GoNextTutorTime_, UI_TutorManager::GoOnFromHere());
}

void UI_TutorStart::OnEndTutor(UI_TutorLayer& layer) {
  // If the step ends early, jump to the end of the fade, so that the next step finds the layer at
  // `EndAlpha_`.
  fade_.Complete();
  UI_TutorAtomBaseData::OnEndTutor(layer);
}

void UI_TutorEnd::OnBeginTutor(UI_TutorLayer& layer) {
  fade_ = Tween::Alpha(layer.Mask(), EndAlpha_, FadeInTime_);
  layer.CallLater(FadeInTime_, UI_TutorManager::GoOnFromHere(UI_TutorManager::EndCurrentTutor));
}

void UI_TutorEnd::OnEndTutor(UI_TutorLayer& /*layer*/) { fade_.Stop(); }

void UI_TutorDelayTime::OnBeginTutor(UI_TutorLayer& layer) {
  layer.CallLater(DelayTime_, UI_TutorManager::GoOnFromHere());
  if (DialogInfo) DialogInfo->ShowDialoa(layer);
}

void UI_TutorShowTips::OnBeginTutor(UI_TutorLayer& layer) {
  if (!TemplateShowObject_.empty()) {
    ShowObject_ = AssetSystem::Instance().Instantiate(TemplateShowObject_, layer.GetNode());
    UI_TutorShowObject::ShowPointer(ShowObject_);
  }
  if (NotUseMaskLayer) layer.SetAlpha(0);
  if (DialogInfo) DialogInfo->ShowDialoa(layer);
  // The timer and the tap share this continuation, so whichever comes first ends the step.
  const std::function<void()> goOn = UI_TutorManager::GoOnFromHere();
  if (AutoGoNextTutorTime > 0) layer.CallLater(AutoGoNextTutorTime, goOn);
  if (!CanTouchGoNextTutor) return;
  ControlObject_ = layer.Mask()->GetOrAdd<UI_TutorClick>();
  // With a delay, the event starts out as used, which holds taps back until ReUseEvent is called
  // below. Without one, the first tap counts.
  ControlObject_->mEventUsed = TouchGoNextTutorDelayTime > 0;
  ControlObject_->OnClick.Add(&layer, goOn);
  if (TouchGoNextTutorDelayTime > 0)
    layer.CallLater(TouchGoNextTutorDelayTime, [ear = ControlObject_] {
      // The timer may have ended the step before this delay is over, and OnEndTutor destroys the
      // component. The reference is then empty.
      if (ear) ear->ReUseEvent();
    });
}

void UI_TutorShowTips::OnEndTutor(UI_TutorLayer& layer) {
  UI_TutorAtomBaseData::OnEndTutor(layer);
  if (NotUseMaskLayer) layer.SetAlpha(UI_TutorLayer::DarkAgain);
  // The component sits on the mask, which outlives the step. If it stayed, taps during later steps
  // would still reach this step's listener.
  if (ControlObject_) ControlObject_->DestroyComponent();
  UI_TutorShowObject::HidePointer(ShowObject_, templateShowObjectAutoDestory_);
}

// --- Checks of the data ---------------------------------------------------------------------

std::string UI_TutorStart::CheckMember() const {
  return FadeInTime_ < 0 || GoNextTutorTime_ < 0
             ? "时间不能为负数! (FadeInTime or GoNextTutorTime is below 0)"
             : "";
}
std::string UI_TutorEnd::CheckMember() const {
  return FadeInTime_ < 0 ? "遮挡层渐隐时间不能为负数! (FadeInTime is below 0)" : "";
}
std::string UI_TutorDelayTime::CheckMember() const {
  return DelayTime_ < 0 ? "延迟时间不能为负数! (DelayTime is below 0)" : "";
}
std::string UI_TutorShowTips::CheckMember() const {
  if (AutoGoNextTutorTime < 0 || TouchGoNextTutorDelayTime < 0)
    return "时间不能为负数! (AutoGoNextTutorTime or TouchGoNextTutorDelayTime is below 0)";
  // With a time of 0 and no taps, OnBeginTutor hands the continuation to nobody, so the step would
  // never end.
  return AutoGoNextTutorTime == 0 && !CanTouchGoNextTutor ? "展示永远不会结束! (neither time nor tap ends it)"
                                                          : "";
}

}  // namespace tansy
