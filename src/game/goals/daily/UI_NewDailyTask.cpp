/*
 * Shows a small card with the prize of the day, its progress and the time left, and opens the full
 * panel when tapped. After `InitItem`, the card is driven by two events: the timer renews the
 * countdown each second, and `HasRewardCanClaim` updates the red point and everything else.
 */
#include "game/goals/daily/UI_NewDailyTask.h"

#include "base/Format.h"
#include "engine/ui/Canvas.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(UI_NewDailyTask)
MEMBERS_OF(UI_NewDailyTask, smoothTweenItem, btn_OpenTaskView, itemParent, t_ItemCount, slider_Progress,
           t_Progress, t_LeftTime, redPoint, finishObj)

void UI_NewDailyTask::InitItem() {
  btn_OpenTaskView->Clicked.Add(
      this, [] { UISystem::Instance().ShowUI(Consts::UIPanel_NewDailyTask, UIShowLayer::TopPopup); });
  Osprey::Timer::TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UI_NewDailyTask::RefreshLeftTime);
  NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  // Has to come before the check below, or the card would miss that first event and stay unfilled
  // until the next one.
  goals.HasRewardCanClaim.Add(this, &UI_NewDailyTask::RefreshredPoint);
  // Raises `HasRewardCanClaim`. The card listens to this event and then shows the present state.
  goals.CheckHasTaskComplete();
}

void UI_NewDailyTask::RefreshredPoint(bool show) {
  redPoint->SetActive(show);
  RefreshItem();
}

void UI_NewDailyTask::RefreshLeftTime() {
  t_LeftTime->SetText(MyTimer::TextUntil(NewDailyTaskSystem::Instance().activeDailyEndTime));
}

void UI_NewDailyTask::RefreshItem() {
  RefreshLeftTime();
  ShowProgress(slider_Progress, t_Progress);
  const MergeRewardItem& prize = NewDailyTaskSystem::Instance().finialReward;
  const std::string icon = prize.ShowRewardPrefabName();
  if (!icon.empty() && !prize_.Shows(icon)) prize_.Show(icon, itemParent);
  t_ItemCount->SetText(IconSlot::CountText(prize.num));
  const bool isClaimed = NewDailyTaskSystem::Instance().hasClaimFinishReward;
  finishObj->SetActive(isClaimed);
  t_ItemCount->Object().SetActive(!isClaimed);
  itemParent->GetOrAdd<CanvasGroup>()->SetAlpha(isClaimed ? 0.5f : 1);
}

// Static, because the panel of the daily goals uses it for its own bar as well.
void UI_NewDailyTask::ShowProgress(const Ref<Slider>& slider, const Ref<Text>& text) {
  const NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  const int32_t need = goals.finialRewardNeed;
  // The list holds claimed goals of all groups, so it can be longer than the prize needs. With 7
  // claimed and 5 needed, the text is "5/5".
  const int32_t claimed = std::min(static_cast<int32_t>(goals.hasClaimDailyList.size()), need);
  // If no goals are needed, `claimed` is 0 too, so the comparison fails and the bar is full
  // without a division by zero.
  slider->SetValue(claimed < need ? static_cast<float>(claimed) / static_cast<float>(need) : 1);
  text->SetText(Format("{0}/{1}", claimed, need));
}

}  // namespace tansy
