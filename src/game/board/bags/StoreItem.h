#pragma once

#include <cstdint>
#include <memory>

#include "engine/core/Component.h"

namespace tansy {

class MergeItemData;
class ScrollView;

/// One item in the strip of stored items below the board. A tap sends it to a free cell; a drag
/// along the strip scrolls it, and one that begins upwards takes the item to a cell.
class StoreItem : public Component {
 public:
  std::shared_ptr<MergeItemData> mergeItemData;
  /// Its place in the strip; -1 until it is bound.
  int32_t curIndex = -1;
  Ref<ScrollView> scrollRect;
  Ref<Node> parentTrans;
  /// It hangs above the board, and no longer in the strip.
  bool hasSetParent = false;
  /// Where it and the finger were as the drag began.
  Vec3 startWorldPos{0};
  Vec3 startEventDataPos{0};
  /// Up to 2: from then on it is clear where the drag goes.
  int32_t dragCount = 0;
  Vec3 _offsetPos{0};
  bool moveVertical = false;
  bool canClick = true;

  /// The strip has made the item's picture before.
  void InitItem(int32_t index, std::shared_ptr<MergeItemData> item);
  /// Back into the strip, where it grows again.
  void ReturnStartPos();

  void OnTap(PointerEvent& event) override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override;

 private:
  void ShowMarks(const Ref<Node>& picture) const;
  /// The finger in the plane of the strip. False when there is none.
  bool FindFinger(const PointerEvent& event, Vec3& place) const;
};

}  // namespace tansy
