#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request for `UIPanel_CardTip`, which shows an enlarged card.
class UIPanel_CardTipData : public UIPanelDataBase {
 public:
  explicit UIPanel_CardTipData(std::string card)
      : UIPanelDataBase("UIPanel_CardTip", tansy::UIShowLayer::TopPopup), cardName(std::move(card)) {}

  std::string cardName;
};

}  // namespace tansy
