#pragma once

#include <memory>

#include "game/tasks/EventTaskRow.h"

namespace tansy {

struct ThemeTaskItem;
class UIPanel_ThemeTask;

/// A row of `UIPanel_ThemeTask` with an open task.
class UI_ThemeTask_Item : public EventTaskRow {
 public:
  std::shared_ptr<ThemeTaskItem> taskItem;
  Ref<UIPanel_ThemeTask> uIPanel_ThemeTask;
  bool isStart = false;

  void Refresh(std::shared_ptr<ThemeTaskItem> task, Ref<UIPanel_ThemeTask> panel);
  /// Opens a new task and shows its row with an animation.
  void RefreshWithAdd(std::shared_ptr<ThemeTaskItem> task, Ref<UIPanel_ThemeTask> panel);
  void RefreshUI();
  /// Hides the row with an animation, then refreshes the panel.
  void CompleteTaskAction();

  void OnBegin() override;

  HAS_MEMBERS(UI_ThemeTask_Item)

 private:
  void ShowBoard();
  void Complete();
};

}  // namespace tansy
