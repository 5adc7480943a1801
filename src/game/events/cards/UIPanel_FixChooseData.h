#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request to ask whether a joker shall become a card.
class UIPanel_FixChooseData : public UIPanelDataBase {
 public:
  UIPanel_FixChooseData(bool isGold, std::string card, bool isLast)
      : UIPanelDataBase("UIPanel_FixChoose", tansy::UIShowLayer::TopPopup),
        isGoldJokey(isGold),
        cardName(std::move(card)),
        onlyLackOne(isLast) {}

  bool isGoldJokey;
  std::string cardName;
  /// Whether it is the only card that its group lacks.
  bool onlyLackOne;
};

}  // namespace tansy
