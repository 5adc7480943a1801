#pragma once

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// Asks for the panel about what the top bar shows: the player's level.
class TopPopupData : public UIPanelDataBase {
 public:
  explicit TopPopupData(TopResourceType page)
      : UIPanelDataBase("UIPanel_TopPopup", tansy::UIShowLayer::Popup) {
    openUIType = page;
  }
};

}  // namespace tansy
