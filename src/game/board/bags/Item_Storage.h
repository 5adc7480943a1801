#pragma once

#include <memory>

#include "engine/core/SceneObject.h"

namespace tansy {

class MergeItemData;
class ShowItemInfo;
class Text;
class UIPanel_Store;

/// An item in the panel of the storage bag. A tap moves it to the board.
class Item_Storage : public Component {
 public:
  Ref<UIPanel_Store> storePanel;
  std::shared_ptr<MergeItemData> itemData;
  /// This cell, as it is listed in `UIPanel_Store::storeItemList`.
  Ref<Item_Storage> storeItem;
  Ref<ShowItemInfo> showInfo;
  /// Shows the time until the item disappears. This time also passes while the item is in the bag.
  Ref<Text> t_Left;
  /// Index of the item in the storage bag.
  int curIndex = -1;
  Vec3 startWorldPos{0}, _offsetPos{0};
  bool canClick = true;

  void RefreshItem(Ref<UIPanel_Store> panel, std::shared_ptr<MergeItemData> item, Ref<Item_Storage> listed);
  void SetIndex(int index) { curIndex = index; }

  void OnTap(PointerEvent& eventData) override;

  HAS_MEMBERS(Item_Storage)

 private:
  void Leave();
};

}  // namespace tansy
