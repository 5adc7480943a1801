#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request to open the album at a group.
class UIPanel_CollectCardData : public UIPanelDataBase {
 public:
  explicit UIPanel_CollectCardData(std::string group)
      : UIPanelDataBase("UIPanel_CollectCard", tansy::UIShowLayer::TopPopup), groupName(std::move(group)) {}

  std::string groupName;
};

}  // namespace tansy
