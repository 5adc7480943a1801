/*
 * Fills a scrolling list with the tasks of the area that the request names. `OnShowUI` locks
 * scrolling and hands over the tasks before the base panel's opening runs; `ShowTween` unlocks
 * scrolling after the base tween, so the list can't be dragged while the panel is still moving.
 */
#include "game/tasks/lists/UIPanel_TypeTask.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/lists/UIPanelData_TypeTask.h"

namespace tansy {

COMPONENT(UIPanel_TypeTask)
DERIVED_MEMBERS_OF(UIPanel_TypeTask, UIPanelBase, scrollController, Title, btn_Close)
COMPONENT(UIPanel_Task)
MEMBERS_OF(UIPanel_Task, text_Title, text_CompleteAllTask, itemGrid, rewardGrid, slider, closeBtn,
           notCompleteBtn, completeBtn, notCompleteText, completeText, doubleRewardRoot, doubleCompleteBtn,
           singleCompleteBtn, doubleCompleteText, singleCompleteText, curCompletetaskNum, oldCompleteTaskNum,
           maxTaskNum)

void UIPanel_TypeTask::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_TypeTask::OnShowUI() {
  scrollController->SetScrollable(false);
  RefreshUI();
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_TypeTask::ShowTween() {
  co_await UIPanelBase::ShowTween();
  scrollController->SetScrollable(true);
}

void UIPanel_TypeTask::RefreshUI() {
  Title->SetText(Texts::Get("Obj/Dungeon/Title"));
  const auto request = RequestAs<UIPanelData_TypeTask>();
  // With no request or an empty area id the list keeps its earlier data, while an id missing from
  // the table gives it an empty list.
  if (request && !request->areaId.empty()) scrollController->SetData(GetAreaTasks(request->areaId));
}

TypeTaskScrollController::Tasks UIPanel_TypeTask::GetAreaTasks(const std::string& areaId) {
  TypeTaskScrollController::Tasks tasks;
  const TaskConfig& table = TaskConfig::Current();
  if (const auto* const ids = table.tasksOfOneMapDic.Find(areaId))
    for (const std::string& id : *ids)
      if (const TaskConfig::TaskRef task = table.GetItem(id)) tasks.push_back(task);
  // Stable, so both groups keep the table's order: if only b is finished, a, b, c becomes a, c, b.
  std::ranges::stable_partition(
      tasks, [](const auto& task) { return !GameManager::Instance()->User->IsFinished(task->id); });
  return tasks;
}

}  // namespace tansy
