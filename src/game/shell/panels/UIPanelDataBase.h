#pragma once

#include <string>

#include "base/EnumNames.h"
#include "sdk/foundation/ui/UIBase.h"

namespace tansy {

/// The layers on which panels lie, from below to the top.
enum class UIShowLayer { None, Normal, Popup, TopPopup, Dialog, Loading, Top };

ENUM_NAMES(UIShowLayer, None, Normal, Popup, TopPopup, Dialog, Loading, Top)

/// What an item of the top bar stands for, and the page of the shop that it leads to.
enum class TopResourceType { NONE, Exp, Energy, Coin, Gem, Setting, DungeonEnergy, MainLineItem };

ENUM_NAMES(TopResourceType, NONE, Exp, Energy, Coin, Gem, Setting, DungeonEnergy, MainLineItem)

/// The base of every request for a panel of the game. Whoever shows a panel makes one, or one
/// of the panel's own kind `UIPanelData_<Name>`, and hands it to `UISystem`.
class UIPanelDataBase : public Osprey::UI::UIDataBase {
 public:
  UIPanelDataBase(std::string prefabName, tansy::UIShowLayer layer)
      : UIDataBase(std::move(prefabName), EnumText(layer)), UIShowLayer(layer) {}
  UIPanelDataBase(std::string prefabName, tansy::UIShowLayer layer, CallBack showStart, CallBack hideStart)
      : UIPanelDataBase(std::move(prefabName), layer, std::move(showStart), nullptr, std::move(hideStart),
                        nullptr) {}
  UIPanelDataBase(std::string prefabName, tansy::UIShowLayer layer, CallBack showStart, CallBack showEnd,
                  CallBack hideStart, CallBack hideEnd)
      : UIPanelDataBase(std::move(prefabName), layer) {
    SetShowCallBack(std::move(showStart), std::move(showEnd));
    SetHideCallBack(std::move(hideStart), std::move(hideEnd));
  }

  /// The layer that receives the panel; the base's text of the same name is not read.
  tansy::UIShowLayer UIShowLayer;
  /// The page on which the panel opens.
  TopResourceType openUIType = TopResourceType::NONE;
};

}  // namespace tansy
