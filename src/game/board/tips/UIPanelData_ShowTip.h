#pragma once

#include <memory>
#include <string>

#include "game/board/items/MergeItemTypes.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class MergeItemData;

/// Asks for the tip about an item, and about the very one on the board if there is one: what it has
/// eaten already, for instance.
class UIPanelData_ShowTip : public UIPanelDataBase {
 public:
  UIPanelData_ShowTip(std::string itemName, MergeItemWindowType type,
                      std::shared_ptr<const MergeItemData> theItem = nullptr)
      : UIPanelDataBase("UIPanel_ShowTip", tansy::UIShowLayer::TopPopup),
        prefabName(std::move(itemName)),
        m_type(type),
        item(std::move(theItem)) {}

  const std::string prefabName;
  const MergeItemWindowType m_type;
  const std::shared_ptr<const MergeItemData> item;
};

}  // namespace tansy
