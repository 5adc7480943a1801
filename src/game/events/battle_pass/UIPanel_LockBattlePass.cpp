/*
 * Shows one message and a button that closes the panel.
 */
#include "game/events/battle_pass/UIPanel_LockBattlePass.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/events/battle_pass/BattlePassDefinition.h"
#include "game/events/battle_pass/BattlePassSystem.h"

namespace tansy {

COMPONENT(UIPanel_LockBattlePass)
DERIVED_MEMBERS_OF(UIPanel_LockBattlePass, UIPanelBase, btn_Continue, t_desc)

void UIPanel_LockBattlePass::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Continue);
}

Routine UIPanel_LockBattlePass::OnShowUI() {
  // The text is chosen anew each time the panel is shown. IsOpen() does not consider the player's
  // level here: an open pass gives the level condition, a closed one the notice that it is coming.
  t_desc->SetText(BattlePassSystem::Instance().IsOpen()
                      ? Format(Texts::Get("Obj/Team/JoinCondition"), BattlePassDefinition::openLv)
                      : Texts::Get("BP/ComingSoon"));
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
