#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// Asks for the snippets of story of a side board.
class UIPanelData_Plot : public UIPanelDataBase {
 public:
  explicit UIPanelData_Plot(std::string type)
      : UIPanelDataBase("UIPanel_Plot", tansy::UIShowLayer::TopPopup), dungeonType(std::move(type)) {}

  const std::string dungeonType;
};

}  // namespace tansy
