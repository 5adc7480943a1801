#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request to offer the reward of a complete group. The group's name is its unique id, so that several
/// groups can be offered at once.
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
