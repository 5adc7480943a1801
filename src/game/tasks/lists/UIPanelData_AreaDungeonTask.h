#pragma once

#include <memory>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

struct TaskItem;

/// A request to open the panel about one task of a dungeon. Unused by this game.
class UIPanelData_AreaDungeonTask : public UIPanelDataBase {
 public:
  explicit UIPanelData_AreaDungeonTask(std::shared_ptr<const TaskItem> task)
      : UIPanelDataBase("UIPanel_AreaDungeonTask", tansy::UIShowLayer::Popup), taskItem(std::move(task)) {}

  std::shared_ptr<const TaskItem> taskItem;
};

}  // namespace tansy
