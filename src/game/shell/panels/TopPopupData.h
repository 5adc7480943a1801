#pragma once

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request for the panel that explains the player's level in the top bar.
class TopPopupData : public UIPanelDataBase {
 public:
  explicit TopPopupData(TopResourceType page)
      : UIPanelDataBase("UIPanel_TopPopup", tansy::UIShowLayer::Popup) {
    openUIType = page;
  }
};

}  // namespace tansy
