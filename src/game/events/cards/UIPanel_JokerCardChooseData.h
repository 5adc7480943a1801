#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request to let the player choose the card that a joker becomes.
class UIPanel_JokerCardChooseData : public UIPanelDataBase {
 public:
  explicit UIPanel_JokerCardChooseData(std::string joker)
      : UIPanelDataBase("UIPanel_JokerCardChoose", tansy::UIShowLayer::TopPopup),
        JokerName(std::move(joker)) {}

  std::string JokerName;
};

}  // namespace tansy
