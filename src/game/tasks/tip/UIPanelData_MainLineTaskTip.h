#pragma once

#include <string>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request to open the panel about one story task.
class UIPanelData_MainLineTaskTip : public UIPanelDataBase {
 public:
  explicit UIPanelData_MainLineTaskTip(std::string task)
      : UIPanelDataBase("UIPanel_MainLineTaskTip", tansy::UIShowLayer::TopPopup), taskId(std::move(task)) {}

  std::string taskId;
  /// Whether the player has been waiting for the panel. If so, it reacts to taps as soon as it is visible.
  bool isAwaited = false;
};

}  // namespace tansy
