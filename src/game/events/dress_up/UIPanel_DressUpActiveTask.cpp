/*
 * Lists the open tasks of the event above a bar for the current round of rewards. `RefreshUI`
 * reads the event manager, sets the value that the bar should reach and rebuilds the rows.
 * `OnFrame` moves the bar there over the following frames, if necessary through the full mark and
 * on from 0.
 */
#include "game/events/dress_up/UIPanel_DressUpActiveTask.h"

#include <algorithm>
#include <utility>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/core/Clock.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/events/dress_up/DressUpActiveTaskItem.h"
#include "game/events/dress_up/UI_DressUpActiveTask_Item.h"
#include "game/events/theme_tasks/UI_ThemeTask_StageReward.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/widgets/cells/MakeCell.h"

namespace tansy {

COMPONENT(UIPanel_DressUpActiveTask)
DERIVED_MEMBERS_OF(UIPanel_DressUpActiveTask, UIPanelBase, text_Title, t_ActiveTitle, t_Point, t_Point_Count,
                   t_CoinCount, s_progress, t_FinishCount, rewardList, taskViewRect, taskGrid, CompleteGo,
                   t_Complete, btn_GoTO, t_GoTO, btn_Close)

Vec3 UIPanel_DressUpActiveTask::PlaceOfRewards() {
  return UI_ThemeTask_StageReward::PlaceOf(*showCountReward, 0);
}

void UIPanel_DressUpActiveTask::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  btn_GoTO->Clicked.Add(this, &UIPanel_DressUpActiveTask::GoToEvent);
  // The list is static and can still hold the marks of an earlier panel, so it is emptied for this
  // one.
  showCountReward->clear();
  s_progress->SetValue(DressUpActiveManager::Instance().RoundShare());
}

Routine UIPanel_DressUpActiveTask::OnShowUI() {
  text_Title->SetText(Texts::Get("Obj/Main/Tasks/Title"));
  t_Complete->SetText(Texts::Get(Terms::AllDone));
  t_GoTO->SetText(Texts::Get(Terms::Exchange));
  taskViewRect->SetScrolled(Axis::Vertical, 0);
  // The rows are built, and one more frame passes, before the base class shows the panel.
  co_await RefreshUI();
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_DressUpActiveTask::RefreshUI() {
  const DressUpActiveManager& event = DressUpActiveManager::Instance();
  nowSliderValue = event.RoundShare();
  // A target of 0 would leave a partly filled bar standing, since it only moves up. `up` lifts the
  // goal to 1 instead: from 0.8 the bar climbs to 1 and then starts again from 0.
  if (nowSliderValue == 0 && s_progress->Value() > 0) up = 1;
  t_Point_Count->SetText(std::to_string(event.AllCoin));
  t_FinishCount->SetText(Format("{0:f1}%", s_progress->Value() * 100));
  t_ActiveTitle->SetText(Texts::Get(event.NowActive->Title));
  t_Point->SetText(Texts::Get(Terms::Points));
  UI_ThemeTask_StageReward::ShowAll(*showCountReward, rewardList, event.NowActive->TaskRateReward,
                                    event.DoneInRound(), event.NowActive->CountRate);
  ShowTasks();
  CompleteGo->SetActive(false);
  if (const Ref<MergeController> board = *MergeController::CurrentController) board->RefreshMergeTasks();
  co_await NextFrame();
}

void UIPanel_DressUpActiveTask::ShowTasks() {
  DressUpActiveManager& event = DressUpActiveManager::Instance();
  // Taking the list also empties it, so a new task is shown with `RefreshWithAdd` in one refresh
  // and with the plain `Refresh` after that.
  const auto added = std::exchange(event.AddTaskList, {});
  ShowCells(showTaskItem, taskGrid, event.NowOpenTask, [&](UI_DressUpActiveTask_Item& row, const auto& task) {
    if (std::ranges::find(added, task) == added.end())
      row.Refresh(task, this);
    else
      row.RefreshWithAdd(task, this);
  });
}

void UIPanel_DressUpActiveTask::OnFrame() {
  t_CoinCount->SetText(std::to_string(DressUpActiveManager::Instance().AllCoin));
  if (s_progress->Value() >= nowSliderValue + up) return;
  const float value = s_progress->Value() + 0.1f * Clock::Dt();
  // Clearing `up` brings the goal back to `nowSliderValue`. The part of the step beyond 1 is kept,
  // so 1.003 becomes 0.003.
  if (value >= 1) up = 0;
  s_progress->SetValue(value >= 1 ? value - 1 : value);
}

void UIPanel_DressUpActiveTask::GoToEvent() {
  UISystem& panels = UISystem::Instance();
  panels.HideUI(this);
  Ref<UIPanelBase> board;
  // If the board is not on screen, the tap only closes this panel.
  if (!panels.TryGetUI(Consts::UIPanel_Merge, board) || !board->Object().ActiveInScene()) return;
  panels.HideUI(board, nullptr, [] {
    if (DressUpActiveManager::Instance().ActiveType == DressUpActiveManager::DressUpActiveType::christmas)
      UISystem::Instance().ShowUI(Consts::UIPanel_DressUpActiveMain_Christmas, UIShowLayer::TopPopup);
  });
}

}  // namespace tansy
