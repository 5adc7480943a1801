#pragma once

#include <memory>

#include "engine/core/SceneObject.h"

namespace tansy {

class MergeItemData;
class ShowItemInfo;
class Text;
class UIPanel_Store;

/// An item in the storage. A tap sends it back to the board.
class Item_Storage : public Component {
 public:
  Ref<UIPanel_Store> storePanel;
  std::shared_ptr<MergeItemData> itemData;
  /// The cell that the panel lists.
  Ref<Item_Storage> storeItem;
  Ref<ShowItemInfo> showInfo;
  /// How long it still stays, also in here.
  Ref<Text> t_Left;
  /// The place in the panel's list.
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
