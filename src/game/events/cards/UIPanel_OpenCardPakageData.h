#pragma once

#include <functional>
#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request to let the player open a pack of cards.
class UIPanel_OpenCardPakageData : public UIPanelDataBase {
 public:
  UIPanel_OpenCardPakageData(std::string name, std::function<void()> opened)
      : UIPanelDataBase("UIPanel_OpenCardPakage", tansy::UIShowLayer::TopPopup),
        cardPackName(std::move(name)),
        openPackAction(std::move(opened)) {}

  std::string cardPackName;
  /// Called when the pack was opened. Removes the pack from the reward box.
  std::function<void()> openPackAction;
};

}  // namespace tansy
