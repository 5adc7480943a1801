/*
 * Draws the head above the dress-up tasks: its title, description and the progress of the round.
 */
#include "game/events/side/dress_up/ActiveTaskGroupItem.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/events/side/dress_up/DressUpActiveManager.h"

namespace tansy {

COMPONENT(ActiveTaskGroupItem)
MEMBERS_OF(ActiveTaskGroupItem, MainLineBg, t_MainLineName, t_MainLineDescription, s_progress, t_FinishCount,
           trans_group)
COMPONENT(ActiveTaskGroupItem_Christmas)
DERIVED_MEMBERS_OF(ActiveTaskGroupItem_Christmas, ActiveTaskGroupItem)

void ActiveTaskGroupItem::Refresh(DressUpActiveDefinition::DressUpActiveType type, bool /*Unlocked*/) {
  MainLineBg->SetActive(true);
  // For other types only the background is switched on; texts and bar stay as they are.
  if (type != DressUpActiveDefinition::DressUpActiveType::christmas) return;
  t_MainLineName->SetText(Texts::Get("Obj/Xmas/Title"));
  t_MainLineDescription->SetText(Texts::Get("Obj/Task/Describe/Xmas"));
  s_progress->SetValue(DressUpActiveManager::Instance().RoundShare());
  // Taken from the slider rather than from the manager, so the text agrees with the bar: 0.25
  // gives "25%".
  t_FinishCount->SetText(Format("{0:#0}%", s_progress->Value() * 100));
}

}  // namespace tansy
