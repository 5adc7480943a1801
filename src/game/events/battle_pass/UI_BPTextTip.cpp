/*
 * Sets the notice's translated text each time it is shown, before the base class shows the panel.
 */
#include "game/events/battle_pass/UI_BPTextTip.h"

#include "engine/assets/Texts.h"

namespace tansy {

COMPONENT(UI_BPTextTip)
DERIVED_MEMBERS_OF(UI_BPTextTip, UIPanelBase, t_Title)

Routine UI_BPTextTip::OnShowUI() {
  t_Title->SetText(Texts::Get("Obj/BattlePass/RewardView/Text"));
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
