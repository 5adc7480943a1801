#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request for `UIPanel_ChooseNow`, which reminds the player to use a joker.
class UIPanelData_ChooseNow : public UIPanelDataBase {
 public:
  explicit UIPanelData_ChooseNow(std::string joker)
      : UIPanelDataBase("UIPanel_ChooseNow", tansy::UIShowLayer::TopPopup), jokerCardName(std::move(joker)) {}

  std::string jokerCardName;
};

}  // namespace tansy
