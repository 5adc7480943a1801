/*
 * Finishes the first active story task of the current user and plays its build cutscene, without
 * spending or paying out anything. `OnInitUI` puts two listeners on one button: the first moves
 * the button to the top root node and hides the panel, the second finishes the task. The button
 * therefore outlives the visible panel, and each later tap finishes one more task.
 */
#include "game/map/screen/UIPanel_TownGallery.h"

#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(UIPanel_TownGallery)
DERIVED_MEMBERS_OF(UIPanel_TownGallery, UIPanelBase, btn_Build)

void UIPanel_TownGallery::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_Build->Clicked.Add(this, &UIPanel_TownGallery::LeaveButton);
  btn_Build->Clicked.Add(btn_Build.Get(), [] { FinishNextTask(); });
}

void UIPanel_TownGallery::LeaveButton() {
  // Must leave the panel before the panel is hidden, or the button would disappear with it.
  btn_Build->GetNode().SetParent(UISystem::Instance().topRootTran);
  UISystem::Instance().HideUI(this);
}

void UIPanel_TownGallery::FinishNextTask() {
  UserModel& user = *GameManager::Instance()->User;
  // `open` is a local list, so `id` stays valid after the status change below.
  const std::vector<std::string> open = user.GetTasks(TaskStatus::Active);
  if (open.empty()) return;
  const std::string& id = open.front();
  user.GetTaskInfo(id)->SetStatus(TaskStatus::Finish, true);
  user.WaitExitUIAndPlayCutscene(TaskConfig::Current().GetItem(id)->GetStartBuildCutsceneIdPath());
  GameManager::Instance()->uIPanel_LevelSelect->DestroyOldTaskStar(id);
  MapManager::Current()->UpdateMapArea();
}

}  // namespace tansy
