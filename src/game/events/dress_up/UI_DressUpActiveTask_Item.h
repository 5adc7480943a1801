#pragma once

#include <memory>

#include "game/tasks/EventTaskRow.h"

namespace tansy {

struct DressUpActiveTaskItem;
class UIPanel_AllTask;
class UIPanel_DressUpActiveTask;

/// An open task of the dress-up event, in `UIPanel_DressUpActiveTask` or in the list of all tasks. The player
/// can complete it only in the first; the list leads them to the board.
class UI_DressUpActiveTask_Item : public EventTaskRow {
 public:
  using TaskRef = std::shared_ptr<DressUpActiveTaskItem>;

  TaskRef taskItem;
  /// The panel that contains the row. The other field is null.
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
  /// Returns the needed items for which the row has room. Only they count for the task.
  std::vector<TaskNeed> ShownNeeds() const;
  void HidePanels();
  void GoTo();
  void Complete();
};

}  // namespace tansy
