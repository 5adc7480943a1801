/*
 * Draws the running theme's points, stages and tasks from the state that `ThemeTaskManager` holds,
 * and adds the map button that opens the panel. Showing the panel and completing a task both lead
 * to `RefreshUI`, which rebuilds marks and rows and sets a target for the bar; `OnFrame` then
 * moves the bar there. Drawing also changes the manager: it empties `AddTaskList`, whose tasks
 * open as their rows are drawn, and hands over the marks of the stages.
 */
#include "game/events/theme_tasks/UIPanel_ThemeTask.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Texts.h"
#include "engine/core/Clock.h"
#include "game/events/theme_tasks/ThemeTaskManager.h"
#include "game/events/theme_tasks/UI_ThemeTask_Item.h"
#include "game/events/theme_tasks/UI_ThemeTask_StageReward.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/time/MyTimer.h"
#include "game/widgets/bars/ShowProgress.h"
#include "game/widgets/cells/MakeCell.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(UIPanel_ThemeTask)
DERIVED_MEMBERS_OF(UIPanel_ThemeTask, UIPanelBase, text_Title, t_ActiveTitle, t_CountDown, t_Point,
                   t_Point_Count, s_progress, rewardList, taskGrid, CompleteGo, t_Complete, btn_Close)

namespace {

Wording TimeLeft() {
  const DateTime end = ThemeTaskManager::Current().FinishTime;
  // `DateTime::Min` stands for no finish time. There is nothing to count down then, so the button
  // gets a fixed wording.
  return end == DateTime::Min ? Wording("ThemeTask") : MyTimer::TextUntil(end);
}

// `isShown` reads only the stored result of the last `GetIsOpenThemeTask`. `update` renews that
// result, so the button follows the start and end of a theme.
const AddMapEntry ThemeTaskEntry({.button = "BTN_ThemeTask",
                                  .tap = MapEntry::Opens(Consts::UIPanel_ThemeTask),
                                  .isShown = [] { return ThemeTaskManager::Current().IsOpen(); },
                                  .hasNews =
                                      [] { return ThemeTaskManager::Current().IsShowThemeTaskRedPoint(); },
                                  .label = &TimeLeft,
                                  .update = [] { ThemeTaskManager::Current().GetIsOpenThemeTask(); },
                                  .turn = 10,
                                  .refreshedBy = "RefreshThemeTaskRedPoint"});

/// Returns the player's points as a fraction of all points of the theme, from 0 to 1.
float ShareOfPoints() {
  const ThemeTaskManager& event = ThemeTaskManager::Current();
  return ShareOf(event.CompeleteTaskPointCount, event.AllTaskPointCount);
}

}  // namespace

void UIPanel_ThemeTask::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_ThemeTask::OnShowUI() {
  text_Title->SetText(Texts::Get("Obj/Main/Tasks/Title"));
  t_Complete->SetText(Texts::Get(Terms::AllDone));
  // The bar starts at the current share, so only points gained while the panel is open are
  // animated.
  s_progress->SetValue(ShareOfPoints());
  co_await RefreshUI();
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_ThemeTask::RefreshUI() {
  const ThemeTaskManager& event = ThemeTaskManager::Current();
  nowSliderValue = ShareOfPoints();
  t_Point_Count->SetText(std::to_string(event.CompeleteTaskPointCount));
  t_ActiveTitle->SetText(Texts::Get(event.ThemeTask.Title));
  t_Point->SetText(Texts::Get(Terms::Points));
  CompleteGo->SetActive(event.CompeleteTaskPointCount == event.AllTaskPointCount);
  ShowStages();
  ShowTasks();
  co_await NextFrame();
}

void UIPanel_ThemeTask::ShowStages() {
  ThemeTaskManager& event = ThemeTaskManager::Current();
  OrderedMap<int32_t, std::string> stages;
  for (size_t i = 0; i < std::min(event.ThemeTask.rate.size(), event.ThemeTask.rateReward.size()); ++i)
    stages.Set(event.ThemeTask.rate[i], event.ThemeTask.rateReward[i]);
  UI_ThemeTask_StageReward::ShowAll(showCountReward, rewardList, stages, event.CompeleteTaskPointCount,
                                    event.AllTaskPointCount);
  event.StageRewardList = showCountReward;
}

void UIPanel_ThemeTask::ShowTasks() {
  ThemeTaskManager& event = ThemeTaskManager::Current();
  // The list is emptied at once, so a task counts as new in one refresh only. With two open tasks
  // and one new one, the first two rows call `Refresh` and the third `RefreshWithAdd`.
  const auto added = std::exchange(event.AddTaskList, {});
  // Show a row for each open task, then one for each new task. `RefreshWithAdd` also opens the new task.
  auto tasks = event.NowOpenThemeTask;
  tasks.insert(tasks.end(), added.begin(), added.end());
  ShowCells(showTaskItem, taskGrid, tasks, [&](UI_ThemeTask_Item& row, const auto& task) {
    if (std::ranges::find(added, task) == added.end())
      row.Refresh(task, this);
    else
      row.RefreshWithAdd(task, this);
  });
}

void UIPanel_ThemeTask::OnFrame() {
  // The bar gains 0.1 per second, so going from 0.2 to 0.5 takes about three seconds. It never
  // moves back here.
  if (s_progress->Value() < nowSliderValue) s_progress->SetValue(s_progress->Value() + 0.1f * Clock::Dt());
  TimeCount += Clock::Dt();
  // `TimeCount` starts at 1.1, so the countdown is filled on the first frame and then about once a
  // second.
  if (TimeCount <= 1) return;
  TimeCount = 0;
  DoUpdateThemeTaskTimeCount();
}

void UIPanel_ThemeTask::DoUpdateThemeTaskTimeCount() {
  const DateTime end = ThemeTaskManager::Current().FinishTime;
  // Once the end has passed, the last text stays.
  if (end > Osprey::Timer::TimerSystem::ServerUtcNow()) t_CountDown->SetText(MyTimer::TextUntil(end));
}

}  // namespace tansy
