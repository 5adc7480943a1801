#include "game/board/view/UIPanel_Merge.h"

#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/orders/goals/UI_NewDailyTask.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPanel_Merge)
DERIVED_MEMBERS_OF(UIPanel_Merge, UIMergeBase, btn_Close, btn_spawn, uI_NewDailyTask)

void UIPanel_Merge::OnInitUI() {
  UIPanelBase::OnInitUI();
  if (btn_Close) btn_Close->Clicked.Add(this, [this] { UISystem::Instance().HideUI(this); });
}

Routine UIPanel_Merge::OnShowUI() {
  if (mergeController) mergeController->SetMergeSystem(this);
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_Merge::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  if (mergeController) mergeController->CleanMap();
  MergeLevelManager::Instance().CloseMapData();
}

}  // namespace tansy
