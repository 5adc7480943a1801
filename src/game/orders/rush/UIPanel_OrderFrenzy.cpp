/*
 * Fills the rush panel and keeps its countdown running. A timer event calls `RefreshLeftTime`
 * every second from `OnShowUI` until `OnHideUI` unsubscribes it. Both buttons and the end of the
 * rush lead to `ClosePanel`.
 */
#include "game/orders/rush/UIPanel_OrderFrenzy.h"

#include "engine/assets/Texts.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

COMPONENT(UIPanel_OrderFrenzy)
DERIVED_MEMBERS_OF(UIPanel_OrderFrenzy, UIPanelBase, t_Title, btn_Close, t_Desc, t_LeftTime, btn_Okey, t_Okey)

void UIPanel_OrderFrenzy::OnInitUI() {
  UIPanelBase::OnInitUI();
  for (const Ref<Button>& button : {btn_Close, btn_Okey})
    button->Clicked.Add(this, &UIPanel_OrderFrenzy::ClosePanel);
}

Routine UIPanel_OrderFrenzy::OnShowUI() {
  TaskOrderSystem::OnFrenzyAnnounced();
  t_Title->SetText(Texts::Get("UI/OrderFanaticism/Title"));
  t_Okey->SetText(Texts::Get("UI/OrderFanaticism/Button"));
  const int32_t kind = TaskOrderSystem::Instance().frenzyDataStruct.orderType;
  // The kind of rush selects the text: `Content1` for a special order, `Content2` for a box on
  // every order.
  t_Desc->SetText(Texts::Get("UI/OrderFanaticism/Content" + std::to_string(kind)));
  // Shows the time at once instead of waiting up to a second for the first tick.
  RefreshLeftTime();
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UIPanel_OrderFrenzy::RefreshLeftTime);
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_OrderFrenzy::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  TimerSystem::Instance()->OnUpdatePerSecond.Remove(this, &UIPanel_OrderFrenzy::RefreshLeftTime);
}

void UIPanel_OrderFrenzy::RefreshLeftTime() {
  const TimeSpan left = TaskOrderSystem::Instance().FreanzyOrderLeftTime() - TimerSystem::ServerUtcNow();
  // Also covers a panel that opens when the rush is already over, because `OnShowUI` calls this
  // method too.
  if (left.Ticks() <= 0) return ClosePanel();
  t_LeftTime->SetText(MyTimer::ReturnTextUntilSecond_MaxShowTwo(left));
}

void UIPanel_OrderFrenzy::ClosePanel() { UISystem::Instance().HideUI(this); }

}  // namespace tansy
