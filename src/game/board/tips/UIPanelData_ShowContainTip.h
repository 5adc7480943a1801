#pragma once

#include <string>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request for the list of what a container can give.
class UIPanelData_ShowContainTip : public UIPanelDataBase {
 public:
  explicit UIPanelData_ShowContainTip(std::string itemName)
      : UIPanelDataBase("UIPanel_ShowContainTip", tansy::UIShowLayer::TopPopup),
        prefabName(std::move(itemName)) {}

  const std::string prefabName;
};

}  // namespace tansy
