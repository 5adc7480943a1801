#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request to open `UIPanel_Plot`, which shows the unlocked parts of a side board's story.
class UIPanelData_Plot : public UIPanelDataBase {
 public:
  explicit UIPanelData_Plot(std::string type)
      : UIPanelDataBase("UIPanel_Plot", tansy::UIShowLayer::TopPopup), dungeonType(std::move(type)) {}

  const std::string dungeonType;
};

}  // namespace tansy
