/*
 * Fills the row of a task and handles its two buttons, of which one leads to the main board and
 * the other completes the task. `Refresh` can come before `OnBegin`; it then only keeps the task,
 * and `OnBegin` draws it. After a completion the row vanishes first, and the panel rebuilds its
 * rows when that animation ends.
 */
#include "game/events/theme_tasks/UI_ThemeTask_Item.h"

#include <utility>

#include "engine/assets/Texts.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/events/theme_tasks/ThemeTaskManager.h"
#include "game/events/theme_tasks/UIPanel_ThemeTask.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(UI_ThemeTask_Item)
DERIVED_MEMBERS_OF(UI_ThemeTask_Item, EventTaskRow)

void UI_ThemeTask_Item::OnBegin() {
  btn_Goto1->Clicked.Add(this, &UI_ThemeTask_Item::ShowBoard);
  btn_Complete->Clicked.Add(this, &UI_ThemeTask_Item::Complete);
  isStart = true;
  RefreshUI();
}

void UI_ThemeTask_Item::Refresh(std::shared_ptr<ThemeTaskItem> task, Ref<UIPanel_ThemeTask> panel) {
  taskItem = std::move(task);
  uIPanel_ThemeTask = panel;
  Object().SetActive(true);
  if (isStart) RefreshUI();
}

void UI_ThemeTask_Item::RefreshWithAdd(std::shared_ptr<ThemeTaskItem> task, Ref<UIPanel_ThemeTask> panel) {
  // The result is ignored: a task that is already open still gets its row.
  ThemeTaskManager::Current().AddNowOpenThemeTask(task);
  Appear();
  Refresh(std::move(task), panel);
}

void UI_ThemeTask_Item::RefreshUI() {
  if (!taskItem) return;
  Draw(Texts::Get(taskItem->taskDescribe), NeedsOf(taskItem->needItemList(), MergeLevelManager::MapName_Main),
       taskItem->rewardItemList(ThemeTaskManager::Current().TTActType));
}

void UI_ThemeTask_Item::ShowBoard() {
  if (!taskItem) return;
  GoToBoard(MergeLevelManager::MapName_Main);
  UISystem::Instance().HideUI(uIPanel_ThemeTask);
}

void UI_ThemeTask_Item::Complete() {
  if (!taskItem) return;
  // Check again that the player has the needed items: another task may have used them up.
  if (!ThemeTaskManager::HasAllFor(*taskItem)) return RefreshUI();
  // The row vanishes only if the model accepts the completion. Otherwise it stays as it is.
  if (GameManager::Instance()->User->CompleteTask(taskItem, btn_Complete->GetNode().Position()))
    CompleteTaskAction();
}

void UI_ThemeTask_Item::CompleteTaskAction() {
  Vanish([this] {
    // The panel can be gone by the time the animation ends, hence the check.
    if (uIPanel_ThemeTask) uIPanel_ThemeTask->RefreshUIAfterCompleteTask();
  });
}

}  // namespace tansy
