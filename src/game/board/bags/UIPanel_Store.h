#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Item_Storage;
class MergeItemData;

/// The panel of the board's bags. A tap on an item sends it back to the board.
class UIPanel_Store : public UIPanelBase {
 public:
  /// The cells of the storage page.
  std::vector<Ref<Item_Storage>> storeItemList;
  /// 1 is the storage, 2 are the containers and 3 the tools.
  int curPage = 1;

  bool TrySetItemToMap(const std::shared_ptr<MergeItemData>& item);
  /// The first item of the template in the container bag, else in the tool bag.
  bool TrySetSpecialItemToMap(const std::string& templateName);
  void UnlockNewGrid();

  HAS_MEMBERS(UIPanel_Store)
};

}  // namespace tansy
