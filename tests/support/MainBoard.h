#pragma once

#include <memory>
#include <string>

#include "game/board/record/MergeLevelManager.h"

namespace tansy {

/// Functions to put items on the main board, even while it isn't open. Used as a second base class: `class
/// GuestsTest : public GameTest, protected MainBoard`.
struct MainBoard {
  using ItemRef = std::shared_ptr<MergeItemData>;
  using Cell = Osprey::IntVector2;

  static MergeMapData& Board() {
    return *MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main);
  }
  static ItemRef Put(const std::string& name, Cell cell) {
    const ItemRef item = MergeItemData::Create(name, cell);
    Board().ChangeItemData(cell, item, true);
    return item;
  }
  /// Returns the item in this cell, or nullptr if the cell is free.
  static ItemRef At(Cell cell) {
    const ItemRef* const item = Board().itemDataDict.Find(cell);
    return item ? *item : nullptr;
  }
};

}  // namespace tansy
