/*
 * Builds the list of open tasks from the player's progress and keeps it up to date. `RefreshUI`
 * does the full rebuild: it groups the tasks by area, takes headings and rows from the kept lists,
 * and then lets events update their own headings. It runs when the panel opens and after a task is
 * completed. A change of the needs only sets `isOld_`, and the next `OnLateFrame` redraws the
 * active rows in place.
 */
#include "game/tasks/lists/UIPanel_AllTask.h"

#include <array>
#include <utility>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/Layout.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/OpenedArea.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskCells.h"
#include "game/tasks/lists/TaskGroupItem.h"
#include "game/tasks/lists/UI_AllTask_Item.h"
#include "game/widgets/cells/MakeCell.h"

namespace tansy {

COMPONENT(UIPanel_AllTask)
DERIVED_MEMBERS_OF(UIPanel_AllTask, UIPanelBase, btn_Close, scroll, taskGrid, text_Title, t_Nothing,
                   poolTrans)
COMPONENT(UIPanel_AllTaskComplete)

namespace {

/// Returns the dungeon that must be finished before the dungeon `areaId` opens; null if there is none or the
/// area isn't a dungeon.
AreaConfig::AreaRef DungeonBefore(const std::string& areaId) {
  const char* const before = areaId == "Map_Dungeon2"   ? "Map_Dungeon1"
                             : areaId == "Map_Dungeon3" ? "Map_Dungeon2"
                                                        : "";
  return AreaConfig::Current().GetItem(before);
}

}  // namespace

void UIPanel_AllTask::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  OnNeedsChanged(this, [this] { isOld_ = true; });
}

Routine UIPanel_AllTask::OnShowUI() {
  // Scrolling stays off until `ShowTween` has finished. The rows are filled in before the base
  // class shows the panel, so the list is complete when it appears.
  scroll->SetEnabled(false);
  text_Title->SetText(Texts::Get("Obj/Main/Tasks/Title"));
  RefreshUI(false);
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_AllTask::ShowTween() {
  co_await UIPanelBase::ShowTween();
  scroll->SetEnabled(true);
}

Routine UIPanel_AllTask::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  PoolItems();
}

void UIPanel_AllTask::RefreshUIAfterCompleteTask() {
  PoolItems();
  RefreshUI(true);
}

/// Updates the rows but keeps their order, so that no row moves away while the player is about to tap it.
void UIPanel_AllTask::OnLateFrame() {
  // Clears the flag as it reads it, so several changes before one late frame cost a single update.
  if (!std::exchange(isOld_, false)) return;
  for (const Ref<UI_AllTask_Item>& row : allTaskItemList)
    if (row->Object().ActiveSelf()) row->Refresh(row->taskItem, this);
}

void UIPanel_AllTask::PoolItems() {
  // Rows move to `poolTrans`, while headings keep their parent and are only hidden.
  for (const Ref<UI_AllTask_Item>& row : allTaskItemList) {
    row->GetNode().SetParent(poolTrans, Keep::Local);
    row->Object().SetActive(false);
  }
  for (const auto& heads : {groupItemList, groupItemLockedList})
    for (const Ref<TaskGroupItem>& head : heads) head->Object().SetActive(false);
}

void UIPanel_AllTask::RefreshUI(bool isScrollEnable) {
  const auto tasksThatAre = [](TaskStatus status) {
    return GetAreaTasks(
        GameManager::Instance()->User->GetTasksByLevelName(MergeLevelManager::MapName_Main, {status}));
  };
  const auto open = tasksThatAre(TaskStatus::Active);
  const auto waiting = tasksThatAre(TaskStatus::Unactive);
  if (!open.Empty() || !waiting.Empty()) scroll->SetEnabled(isScrollEnable);

  size_t heads = 0, rows = 0, lockedHeads = 0;
  for (const AreaConfig::AreaRef& area : AreaConfig::Current().items) {
    const Tasks* const tasks = open.Find(area->id);
    // A dungeon whose predecessor is unfinished gets no heading here, even if it has open tasks.
    if (!tasks || !DungeonCanOpen(area->id)) continue;
    const Ref<TaskGroupItem> head = TakeCell(groupItemList, heads, taskGrid);
    if (!head) break;
    head->Refresh(area->id, true);
    for (const auto& task : *tasks)
      if (const Ref<UI_AllTask_Item> row = TakeCell(allTaskItemList, rows, head->TransGroup()))
        row->Refresh(task, this);
  }
  // Second pass, for closed areas: an area is listed only if it has waiting tasks and
  // `CheckAndAddNewAreaItem` returns false.
  for (const AreaConfig::AreaRef& area : AreaConfig::Current().items)
    if (waiting.Has(area->id) && !CheckAndAddNewAreaItem(area->id))
      if (const Ref<TaskGroupItem> head = TakeCell(groupItemLockedList, lockedHeads, taskGrid))
        head->Refresh(area->id, false);
  bool hasEvent = false;
  // `|=` doesn't short-circuit, so each event updates or hides its heading even after another one
  // has returned true.
  for (const TaskListHead& head : AddTaskListHead::All()) hasEvent |= head.refresh(*this);

  if (t_Nothing) {
    t_Nothing->Object().SetActive(heads + lockedHeads == 0 && !hasEvent);
    t_Nothing->SetText(Format(Texts::Get("Tasks/Nothing"), Texts::Get("Map/Decorate")));
  }
  // The layout is rebuilt before the scroll position is set, since the new rows change the size of
  // the content.
  Layout::RebuildNow(taskGrid->Object());
  scroll->SetScrolled(Axis::Vertical, 0);
}

OrderedMap<std::string, UIPanel_AllTask::Tasks> UIPanel_AllTask::GetAreaTasks(
    const std::vector<std::string>& taskIds) {
  OrderedMap<std::string, Tasks> areas;
  // Sorts the tasks into one list per progress, then deals them out to the areas. If an area's
  // tasks come as A (not started) and B (ready), its result is B, A. Ids without a configured task
  // are dropped.
  std::array<Tasks, 3> byProgress;
  for (const std::string& id : taskIds)
    if (const TaskConfig::TaskRef task = TaskConfig::Current().GetItem(id))
      byProgress[static_cast<size_t>(ProgressOf(NeedsOf(*task)))].push_back(task);
  for (const TaskProgress progress : {TaskProgress::Ready, TaskProgress::Started, TaskProgress::NotStarted})
    for (const auto& task : byProgress[static_cast<size_t>(progress)]) areas[task->areaId].push_back(task);
  return areas;
}

bool UIPanel_AllTask::DungeonCanOpen(const std::string& areaId) {
  const AreaConfig::AreaRef before = DungeonBefore(areaId);
  return !before || before->IsFinished(*GameManager::Instance()->User);
}

bool UIPanel_AllTask::CheckAndAddNewAreaItem(const std::string& areaId) {
  // An area with an `OpenedArea` entry is decided by that alone. Otherwise, false needs an active
  // dungeon with an unfinished predecessor, such as "Map_Dungeon2" while "Map_Dungeon1" isn't
  // finished.
  if (const OpenedArea* const opened = OpenedArea::Find(areaId)) return !opened->WaitsToBeShown();
  const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(areaId);
  return !DungeonBefore(areaId) || DungeonCanOpen(areaId) || !area ||
         !area->IsActive(*GameManager::Instance()->User);
}

}  // namespace tansy
