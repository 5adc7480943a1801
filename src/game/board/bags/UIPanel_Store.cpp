#include "game/board/bags/UIPanel_Store.h"

#include <algorithm>

#include "game/board/bags/StoreManager.h"
#include "game/board/record/MergeLevelManager.h"

namespace tansy {

COMPONENT(UIPanel_Store)
DERIVED_MEMBERS_OF(UIPanel_Store, UIPanelBase)

bool UIPanel_Store::TrySetItemToMap(const std::shared_ptr<MergeItemData>& item) {
  const std::shared_ptr<MergeMapData> board = MergeLevelManager::Instance().CurrentMapData;
  if (!item || !board || curPage < 1 || curPage > 3) return false;
  const auto cell = std::find_if(board->gridDataDict.begin(), board->gridDataDict.end(),
                                 [&](const auto& grid) { return !board->itemDataDict.Has(grid.first); });
  if (cell == board->gridDataDict.end()) return false;
  for (MergeMapData::ItemList* const bag :
       {&board->storePackList, &board->containerPackList, &board->toolsPackList})
    std::erase(*bag, item);
  board->ChangeItemData(cell->first, item, true);
  return true;
}

bool UIPanel_Store::TrySetSpecialItemToMap(const std::string& templateName) {
  const std::shared_ptr<MergeMapData> board = MergeLevelManager::Instance().CurrentMapData;
  if (!board) return false;
  for (const MergeMapData::ItemList* const bag : {&board->containerPackList, &board->toolsPackList})
    for (const auto& item : *bag)
      if (item->PrefabName == templateName) return TrySetItemToMap(std::shared_ptr<MergeItemData>(item));
  return false;
}

void UIPanel_Store::UnlockNewGrid() { StoreManager::Instance().UnlockStoreGrid(); }

}  // namespace tansy
