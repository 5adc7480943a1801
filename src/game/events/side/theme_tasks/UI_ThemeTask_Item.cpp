/*
 * Draws one task as a row and lets the player act on it. Refresh stores the task and the panel,
 * but drawing waits until OnBegin has connected the buttons. RefreshUI derives from the task's
 * needs which of the two looks is visible, and with it which button: one leads to the board, the
 * other completes the task. After a completion the row shrinks, and only when it is gone does the
 * panel refresh.
 */
#include "game/events/side/theme_tasks/UI_ThemeTask_Item.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "engine/ui/controls/Button.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/events/side/theme_tasks/ThemeTaskManager.h"
#include "game/events/side/theme_tasks/UIPanel_ThemeTask.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskCells.h"
#include "game/tasks/lists/TaskRewardItem.h"

namespace tansy {

COMPONENT(UI_ThemeTask_Item)
MEMBERS_OF(UI_ThemeTask_Item, root_N, t_TaskDesc_N, itemBg_N, t_ItemCount_N, btn_Goto1, t_Goto1, root_C,
           t_TaskDesc_C, itemBg_C, t_ItemCount_C, btn_Complete, t_Complete, itemRoot, completeTag,
           rewardsGroup)

void UI_ThemeTask_Item::OnBegin() {
  btn_Goto1->Clicked.Add(this, &UI_ThemeTask_Item::ShowBoard);
  btn_Complete->Clicked.Add(this, &UI_ThemeTask_Item::Complete);
  isStart = true;
  // Draws a task that Refresh stored before this point; without one, nothing happens.
  RefreshUI();
}

void UI_ThemeTask_Item::Refresh(std::shared_ptr<ThemeTaskItem> task, Ref<UIPanel_ThemeTask> panel) {
  taskItem = std::move(task);
  uIPanel_ThemeTask = panel;
  Object().SetActive(true);
  if (isStart) RefreshUI();
}

void UI_ThemeTask_Item::RefreshWithAdd(std::shared_ptr<ThemeTaskItem> task, Ref<UIPanel_ThemeTask> panel) {
  // Hand the task over before the last line moves it away, after which this pointer is empty.
  ThemeTaskManager::Current().AddNowOpenThemeTask(task);
  GetNode().SetLocalScale(0);
  Tween::Scale(GetNode(), 1, 0.3f);
  Refresh(std::move(task), panel);
}

void UI_ThemeTask_Item::RefreshUI() {
  if (!taskItem) return;
  const std::vector<TaskNeed> needs = NeedsOf(taskItem->needItemList(), MergeLevelManager::MapName_Main);
  // This is also true for an empty list, so a task without needs counts as ready.
  const bool isReady = std::ranges::all_of(needs, &TaskNeed::IsMet);
  ShowNeedIcons(itemRoot, needs);
  ShowTicks(completeTag, needs);
  root_N->SetActive(!isReady);
  root_C->SetActive(isReady);
  btn_Goto1->Object().SetActive(!isReady);
  btn_Complete->Object().SetActive(isReady);
  for (const Ref<Text>& text : {t_TaskDesc_N, t_TaskDesc_C})
    text->SetText(Texts::Get(taskItem->taskDescribe));
  t_Goto1->SetText(Texts::Get("Obj/Main/Tasks/ButtonText2"));
  t_Complete->SetText(Texts::Get("Obj/Main/Tasks/ButtonText4"));
  // Both looks are filled, although only one is visible.
  NeedPlaces{itemBg_N, t_ItemCount_N}.Show(needs);
  NeedPlaces{itemBg_C, t_ItemCount_C}.Show(needs);
  // A tick stands in the place of what is there.
  for (size_t i = 0; i < std::min(needs.size(), t_ItemCount_N.size()); ++i)
    t_ItemCount_N[i]->Object().SetActive(!needs[i].IsMet());

  const std::vector<MergeRewardItem> rewards =
      taskItem->rewardItemList(ThemeTaskManager::Current().TTActType);
  // The list is empty if the task has nothing for the current variant, and then the group is
  // hidden as a whole.
  rewardsGroup->Object().SetActive(!rewards.empty());
  ShowRewards(rewardItemList, rewardsGroup, rewards, isReady ? RewardLook::Complete : RewardLook::Normal);
}

void UI_ThemeTask_Item::ShowBoard() {
  if (!taskItem) return;
  GoToBoard(MergeLevelManager::MapName_Main);
  UISystem::Instance().HideUI(uIPanel_ThemeTask);
}

void UI_ThemeTask_Item::Complete() {
  if (!taskItem) return;
  // Another task may have taken what this one needs.
  if (!ThemeTaskManager::HasAllFor(*taskItem)) return RefreshUI();
  // If the user model refuses the completion, the row stays as it is.
  if (GameManager::Instance()->User->CompleteTask(taskItem, btn_Complete->GetNode().Position()))
    CompleteTaskAction();
}

void UI_ThemeTask_Item::CompleteTaskAction() {
  // The row may still be growing from RefreshWithAdd, and two tweens would pull the scale in
  // opposite directions.
  Tween::StopAll(GetNode());
  Tween::Scale(GetNode(), 0, 0.5f).OnComplete(this, [this] {
    // Hide the row before its scale goes back to 1, or it would flash up at full size. The scale
    // must be restored because Refresh, which may reuse the row, doesn't set it.
    Object().SetActive(false);
    GetNode().SetLocalScale(1);
    if (uIPanel_ThemeTask) uIPanel_ThemeTask->RefreshUIAfterCompleteTask();
  });
}

}  // namespace tansy
