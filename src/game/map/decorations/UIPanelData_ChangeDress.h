#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// Asks for the panel that chooses the look of one place of the map.
struct UIPanelData_ChangeDress : UIPanelDataBase {
  explicit UIPanelData_ChangeDress(std::string place)
      : UIPanelDataBase("UIPanel_ChangeDress", UIShowLayer::TopPopup), indicator(std::move(place)) {}
  std::string indicator;
};

}  // namespace tansy
