#pragma once

#include <memory>

#include "game/tasks/EventTaskRow.h"

namespace tansy {

struct DressUpActiveTaskItem;
class UIPanel_AllTask;
class UIPanel_DressUpActiveTask;

/// An open task of the dress-up event, in the event's own panel or in the list of all tasks. Only the
/// first can complete it; from the second the player is led to the board.
class UI_DressUpActiveTask_Item : public EventTaskRow {
 public:
  using TaskRef = std::shared_ptr<DressUpActiveTaskItem>;

  TaskRef taskItem;
  /// One of them holds the row.
  Ref<UIPanel_DressUpActiveTask> uIPanel_DressUpActiveTask;
  Ref<UIPanel_AllTask> uIPanel_AllTask;
  bool isStart = false;

  void Refresh(TaskRef task, Ref<UIPanel_DressUpActiveTask> panel);
  void Refresh(TaskRef task, Ref<UIPanel_AllTask> panel);
  void RefreshWithAdd(TaskRef task, Ref<UIPanel_DressUpActiveTask> panel);
  void RefreshUI();
  void CompleteTaskAction();

  void OnBegin() override;

  HAS_MEMBERS(UI_DressUpActiveTask_Item)

 private:
  void Bind(TaskRef task);
  /// Those that the row has room for. The others don't count.
  std::vector<TaskNeed> ShownNeeds() const;
  void HidePanels();
  void GoTo();
  void Complete();
};

}  // namespace tansy
