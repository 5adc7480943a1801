#pragma once

#include <memory>

#include "engine/core/SceneObject.h"

namespace tansy {

class MergeItemData;
class ShowItemInfo;
class Text;
class UIPanel_Store;

/// A cell in `UIPanel_Store` with an item from the storage bag. A tap moves the item to the board.
class Item_Storage : public Component {
 public:
  Ref<UIPanel_Store> storePanel;
  std::shared_ptr<MergeItemData> itemData;
  /// A reference to this cell itself, needed to remove it from `UIPanel_Store::storeItemList`.
  Ref<Item_Storage> storeItem;
  Ref<ShowItemInfo> showInfo;
  /// Shows how long the item can still be used, if its lifetime is limited. The time also passes while the
  /// item is in the bag.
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
  void RemoveView();
};

}  // namespace tansy
