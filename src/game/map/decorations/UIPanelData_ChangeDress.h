#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request to open the panel in which the player chooses the look of one place.
struct UIPanelData_ChangeDress : UIPanelDataBase {
  explicit UIPanelData_ChangeDress(std::string place)
      : UIPanelDataBase("UIPanel_ChangeDress", UIShowLayer::TopPopup), indicator(std::move(place)) {}
  std::string indicator;
};

}  // namespace tansy
