#pragma once

#include "game/shell/names/Consts.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request to open the collection book at the town, instead of the board items.
class UIPanelData_CollectedTown : public UIPanelDataBase {
 public:
  UIPanelData_CollectedTown() : UIPanelDataBase(Consts::UIPanel_Collection, tansy::UIShowLayer::Popup) {}
};

}  // namespace tansy
