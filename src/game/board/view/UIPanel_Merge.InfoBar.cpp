// The bar below the board, which tells about the selected item and what can be done with it.

#include "game/board/view/UIPanel_Merge.h"

namespace tansy {

void UIPanel_Merge::InitInfoBar() {}
void UIPanel_Merge::UpdateInfoBar() {}
void UIPanel_Merge::RefreshSelectItemInfo() {}
void UIPanel_Merge::FixSellItem() {}
Routine UIPanel_Merge::CloseAutoSpawnOut(float /*seconds*/, std::shared_ptr<MergeItemData> /*item*/) {
  return {};
}

}  // namespace tansy
