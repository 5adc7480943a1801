#pragma once

#include <string>

#include "base/EnumNames.h"
#include "sdk/foundation/ui/UIBase.h"

namespace tansy {

/// The layers for panels, from the lowest to the topmost.
enum class UIShowLayer { None, Normal, Popup, TopPopup, Dialog, Loading, Top };

ENUM_NAMES(UIShowLayer, None, Normal, Popup, TopPopup, Dialog, Loading, Top)

/// An item of the top bar. In a request for the shop, the page on which the shop opens: `Energy` for energy,
/// `MainLineItem` for items, any other value for gems.
enum class TopResourceType { NONE, Exp, Energy, Coin, Gem, Setting, DungeonEnergy, MainLineItem };

ENUM_NAMES(TopResourceType, NONE, Exp, Energy, Coin, Gem, Setting, DungeonEnergy, MainLineItem)

/// A request to show a panel. Callers create it and pass it to `UISystem`. Panels that need more data have a
/// subclass for their requests, usually named `UIPanelData_<Name>`.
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

  /// Layer on which the panel opens. The base class has a string of the same name, which no code reads.
  tansy::UIShowLayer UIShowLayer;
  /// In a request for the shop, the page on which the shop opens. In a request for the panel
  /// `UIPanel_TopPopup`, the item of the top bar that the panel explains. Other panels ignore it.
  TopResourceType openUIType = TopResourceType::NONE;
};

}  // namespace tansy
