#pragma once

#include <string>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request to open `UIPanel_FixSell`, which asks the player to confirm the sale of a rare item.
class UIPanelData_FixSell : public UIPanelDataBase {
 public:
  explicit UIPanelData_FixSell(std::string name)
      : UIPanelDataBase("UIPanel_FixSell", tansy::UIShowLayer::TopPopup), prefabName(std::move(name)) {}

  std::string prefabName;
};

}  // namespace tansy
