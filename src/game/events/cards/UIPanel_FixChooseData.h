#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request to ask whether a joker should become a certain card.
class UIPanel_FixChooseData : public UIPanelDataBase {
 public:
  UIPanel_FixChooseData(bool isGold, std::string card, bool isLast)
      : UIPanelDataBase("UIPanel_FixChoose", tansy::UIShowLayer::TopPopup),
        isGoldJokey(isGold),
        cardName(std::move(card)),
        onlyLackOne(isLast) {}

  bool isGoldJokey;
  std::string cardName;
  /// Whether the card's group lacks only this card.
  bool onlyLackOne;
};

}  // namespace tansy
