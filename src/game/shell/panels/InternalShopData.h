#pragma once

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request for the shop panel, with the page on which it opens.
class InternalShopData : public UIPanelDataBase {
 public:
  explicit InternalShopData(TopResourceType page)
      : UIPanelDataBase("UI_InternalShop", tansy::UIShowLayer::TopPopup) {
    UIShowLayer = tansy::UIShowLayer::Popup;
    openUIType = page;
  }
};

}  // namespace tansy
