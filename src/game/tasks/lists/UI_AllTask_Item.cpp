/*
 * Draws one task as a row whose layout follows from how many of its needs are met, and carries out
 * the row's buttons. `Refresh` stores the task and its panel, and `Draw` derives what is shown
 * from that task, partly through `ShowProgress`. The button handlers read the same stored task and
 * panel when clicked, so a row that is given another task needs no new handlers. Going to a board
 * or to the town closes the panel, whereas completing a task refreshes it.
 */
#include "game/tasks/lists/UI_AllTask_Item.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/ui/controls/Button.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskCells.h"
#include "game/tasks/lists/TaskRewardItem.h"
#include "game/tasks/lists/UIPanel_AllTask.h"

namespace tansy {

COMPONENT(UI_AllTask_Item)
MEMBERS_OF(UI_AllTask_Item, root_N, t_TaskDesc_N, itemBg_N, t_ItemCount_N, btn_Goto1, t_Goto1, btn_Goto2,
           t_Goto2, root_NAll, t_TaskDesc_NAll, itemBg_NAll, t_ItemCount_NAll, btn_Goto1_NAll, t_Goto1_NAll,
           btn_Goto2_NAll, t_Goto2_NAll, root_C, t_TaskDesc_C, itemBg_C, t_ItemCount_C, btn_Show, t_Show,
           btn_Complete, t_Complete, itemRoot, completeTag, rewardsGroup, Picture, Price, t_Price)

void UI_AllTask_Item::OnBegin() {
  for (const Ref<Button>& button : {btn_Goto1, btn_Goto2, btn_Goto1_NAll, btn_Goto2_NAll})
    button->Clicked.Add(this, &UI_AllTask_Item::GoToBoard);
  btn_Show->Clicked.Add(this, &UI_AllTask_Item::ShowInTown);
  btn_Complete->Clicked.Add(this, &UI_AllTask_Item::Complete);
  // `Refresh` may run before this point and then only stores the task, so the first drawing
  // happens here. From now on `Refresh` draws by itself.
  isStart = true;
  Draw();
}

void UI_AllTask_Item::Refresh(std::shared_ptr<const TaskItem> task, Ref<UIPanel_AllTask> panel) {
  taskItem = std::move(task);
  uIPanel_AllTask = panel;
  if (isStart) Draw();
}

void UI_AllTask_Item::Draw() {
  if (!taskItem) return;
  // One list of needs feeds the icons, the ticks and the layout, so they can't disagree within one
  // drawing.
  const std::vector<TaskNeed> needs = ShownNeedsOf(*taskItem);
  ShowNeedIcons(itemRoot, needs);
  ShowTicks(completeTag, needs);
  const TaskProgress progress = ProgressOf(needs);
  ShowProgress(needs, progress);

  // Shows the price only for tasks that build something in the town, since no other task costs coins.
  const bool isPaid = taskItem->isBuild && taskItem->needCoins > 0;
  Price->SetActive(isPaid);
  t_Price->SetText(Format("{0:n0}", taskItem->needCoins));
  // Only the look depends on `CanComplete`: a locked button still takes the player to the town,
  // since `ShowInTown` doesn't check it.
  btn_Show->Get<Image>()->SetStyle(CanComplete(*taskItem) ? "button" : "button.locked");
  ShowPicture(Picture, taskItem->id);

  const bool isReady = progress == TaskProgress::Ready;
  const std::vector<MergeRewardItem> rewards = taskItem->rewardItemList();
  // Rewards are left out for tasks of the main board, and for building tasks that are ready. A
  // building task of a side board therefore shows its rewards while needs are missing and hides
  // them once all are met.
  const bool showsRewards = !IsOfMainBoard() && !(taskItem->isBuild && isReady) && !rewards.empty();
  rewardsGroup->Object().SetActive(showsRewards);
  if (showsRewards)
    ShowRewards(rewardItemList, rewardsGroup, rewards, isReady ? RewardLook::Complete : RewardLook::Normal);
}

void UI_AllTask_Item::ShowProgress(const std::vector<TaskNeed>& needs, TaskProgress progress) {
  struct Stage {
    TaskProgress progress;
    const Ref<SceneObject>& root;
    const Ref<Text>& description;
    NeedPlaces places;
    /// Each layout has two buttons, of which only one is shown. `townButton` leads to the main board, or to
    /// the place in the town where the task builds something. `otherButton` leads to a side board, or
    /// completes the task.
    const Ref<Button>& townButton;
    const Ref<Text>& townLabel;
    const Ref<Button>& otherButton;
    const Ref<Text>& otherLabel;
  };
  const Stage stages[] = {{TaskProgress::NotStarted,
                           root_N,
                           t_TaskDesc_N,
                           {itemBg_N, t_ItemCount_N},
                           btn_Goto1,
                           t_Goto1,
                           btn_Goto2,
                           t_Goto2},
                          {TaskProgress::Started,
                           root_NAll,
                           t_TaskDesc_NAll,
                           {itemBg_NAll, t_ItemCount_NAll},
                           btn_Goto1_NAll,
                           t_Goto1_NAll,
                           btn_Goto2_NAll,
                           t_Goto2_NAll},
                          {TaskProgress::Ready,
                           root_C,
                           t_TaskDesc_C,
                           {itemBg_C, t_ItemCount_C},
                           btn_Show,
                           t_Show,
                           btn_Complete,
                           t_Complete}};
  const bool isReady = progress == TaskProgress::Ready;
  // Whether to show `townButton`. If the player has the needed items, only tasks that build something in the
  // town show it. Otherwise, only tasks of the main board show it.
  const bool isInTown = isReady ? taskItem->isBuild : IsOfMainBoard();
  const Wording label = Texts::Get(isReady ? Terms::DoIt : Terms::ToTheBoard);
  for (const Stage& stage : stages) {
    stage.root->SetActive(stage.progress == progress);
    // The hidden layouts keep their old texts, which are replaced when their stage comes up.
    if (stage.progress != progress) continue;
    stage.description->SetText(Texts::Get(taskItem->taskDescribe));
    stage.places.Show(needs);
    // For example, a ready task of the main board that builds nothing has `isInTown` false, so it
    // shows `btn_Complete`; before any need was met, it showed `btn_Goto1`.
    stage.townButton->Object().SetActive(isInTown);
    stage.otherButton->Object().SetActive(!isInTown);
    (isInTown ? stage.townLabel : stage.otherLabel)->SetText(label);
  }
}

bool UI_AllTask_Item::IsOfMainBoard() const { return taskItem->levelName == MergeLevelManager::MapName_Main; }

void UI_AllTask_Item::GoToBoard() {
  GoToBoardOf(*taskItem);
  UISystem::Instance().HideUI(uIPanel_AllTask);
}

void UI_AllTask_Item::ShowInTown() {
  GoToTown();
  UISystem::Instance().HideUI(uIPanel_AllTask);
  // Without a town panel the camera isn't moved, but the list has still been closed.
  if (const Ref<UIPanel_LevelSelect> town = GameManager::Instance()->uIPanel_LevelSelect)
    town->CameraMoveToTaskPoint(taskItem->id, true);
}

void UI_AllTask_Item::Complete() {
  // The list is refreshed only if `CompleteTask` returns true; otherwise the row stays as it is.
  if (GameManager::Instance()->User->CompleteTask(*taskItem, rewardsGroup->Position(), false))
    uIPanel_AllTask->RefreshUIAfterCompleteTask();
}

}  // namespace tansy
