/*
 * Shows one story task with its needs, its picture and its place in the story day, and lets the
 * player complete it or go to its board. `OnShowUI` takes the task from the request and fills the
 * panel; later changes to the needs only set `isOld_`, which `OnLateFrame` turns into a new
 * drawing. Completing happens in the callback given to `HideUI`. The id of the shown task also
 * stays in the static `latestTaskId_`, from which the static area checks work without a panel.
 */
#include "game/tasks/tip/UIPanel_MainLineTaskTip.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Texts.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/OpenedArea.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/audio/VibrateSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskCells.h"
#include "game/tasks/areas/UIPanelData_AreaFinished.h"
#include "game/tasks/areas/UIPanel_AreaFinished.h"
#include "game/tasks/tip/UIPanelData_MainLineTaskTip.h"
#include "game/tasks/tip/UI_MainLineTaskTip_NeedReward.h"
#include "game/tasks/tip/UI_MainLineTaskTip_SliderItem.h"
#include "game/widgets/cells/MakeCell.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(UIPanel_MainLineTaskTip)
DERIVED_MEMBERS_OF(UIPanel_MainLineTaskTip, UIPanelBase, btn_Close, btn_complete, btn_nocomplete,
                   needRewardGrid, text_Title, text_deccribe, text_Reward, text_Complete, text_NotComplete,
                   t_TaskName, t_TaskExpNum, Picture, dayRoot, dayContent, slider_day, slider_day2)

namespace {

template <class Cell>
void DestroyAll(std::vector<Ref<Cell>>& cells) {
  // The list is emptied before the first cell is destroyed, so it never holds a destroyed cell.
  for (const Ref<Cell>& cell : std::exchange(cells, {}))
    if (cell) cell->Object().Destroy();
}

void Refresh(const char* group) { OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", group); }

// The events belong to other classes, not to this panel, so a second panel's `OnInitUI` would
// otherwise add the same function again, and it would run twice per event.
void ListenOnce(Multicast<>& event, void (*check)()) {
  if (!event.Has(check)) event.Add(check);
}

}  // namespace

void UIPanel_MainLineTaskTip::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_Close->Clicked.Add(this, &UIPanel_MainLineTaskTip::CloseBtnClick);
  btn_complete->Clicked.Add(this, &UIPanel_MainLineTaskTip::ClearOrRepairByClick);
  btn_nocomplete->Clicked.Add(this, &UIPanel_MainLineTaskTip::OnBtnShowMergePanelClicked);
  // Only a flag is set, so many changes within one frame lead to a single redraw.
  OnNeedsChanged(this, [this] { isOld_ = true; });
  ListenOnce(*UIPanel_LevelSelect::CheckAreaFinish, &CheckAreaFinishState);
  ListenOnce(*UIPanel_AreaFinished::CheckNewArea, &CheckNewArea);
}

Routine UIPanel_MainLineTaskTip::OnShowUI() {
  const auto request = RequestAs<UIPanelData_MainLineTaskTip>();
  if (request) taskId = request->taskId;
  *latestTaskId_ = taskId;
  taskItem = TaskConfig::Current().GetItem(taskId);
  text_Title->SetText(Texts::Get("Obj/Main/Tasks/Title"));
  text_Reward->SetText(Texts::Get(Terms::Rewards));
  text_Complete->SetText(Texts::Get(Terms::DoIt));
  text_NotComplete->SetText(Texts::Get(Terms::ToTheBoard));
  t_TaskName->SetText(Texts::Get("UI/Task/Need"));
  text_deccribe->SetText(taskItem ? Texts::Get(taskItem->taskDescribe) : "");
  t_TaskExpNum->SetText("x" + std::to_string(taskItem ? taskItem->reward_exp.num : 0));

  ShowPicture(Picture, taskId);
  ShowNeeds();
  ShowDayInfo(true);
  dayRoot->SetAnchoredPos({0, -246});
  if (const Ref<CanvasGroup> group = dayRoot->Get<CanvasGroup>()) group->SetAlpha(1);
  co_await UIPanelBase::OnShowUI();
  if (request && request->isAwaited && _mainGroup) _mainGroup->SetInteractable(true);
}

void UIPanel_MainLineTaskTip::OnLateFrame() {
  // The flag stays set while the panel hides, so its cells and buttons don't change during the
  // closing.
  if (isOld_ && !IsHiding) ShowNeeds();
}

void UIPanel_MainLineTaskTip::ShowNeeds() {
  isOld_ = false;
  const bool canComplete = taskItem && CanComplete(*taskItem);
  btn_complete->Object().SetActive(canComplete);
  btn_nocomplete->Object().SetActive(!canComplete);
  ShowTaskItem();
}

void UIPanel_MainLineTaskTip::ShowTaskItem() {
  DestroyAll(needRewardItemList);
  if (!taskItem) return;
  std::vector<TaskNeed> needs = NeedsOf(*taskItem);
  // Coins come first in the grid, even if the task costs none.
  needs.insert(needs.begin(),
               {UI_MainLineTaskTip_NeedReward::Coins, Currencies::Coins(), taskItem->needCoins});
  for (const TaskNeed& need : needs)
    if (const auto cell = MakeCell<UI_MainLineTaskTip_NeedReward>(needRewardGrid)) {
      cell->SetInfo(need.icon, need.owned, need.needed);
      needRewardItemList.push_back(cell);
    }
}

void UIPanel_MainLineTaskTip::ShowDayInfo(bool useTween) {
  dayRoot->Object().SetActive(taskItem != nullptr);
  if (!taskItem) return;
  DestroyAll(sliderItemList);
  const auto* const day = TaskConfig::Current().items_SortByDayIndex.Find(taskItem->task_day);
  // A day missing from the table leaves the section without marks, and both sliders keep their
  // values.
  if (!day) return;
  std::vector<TaskConfig::TaskRef> tasks;
  for (const auto& [index, task] : *day) tasks.push_back(task);
  // The loop below takes the k-th task for the k-th mark, so the tasks must be in the order of the
  // day.
  std::ranges::sort(tasks, {}, &TaskItem::task_dayIndex);

  const auto count = static_cast<int32_t>(tasks.size());
  const int32_t place = taskItem->task_dayIndex;
  // `place` counts from 1. For the third of 5 tasks, `slider_day` gets 2/5 = 0.4 and `slider_day2`
  // gets 3/5 = 0.6, so this task's own part is what lies between them.
  slider_day->SetValue(static_cast<float>(place - 1) / static_cast<float>(count));
  slider_day2->SetValue(static_cast<float>(place) / static_cast<float>(count));
  for (int32_t k = 1; k <= count; ++k)
    if (const auto cell = MakeCell<UI_MainLineTaskTip_SliderItem>(dayContent)) {
      // Tasks from `place` on can show their rewards: for the third of 5, these are marks 3, 4 and
      // 5, and mark 5 has no line.
      cell->SetItem(tasks[static_cast<size_t>(k - 1)]->reward_item.ShowRewardPrefabName(), k == count,
                    k >= place, useTween);
      sliderItemList.push_back(cell);
    }
}

// --- Buttons ---------------------------------------------------------------------------------

void UIPanel_MainLineTaskTip::CloseBtnClick() { UISystem::Instance().HideUI(this); }

void UIPanel_MainLineTaskTip::ClearOrRepairByClick() {
  VibrateSystem::Haptic(HapticTypes::Selection);
  if (IsShowing) return;
  const Ref<UserModel> user = GameManager::Instance()->User.get();
  // The callback holds its own copies of the user and the task, so it needs nothing from the panel
  // once that has closed. A task that isn't active leaves the panel open.
  if (taskItem && user->GetTaskInfo(taskId)->Status() == TaskStatus::Active)
    UISystem::Instance().HideUI(this, nullptr,
                                [user, task = taskItem] { user->CompleteTask(*task, Vec3(0), true); });
  Refresh("RefreshBankRedPoint");
}

void UIPanel_MainLineTaskTip::OnBtnShowMergePanelClicked() {
  VibrateSystem::Haptic(HapticTypes::Selection);
  if (IsShowing) return;
  if (taskItem) GoToBoardOf(*taskItem);
  UISystem::Instance().HideUI(this);
}

// --- New areas ---------------------------------------------------------------------------------

void UIPanel_MainLineTaskTip::CheckAreaFinishState() {
  TaskConfig::Current().nowTaskId = *latestTaskId_;
  CheckNewArea();
}

void UIPanel_MainLineTaskTip::CheckNewArea() {
  // Until the panel has shown a task, the id comes from the task table instead.
  const std::string& taskId = latestTaskId_->empty() ? TaskConfig::Current().nowTaskId : *latestTaskId_;
  // Picks the first opened area that lists the task among its `activeTask` entries; if no area
  // lists it, nothing is marked.
  const auto opened = std::ranges::find_if(OpenedAreas, [&](const OpenedArea& one) {
    const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(one.id);
    return area && std::ranges::find(area->activeTask, taskId) != area->activeTask.end();
  });
  using Osprey::SaveData::SaveUtils;
  // `taskId` is the task that the panel showed last. The player may have finished another task instead, so
  // check that `taskId` itself is finished.
  if (opened != OpenedAreas.end() && GameManager::Instance()->User->IsFinished(taskId) &&
      !SaveUtils::GetBool(opened->openedKey))
    SaveUtils::SetBool(opened->openedKey, true);
  Refresh("CheckNewAreaInMain");
}

}  // namespace tansy
