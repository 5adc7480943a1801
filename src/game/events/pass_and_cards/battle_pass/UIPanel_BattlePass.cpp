/*
 * Registers the panel and its own field `trans_ScoreTarget` on top of the base's members.
 */
#include "game/events/pass_and_cards/battle_pass/UIPanel_BattlePass.h"

namespace tansy {

COMPONENT(UIPanel_BattlePass)
DERIVED_MEMBERS_OF(UIPanel_BattlePass, UIPanelBase, trans_ScoreTarget)

}  // namespace tansy
