#pragma once

#include <cstdint>
#include <string>

#include "base/Vectors.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class MergeController;

/// The interface through which `MergeController`, the rules of the board, updates the board's screen. Each
/// function does nothing unless a screen overrides it.
class UIMergeBase : public UIPanelBase {
 public:
  Ref<MergeController> mergeController;

  /// Updates the info bar, which shows the selected item.
  virtual void RefreshSelectItemInfo() {}
  virtual void PlayMergeEffect(Ref<Node> /*parent*/) {}
  /// Removes the selected item from the board and pays the player its price, which can be 0.
  virtual void FixSellItem() {}
  virtual void RefreshRewardBox() {}
  /// Updates the existing order cards above the board and sorts them again. If there are new orders, call
  /// `ResetTaskItem` instead.
  virtual void RefreshTaskTween() {}
  /// Shows or hides an effect on the storage bag. Unused by this game.
  virtual void RefreshStoreEffect(bool /*show*/) {}
  /// Shows or hides a mark at `position`, on the item with which a dragged item would merge.
  virtual void RefreshMergeAboveEffect(bool /*showEffect*/, Vec3 /*position*/) {}
  /// Updates what the screen shows of the storage bag. `index` is the slot that has changed, or -1 to update
  /// all slots.
  virtual void RefreshBottomStore(int32_t /*index*/) {}
  /// Creates the cards of new orders. Then updates and sorts all order cards.
  virtual void ResetTaskItem() {}
  /// Shows a finger that drags something from `start` to `end`, which are positions in the world.
  virtual void TutorTipMove(Vec2 /*start*/, Vec2 /*end*/) {}
  /// Shows a finger at a position in the world. There are two pictures of the finger, which differ in size;
  /// `isUp` chooses the larger one.
  virtual void TutorTipClick(Vec2 /*position*/, bool /*isUp*/) {}
  /// Shows a finger that points at a part of the screen. The argument chooses the part: "taskComplete" is the
  /// button to the town, "orderCompelete" the order that can be handed in, "rewardStore" the reward box.
  virtual void TutorTipClick(const std::string& /*name*/) {}
  virtual void StopTutorTip() {}
  /// Called after the contents or the size of any bag have changed. `RefreshBottomStore` has already been
  /// called then.
  virtual void OnBagDataChange() {}

  HAS_MEMBERS(UIMergeBase)
};

}  // namespace tansy
