#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request to offer the reward of a complete group. Its unique id is the group's name, so that the
/// rewards of several groups can be queued.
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
