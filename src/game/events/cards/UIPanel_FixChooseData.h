#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// Asks whether the joker shall become this card.
class UIPanel_FixChooseData : public UIPanelDataBase {
 public:
  UIPanel_FixChooseData(bool isGold, std::string card, bool isLast)
      : UIPanelDataBase("UIPanel_FixChoose", tansy::UIShowLayer::TopPopup),
        isGoldJokey(isGold),
        cardName(std::move(card)),
        onlyLackOne(isLast) {}

  bool isGoldJokey;
  std::string cardName;
  /// It is the last one that its group lacks.
  bool onlyLackOne;
};

}  // namespace tansy
