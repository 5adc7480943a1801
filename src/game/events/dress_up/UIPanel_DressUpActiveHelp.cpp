/*
 * Fills in the help texts of the event and closes on its button. The texts are set before the base
 * class shows the panel, so it never opens with the wording of the template.
 */
#include "game/events/dress_up/UIPanel_DressUpActiveHelp.h"

#include <algorithm>
#include <array>

#include "engine/assets/Texts.h"
#include "game/shell/names/Terms.h"

namespace tansy {

COMPONENT(UIPanel_DressUpActiveHelp)
DERIVED_MEMBERS_OF(UIPanel_DressUpActiveHelp, UIPanelBase, t_Title, t_ItemNames, btn_Close, t_ContinueBtn)
COMPONENT(UIPanel_DressUpActiveHelp_Christmas)
DERIVED_MEMBERS_OF(UIPanel_DressUpActiveHelp_Christmas, UIPanel_DressUpActiveHelp)

void UIPanel_DressUpActiveHelp::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_DressUpActiveHelp::OnShowUI() {
  constexpr std::array steps = {"Obj/ChristmasActivities/Tips/Text1", "Obj/ChristmasActivities/Tips/Text2",
                                "Obj/ChristmasActivities/Tips/Text3", "Obj/Task/Xmas1"};
  t_Title->SetText(Texts::Get("Obj/ChristmasActivities/Tips/Tittle"));
  // The shorter list sets the limit. With 3 labels the fourth text is dropped; with 6 labels the
  // last two are left unchanged.
  for (size_t i = 0; i < std::min(steps.size(), t_ItemNames.size()); ++i)
    t_ItemNames[i]->SetText(Texts::Get(steps[i]));
  t_ContinueBtn->SetText(Texts::Get(Terms::GotIt));
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
