/*
 * Draws one task of a list in the layout that fits its state, and lets the player complete it.
 * `SetData` stores the task, and `Draw` works out what is visible from the task's current status
 * and the progress of its needs. The cells also listen to a shared refresh group: when one cell
 * completes a task, it raises the event, and cells with unfinished tasks redraw, since their own
 * progress may have changed.
 */
#include "game/tasks/lists/TypeTaskCell.h"

#include "engine/assets/Texts.h"
#include "engine/ui/controls/Button.h"
#include "game/board/rules/MergeController.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskCells.h"
#include "game/tasks/lists/TaskRewardItem.h"
#include "game/tasks/lists/UIPanel_TypeTask.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(TypeTaskCell)
MEMBERS_OF(TypeTaskCell, LockedRoot, itemBg_L, t_ItemCount_L, t_TaskDesc_L, otherObj, itemBg_O, t_ItemCount_O,
           t_TaskDesc_O, btn_finish, t_finish, btn_Goto, t_btn_Goto, completeObj, itemBg_C, t_ItemCount_C,
           t_TaskDesc_C, btn_Claim, t_claim, itemRoot, completeTag, rewardsGroup, imgMask)

namespace {

constexpr const char* DoneTerm = "Obj/Dungeon/DungeonTask/Button2";

constexpr const char* RefreshGroup = "TypeTaskCell_Refresh";

void HideListAround(const TypeTaskCell& cell) {
  UISystem::Instance().HideUI(cell.Object().GetInParents<UIPanel_TypeTask>());
}

bool IsFinished(const TaskItem& task) { return GameManager::Instance()->User->IsFinished(task.id); }

}  // namespace

void TypeTaskCell::OnBegin() {
  btn_Claim->Clicked.Add(this, &TypeTaskCell::Claim);
  btn_Goto->Clicked.Add(this, [this] {
    if (mData) HideListAround(*this);
  });
  const Ref<SceneObject> owner = Object();
  OspreyCore::UI_Manager::Instance()->RegisterRefreshEvent(owner, {this, &TypeTaskCell::OnOtherCompleted},
                                                           RefreshGroup);
  isStart = true;
  Draw();
}

// Ends the registration made in `OnBegin`, which is tied to the same scene object.
void TypeTaskCell::OnDispose() {
  OspreyCore::UI_Manager::Instance()->UnRegisterRefreshEvent(Ref<SceneObject>(Object()));
}

// A finished task no longer depends on what the player has, so its cell is skipped.
void TypeTaskCell::OnOtherCompleted(const std::string& /*parameter*/) {
  if (mData && !IsFinished(*mData)) Draw();
}

void TypeTaskCell::SetData(std::shared_ptr<const TaskItem> task) {
  mData = std::move(task);
  // Before `OnBegin` has run, the task is only stored; `OnBegin` then sets `isStart` and draws it.
  if (isStart) Draw();
}

void TypeTaskCell::Draw() {
  if (!mData) return;
  const TaskStatus status = GameManager::Instance()->User->GetTaskInfo(mData->id)->Status();
  const std::vector<TaskNeed> needs = NeedsOf(*mData);
  const std::vector<TaskNeed> counted = ShownNeedsOf(*mData);
  const bool isOpen = status == TaskStatus::Active;
  const bool isFinished = status == TaskStatus::Finish;
  // Ready is judged by the needs from `ShownNeedsOf`, while the icons and counts below use those
  // from `NeedsOf`.
  const bool isReady = isOpen && ProgressOf(counted) == TaskProgress::Ready;
  const bool isLocked = !isOpen && !isFinished;

  // Exactly one of the three layouts is active. A finished task is neither locked nor ready, so it
  // uses `otherObj`, with `btn_finish` and `imgMask` shown and `btn_Goto` hidden.
  LockedRoot->SetActive(isLocked);
  completeObj->SetActive(isReady);
  otherObj->SetActive(!isLocked && !isReady);
  btn_Goto->Object().SetActive(isOpen && !isReady);
  btn_finish->SetActive(isFinished);
  imgMask->SetActive(isFinished);

  const Wording description = Texts::Get(mData->taskDescribe);
  for (const Ref<Text>& text : {t_TaskDesc_L, t_TaskDesc_O, t_TaskDesc_C}) text->SetText(description);
  t_claim->SetText(Texts::Get("Obj/Eliminate/Level/Button"));
  t_btn_Goto->SetText(Texts::Get(Terms::Show));
  t_finish->SetText(Texts::Get(DoneTerm));

  ShowNeedIcons(itemRoot, needs);
  ShowTicks(completeTag, isOpen ? counted : std::vector<TaskNeed>());
  NeedPlaces{itemBg_L, t_ItemCount_L}.Show(needs);
  NeedPlaces{itemBg_O, t_ItemCount_O}.Show(needs);
  NeedPlaces{itemBg_C, t_ItemCount_C}.Show(needs);
  // If the task isn't open, hides the numbers that show how many of the needed things the player has.
  if (!isOpen)
    for (const auto& counts : {t_ItemCount_L, t_ItemCount_O})
      for (const Ref<Text>& count : counts) count->Object().SetActive(false);
  ShowRewards(rewardItemList, rewardsGroup, mData->rewardItemList(),
              isReady    ? RewardLook::Complete
              : isLocked ? RewardLook::Locked
                         : RewardLook::Normal);
}

void TypeTaskCell::Claim() {
  const Ref<GameManager> game = GameManager::Instance();
  // A build task isn't completed here. The list closes, and the camera moves to the task's place
  // in the town if the level select panel exists.
  if (mData->isBuild) {
    HideListAround(*this);
    GoToTown();
    if (game->uIPanel_LevelSelect) game->uIPanel_LevelSelect->CameraMoveToTaskPoint(mData->id, true);
    return;
  }
  if (!game->User->CompleteTask(*mData, rewardsGroup->Position(), false)) return;
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", RefreshGroup);
  if (const Ref<MergeController> board = *MergeController::CurrentController) board->RefreshMergeTasks();
  // The event raised above doesn't redraw this cell once its task is finished, because
  // `OnOtherCompleted` skips such tasks.
  Draw();
}

}  // namespace tansy
