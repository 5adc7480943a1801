#pragma once

#include <string>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request to open `UIPanel_MainLineTaskTip`, the panel about one story task.
class UIPanelData_MainLineTaskTip : public UIPanelDataBase {
 public:
  explicit UIPanelData_MainLineTaskTip(std::string task)
      : UIPanelDataBase("UIPanel_MainLineTaskTip", tansy::UIShowLayer::TopPopup), taskId(std::move(task)) {}

  std::string taskId;
  /// Whether the player has already waited for the camera to reach the task's place on the map. If so, the
  /// panel's buttons react as soon as it is visible, without the usual delay.
  bool isAwaited = false;
};

}  // namespace tansy
