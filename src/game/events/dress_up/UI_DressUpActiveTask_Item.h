#pragma once

#include <memory>

#include "game/tasks/EventTaskRow.h"

namespace tansy {

struct DressUpActiveTaskItem;
class UIPanel_AllTask;
class UIPanel_DressUpActiveTask;

/// A row with an open task of the dress-up event, either in `UIPanel_DressUpActiveTask` or in
/// `UIPanel_AllTask`. The player can complete the task only in the first panel; in the second, the button
/// leads to the board.
class UI_DressUpActiveTask_Item : public EventTaskRow {
 public:
  using TaskRef = std::shared_ptr<DressUpActiveTaskItem>;

  TaskRef taskItem;
  /// The panel that contains the row; null if the row is in `UIPanel_AllTask`.
  Ref<UIPanel_DressUpActiveTask> uIPanel_DressUpActiveTask;
  /// The panel that contains the row; null if the row is in `UIPanel_DressUpActiveTask`.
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
  void SetTask(TaskRef task);
  /// Returns the first `MostShownNeeds` items that the task asks for, with the number of each that the player
  /// has on the board. The row shows only these items, and the player needs only these items to complete the
  /// task.
  std::vector<TaskNeed> ShownNeeds(const std::string& board) const;
  void HidePanels();
  void GoTo();
  void Complete();
};

}  // namespace tansy
