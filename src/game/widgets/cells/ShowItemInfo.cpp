/*
 * Ties an info button to one item's definition. `RefreshPrefabName` looks up the definition and
 * binds the tap to it, and the tap opens the matching tip. The panel stored during the refresh is
 * the one that a tap may close.
 */
#include "game/widgets/cells/ShowItemInfo.h"

#include "engine/ui/controls/Button.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/UIPanelData_ShowTip.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(ShowItemInfo)

void ShowItemInfo::RefreshPrefabName(const std::string& name, Ref<UIPanelBase> panel) {
  templateName = name;
  curPanel = panel;
  const auto definition = MergeItemDefinition::Find(name);
  if (!definition || (definition->CategoryType != MergeItemCategoryType::bag &&
                      definition->WindowType == MergeItemWindowType::none))
    Object().SetActive(false);
  const Ref<Button> button = Get<Button>();
  if (!button || !definition) return;
  // Without this, a second refresh would leave the old handler in place, and a tap would open the
  // previous item's tip, too.
  button->Clicked.Clear();
  button->Clicked.Add(this, [this, definition] { ShowTipBtnClick(definition); });
}

void ShowItemInfo::ShowTipBtnClick(const std::shared_ptr<const MergeItemDefinition>& definition) const {
  if (!definition || definition->WindowType == MergeItemWindowType::none) return;
  UISystem& panels = UISystem::Instance();
  panels.ShowUI(std::make_shared<UIPanelData_ShowTip>(definition->PrefabName, definition->WindowType));
  // Tips that lead to tips would pile up.
  constexpr size_t MostOpenTips = 2;
  std::vector<Ref<UIPanelBase>> tips;
  panels.TryGetUIList({"UIPanel_ShowTip", "UIPanel_ShowOutputTip", "UIPanel_ShowCountTip",
                       "UIPanel_ShowSpecialTip", "UIPanel_ShowRareTip"},
                      tips);
  // The limit counts the five kinds of tip together. With two in the list nothing closes; with
  // three, the panel holding this button does.
  if (tips.size() > MostOpenTips && curPanel) panels.HideUI(curPanel);
}

}  // namespace tansy
