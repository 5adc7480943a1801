#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request for `UIPanel_JokerCardChoose`, in which the player chooses the card that they get for a joker.
class UIPanel_JokerCardChooseData : public UIPanelDataBase {
 public:
  explicit UIPanel_JokerCardChooseData(std::string joker)
      : UIPanelDataBase("UIPanel_JokerCardChoose", tansy::UIShowLayer::TopPopup),
        JokerName(std::move(joker)) {}

  std::string JokerName;
};

}  // namespace tansy
