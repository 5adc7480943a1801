#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request for `UIPanel_FixChoose`, which asks the player whether to exchange a joker for the card that
/// they have chosen.
class UIPanel_FixChooseData : public UIPanelDataBase {
 public:
  UIPanel_FixChooseData(bool isGold, std::string card, bool isLast)
      : UIPanelDataBase("UIPanel_FixChoose", tansy::UIShowLayer::TopPopup),
        isGoldJokey(isGold),
        cardName(std::move(card)),
        onlyLackOne(isLast) {}

  bool isGoldJokey;
  std::string cardName;
  /// Whether the player lacks only one card of the group that `cardName` belongs to.
  bool onlyLackOne;
};

}  // namespace tansy
