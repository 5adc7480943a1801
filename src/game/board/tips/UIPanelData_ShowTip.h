#pragma once

#include <memory>
#include <string>

#include "game/board/items/MergeItemTypes.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class MergeItemData;

/// A request to open `UIPanel_ShowTip`, the panel about an item. If the item is on the board, `item` lets the
/// panel also show the item's state, such as what it has already eaten.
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
