/*
 * Fills a row with an event task and carries out the taps on its buttons. Both `Refresh` overloads
 * store their panel and hand the task to `SetTask`, which redraws at once if `OnBegin` has run and
 * otherwise leaves the first drawing to `OnBegin`. A tap on the complete button checks the needs
 * again, passes the task to the user model and then lets the row vanish. Which of the two panel
 * references is set decides whether that tap completes the task or leads to the board.
 */
#include "game/events/dress_up/UI_DressUpActiveTask_Item.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Texts.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/events/dress_up/DressUpActiveTaskItem.h"
#include "game/events/dress_up/UIPanel_DressUpActiveTask.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/lists/UIPanel_AllTask.h"

namespace tansy {

COMPONENT(UI_DressUpActiveTask_Item)
DERIVED_MEMBERS_OF(UI_DressUpActiveTask_Item, EventTaskRow)

void UI_DressUpActiveTask_Item::OnBegin() {
  btn_Goto1->Clicked.Add(this, &UI_DressUpActiveTask_Item::GoTo);
  btn_Complete->Clicked.Add(this, &UI_DressUpActiveTask_Item::Complete);
  // A task that was set before this point has not been drawn yet, so it is drawn now. Without a
  // task, `RefreshUI` returns at once.
  isStart = true;
  RefreshUI();
}

void UI_DressUpActiveTask_Item::SetTask(TaskRef task) {
  taskItem = std::move(task);
  Object().SetActive(true);
  if (isStart) RefreshUI();
}

void UI_DressUpActiveTask_Item::Refresh(TaskRef task, Ref<UIPanel_DressUpActiveTask> panel) {
  uIPanel_DressUpActiveTask = panel;
  SetTask(std::move(task));
}
void UI_DressUpActiveTask_Item::Refresh(TaskRef task, Ref<UIPanel_AllTask> panel) {
  uIPanel_AllTask = panel;
  SetTask(std::move(task));
}
void UI_DressUpActiveTask_Item::RefreshWithAdd(TaskRef task, Ref<UIPanel_DressUpActiveTask> panel) {
  Appear();
  Refresh(std::move(task), panel);
}

std::vector<TaskNeed> UI_DressUpActiveTask_Item::ShownNeeds(const std::string& board) const {
  std::vector<TaskNeed> needs = NeedsOf(taskItem->needItemList(), board);
  // The size is checked first because `resize` would fill up a shorter list with empty needs.
  if (needs.size() > MostShownNeeds) needs.resize(MostShownNeeds);
  return needs;
}

void UI_DressUpActiveTask_Item::RefreshUI() {
  if (!taskItem) return;
  if (Draw(Texts::Get(taskItem->taskDescribe), ShownNeeds(MergeLevelManager::MapName_Main),
           taskItem->rewardItemList()))
    GetNode().SetFirst();
}

void UI_DressUpActiveTask_Item::HidePanels() {
  if (uIPanel_DressUpActiveTask) UISystem::Instance().HideUI(uIPanel_DressUpActiveTask);
  if (uIPanel_AllTask) UISystem::Instance().HideUI(uIPanel_AllTask);
}

void UI_DressUpActiveTask_Item::GoTo() {
  if (!taskItem) return;
  HidePanels();
  GoToBoard(MergeLevelManager::MapName_Main);
}

void UI_DressUpActiveTask_Item::Complete() {
  if (!taskItem) return;
  if (uIPanel_AllTask) return GoTo();
  // Check again that the player has the needed items: another task may have used them up. The row counts the
  // items on the main board, so if an open side board has to pay and can't, lead the player to the main
  // board.
  const std::string payer = DressUpActiveManager::Instance().PayingBoard(*taskItem);
  // A task without needs passes, since `all_of` is true for an empty list. If the main board can't
  // pay, the row stays and is only redrawn with the current numbers.
  if (!std::ranges::all_of(ShownNeeds(payer), &TaskNeed::IsMet))
    return payer == MergeLevelManager::MapName_Main ? RefreshUI() : GoTo();
  // If the user model refuses the task, the row stays as it is: the board isn't refreshed and the
  // row doesn't vanish.
  if (!GameManager::Instance()->User->CompleteTask(taskItem, btn_Complete->GetNode().Position())) return;
  if (const Ref<MergeController> board = *MergeController::CurrentController) board->RefreshMergeTasks();
  CompleteTaskAction();
}

void UI_DressUpActiveTask_Item::CompleteTaskAction() {
  Vanish([this] {
    if (uIPanel_DressUpActiveTask) uIPanel_DressUpActiveTask->RefreshUIAfterCompleteTask();
  });
}

}  // namespace tansy
