#pragma once

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request for the shop, opened on a given page.
class InternalShopData : public UIPanelDataBase {
 public:
  explicit InternalShopData(TopResourceType page)
      : UIPanelDataBase("UI_InternalShop", tansy::UIShowLayer::TopPopup) {
    UIShowLayer = tansy::UIShowLayer::Popup;
    openUIType = page;
  }
};

}  // namespace tansy
