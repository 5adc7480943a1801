#pragma once

#include "game/shell/names/Consts.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request to open the collection book with the list of the town's areas, instead of the list of board
/// items.
class UIPanelData_CollectedTown : public UIPanelDataBase {
 public:
  UIPanelData_CollectedTown() : UIPanelDataBase(Consts::UIPanel_Collection, tansy::UIShowLayer::Popup) {}
};

}  // namespace tansy
