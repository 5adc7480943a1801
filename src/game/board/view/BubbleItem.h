#pragma once

#include <memory>

#include "engine/core/Component.h"

namespace tansy {

class MergeController;
class MergeItemData;

/// The view of a bubble that floats over the board with an item inside.
class BubbleItem : public Component {
 public:
  Ref<MergeController> mergeController;
  std::shared_ptr<MergeItemData> ItemData;

  void InitWithData(const std::shared_ptr<MergeItemData>& item, Ref<MergeController> controller);
  /// The item comes free before its time.
  void UnlockBubble();
  /// It no longer floats, and its particles stop; then it can go back to the pool.
  void StopAllBubbleStates();

  /// It breaks when its time is over.
  void OnFrame() override;
};

}  // namespace tansy
