#pragma once

#include <string>

#include "game/board/items/MergeItemTypes.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// Asks for the tip about an item.
class UIPanelData_ShowTip : public UIPanelDataBase {
 public:
  UIPanelData_ShowTip(std::string itemName, MergeItemWindowType type)
      : UIPanelDataBase("UIPanel_ShowTip", tansy::UIShowLayer::TopPopup),
        prefabName(std::move(itemName)),
        m_type(type) {}

  const std::string prefabName;
  const MergeItemWindowType m_type;
};

}  // namespace tansy
