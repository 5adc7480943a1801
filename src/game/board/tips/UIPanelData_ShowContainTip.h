#pragma once

#include <string>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request to open `UIPanel_ShowContainTip`, the list of items that a generator can give.
class UIPanelData_ShowContainTip : public UIPanelDataBase {
 public:
  explicit UIPanelData_ShowContainTip(std::string itemName)
      : UIPanelDataBase("UIPanel_ShowContainTip", tansy::UIShowLayer::TopPopup),
        prefabName(std::move(itemName)) {}

  const std::string prefabName;
};

}  // namespace tansy
