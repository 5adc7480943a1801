/*
 * Shows the exchange entries as cells under a progress bar, with a countdown that closes the panel
 * when their time is over. Opening fills the top and the cells, then ties `CountDown` to the timer
 * that ticks each second. Entries, reward count and end time are read from `ExchangeSystem`, so a
 * later tick sees a changed list or time.
 */
#include "game/events/dungeons/UIPanel_Exchange.h"

#include "engine/assets/Texts.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "game/events/dungeons/UI_Exchange_Item.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "game/widgets/bars/ShowProgress.h"
#include "game/widgets/cells/MakeCell.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

COMPONENT(UIPanel_Exchange)
DERIVED_MEMBERS_OF(UIPanel_Exchange, UIPanelBase, text_title, text_des, text_countDown, text_progress,
                   btn_Close, progressGift, Container, slider, m_ScrollView)

void UIPanel_Exchange::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_Exchange::OnShowUI() {
  RefreshTop();
  RefreshItems();
  // Added before waiting for the base, so ticks can already arrive while the panel is still
  // opening.
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UIPanel_Exchange::CountDown);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_Exchange::RefreshTop() {
  const ExchangeSystem& stand = ExchangeSystem::Instance();
  text_title->SetText(Texts::Get("Obj/Dungeon/Function1Title"));
  text_des->SetText(Texts::Get("Obj/Dungeon/Function1Describe"));
  gift_.ShowLater(stand.rateRewardItem.ShowRewardPrefabName(), progressGift, [](Ref<SceneObject> icon) {
    // The icon arrives later and may be null. The zero position puts it at the origin of
    // `progressGift`.
    if (icon) icon->GetNode().SetLocalPosition({0, 0, 0});
  });
  const int32_t paid = stand.GetRewardCount(), all = static_cast<int32_t>(stand.exchangeDatasList.size());
  ShowProgress(slider, text_progress, paid, all);
  // Without entries there is no time to show; the next tick of `CountDown` then hides the panel.
  if (all > 0) text_countDown->SetText(MyTimer::TextUntil(stand.refreshTime));
}

void UIPanel_Exchange::RefreshItems() {
  ShowCells(uI_Exchange_Items, Container, ExchangeSystem::Instance().exchangeDatasList,
            [this](UI_Exchange_Item& cell, const ExchangeSystem::ExchangeData& entry) {
              cell.SetData(entry);
              // Before the board opens, hide the panels that would cover it: this panel and the list of side
              // boards.
              cell.showAction = [panel = Ref<UIPanel_Exchange>(this)] {
                UISystem::Instance().HideUI(Consts::UIPanel_Dungeon);
                UISystem::Instance().HideUI(panel);
              };
            });
  // Comes after the cells are filled, so that the position applies to the new content.
  m_ScrollView->SetNormalizedPosition({0, 1});
}

/// Updates the time left. Hides the panel if there are no entries or their time is over.
void UIPanel_Exchange::CountDown() {
  const ExchangeSystem& stand = ExchangeSystem::Instance();
  // The comparison is strict: with a refresh time of 12:00:00, the panel still counts at 12:00:00
  // and hides at 12:00:01.
  if (stand.exchangeDatasList.empty() || stand.refreshTime < TimerSystem::ServerUtcNow()) {
    // Ticks can go on while the panel is closing; the check keeps them from asking to hide it
    // again.
    if (!IsHiding) UISystem::Instance().HideUI(this);
    return;
  }
  text_countDown->SetText(MyTimer::TextUntil(stand.refreshTime));
}

}  // namespace tansy
