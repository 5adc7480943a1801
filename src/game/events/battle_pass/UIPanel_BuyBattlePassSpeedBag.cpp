#include "game/events/battle_pass/UIPanel_BuyBattlePassSpeedBag.h"

#include "game/events/battle_pass/BattlePassSystem.h"

namespace tansy {

COMPONENT(UIPanel_BuyBattlePassSpeedBag)
DERIVED_MEMBERS_OF(UIPanel_BuyBattlePassSpeedBag, UIPanelBase, t_Desc, btn_Buy, t_BuyBtn, btn_Cancel,
                   t_CancelBtn)

void UIPanel_BuyBattlePassSpeedBag::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_Buy->Clicked.Add(this, [] { BattlePassSystem::Instance().BuySpeedUpPackage(); });
  HideBy(btn_Buy);
  HideBy(btn_Cancel);
}

Routine UIPanel_BuyBattlePassSpeedBag::OnShowUI() {
  // These texts are fixed, including "todo". They are not translated, because the panel is unused.
  t_Desc->SetText("活动快到期了，你还有很多奖励没有领取,todo");
  t_BuyBtn->SetText("购买");
  t_CancelBtn->SetText("取消");
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
