#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// Offers the reward of a full group. Two groups may be full at once.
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
