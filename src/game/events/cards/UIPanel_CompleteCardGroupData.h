#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request to offer the reward of a complete group. Each group has its own unique id, because a second
/// request with the same id would be ignored while the first one waits.
class UIPanel_CompleteCardGroupData : public UIPanelDataBase {
 public:
  explicit UIPanel_CompleteCardGroupData(std::string group)
      : UIPanelDataBase("UIPanel_CompleteCardGroup", tansy::UIShowLayer::TopPopup),
        groupName(std::move(group)) {
    SetUniqueID(groupName);
  }

  std::string groupName;
};

}  // namespace tansy
