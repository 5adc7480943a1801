#pragma once

#include <cstdint>
#include <memory>

#include "engine/core/Component.h"

namespace tansy {

class MergeItemData;
class ScrollView;

/// An item in the strip of stored items below the board. A tap moves it to a free cell. A drag along the
/// strip scrolls it; a drag that begins upwards moves the item to a cell.
class StoreItem : public Component {
 public:
  std::shared_ptr<MergeItemData> mergeItemData;
  /// Index in the strip; -1 until the item is set.
  int32_t curIndex = -1;
  Ref<ScrollView> scrollRect;
  Ref<Node> parentTrans;
  /// Whether the item has been dragged out of the strip and follows the finger above the board.
  bool hasSetParent = false;
  /// Position of the item when the drag began.
  Vec3 startWorldPos{0};
  /// Position of the finger when the drag began.
  Vec3 startEventDataPos{0};
  /// Number of movements in the current drag, counted up to 2. The second one decides the direction of the
  /// drag.
  int32_t dragCount = 0;
  Vec3 _offsetPos{0};
  bool moveVertical = false;
  bool canClick = true;

  /// Sets the item. The strip must already have created its picture.
  void InitItem(int32_t index, std::shared_ptr<MergeItemData> item);
  /// Moves the item back into the strip, and animates it to its full size there.
  void ReturnStartPos();

  void OnTap(PointerEvent& event) override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override;

 private:
  void ShowMarks(const Ref<Node>& picture) const;
  /// Computes where the finger points in the plane of the strip. Returns false if it doesn't point at this
  /// plane.
  bool FindFinger(const PointerEvent& event, Vec3& place) const;
};

}  // namespace tansy
