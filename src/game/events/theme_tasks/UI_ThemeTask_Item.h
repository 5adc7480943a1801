#pragma once

#include <memory>

#include "game/tasks/EventTaskRow.h"

namespace tansy {

struct ThemeTaskItem;
class UIPanel_ThemeTask;

/// An open task of the theme.
class UI_ThemeTask_Item : public EventTaskRow {
 public:
  std::shared_ptr<ThemeTaskItem> taskItem;
  Ref<UIPanel_ThemeTask> uIPanel_ThemeTask;
  bool isStart = false;

  void Refresh(std::shared_ptr<ThemeTaskItem> task, Ref<UIPanel_ThemeTask> panel);
  /// Opens the task and lets its row appear with an animation.
  void RefreshWithAdd(std::shared_ptr<ThemeTaskItem> task, Ref<UIPanel_ThemeTask> panel);
  void RefreshUI();
  /// Lets the row disappear, then refreshes the panel.
  void CompleteTaskAction();

  void OnBegin() override;

  HAS_MEMBERS(UI_ThemeTask_Item)

 private:
  void ShowBoard();
  void Complete();
};

}  // namespace tansy
