#pragma once

#include <cstdint>
#include <memory>

#include "engine/core/Component.h"

namespace tansy {

class MergeItemData;
class ScrollView;

/// An item in the strip below the board, which shows the contents of the storage bag. A tap moves the item to
/// a free cell of the board. A drag moves it to the cell where it is dropped. But if the strip is longer than
/// its place, a drag that begins horizontally scrolls the strip.
class StoreItem : public Component {
 public:
  std::shared_ptr<MergeItemData> mergeItemData;
  /// Index of the item in the strip; -1 before `InitItem` is called.
  int32_t curIndex = -1;
  Ref<ScrollView> scrollRect;
  Ref<Node> parentTrans;
  /// Whether the item has been dragged out of the strip. It is then a child of
  /// `MergeController::dragPanelTran`, so that it is drawn above the board.
  bool hasSetParent = false;
  /// Position of the item in the world when the drag began.
  Vec3 startWorldPos{0};
  /// Position of the finger on the screen when the drag began, in pixels.
  Vec3 startEventDataPos{0};
  /// Number of movements of the finger in the current drag, counted up to 2. At the second one, the item
  /// decides whether the drag scrolls the strip or moves the item.
  int32_t dragCount = 0;
  Vec3 _offsetPos{0};
  bool moveVertical = false;
  bool canClick = true;

  /// Sets the item that this component stands for, and its index in the strip. The item's picture must
  /// already be a child of the component's object.
  void InitItem(int32_t index, std::shared_ptr<MergeItemData> item);
  /// Puts the item back into the strip, where it grows from nothing to its full size.
  void ReturnStartPos();

  void OnTap(PointerEvent& event) override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override;

 private:
  void ShowMarks(const Ref<Node>& picture) const;
  /// Finds the point in the world at which the finger points, in the plane of the strip. Returns false if the
  /// finger doesn't point at this plane.
  bool FindFinger(const PointerEvent& event, Vec3& place) const;
};

}  // namespace tansy
