#pragma once

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request for the panel that shows the player's level and the rewards for the next level. `page` must be
/// `TopResourceType::Exp`, since the panel has no other page.
class TopPopupData : public UIPanelDataBase {
 public:
  explicit TopPopupData(TopResourceType page)
      : UIPanelDataBase("UIPanel_TopPopup", tansy::UIShowLayer::Popup) {
    openUIType = page;
  }
};

}  // namespace tansy
