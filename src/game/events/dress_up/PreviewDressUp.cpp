/*
 * Resolves an item name to a town object and a look, hides the panels over the town and asks the
 * town screen to show that look. The lookup comes first, so an item that it does not know leaves
 * the panels as they are.
 */
#include "game/events/dress_up/PreviewDressUp.h"

#include "engine/ui/controls/Button.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(PreviewDressUp)
MEMBERS_OF(PreviewDressUp, itemName)

void PreviewDressUp::OnBegin() {
  const Ref<Button> button = Get<Button>();
  if (!button) return;
  // Clear first, so that a tap runs only `Preview`, even if a handler was already attached to this
  // button.
  button->Clicked.Clear();
  button->Clicked.Add(this, &PreviewDressUp::Preview);
}

void PreviewDressUp::ShowInTown(const std::string& itemName) {
  std::string indicator;
  int32_t look = 0;
  if (!DressupSystem::Instance().GetDressInfoByMergeItemName(itemName, indicator, look)) return;
  UISystem& panels = UISystem::Instance();
  if (Ref<UIPanelBase> board;
      panels.TryGetUI(Consts::UIPanel_Merge, board) && board->Object().ActiveInScene())
    panels.HideUI(board);
  for (const char* const event : {Consts::UIPanel_DressUpActiveMain_Christmas, Consts::UIPanel_DressUpActive,
                                  "UIPanel_DressUpActiveTask", Consts::UIPanel_ThemeTask})
    panels.HideUI(event);
  if (const Ref<UIPanel_LevelSelect> town = GameManager::Instance()->uIPanel_LevelSelect)
    town->PreviewDress(indicator, look);
}

}  // namespace tansy
