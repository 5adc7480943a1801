#pragma once

#include <cstdint>
#include <string>

#include "base/Vectors.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class MergeController;

/// The interface through which the rules of the board update its screen. Each function does nothing unless a
/// screen overrides it.
class UIMergeBase : public UIPanelBase {
 public:
  Ref<MergeController> mergeController;

  /// Updates the info bar for the selected item.
  virtual void RefreshSelectItemInfo() {}
  virtual void PlayMergeEffect(Ref<Node> /*parent*/) {}
  /// Sells the selected item, or removes it if it is worth nothing.
  virtual void FixSellItem() {}
  virtual void RefreshRewardBox() {}
  /// Rearranges the cards of the orders.
  virtual void RefreshTaskTween() {}
  virtual void RefreshStoreEffect(bool /*show*/) {}
  /// Marks the item that a dragged item would merge with.
  virtual void RefreshMergeAboveEffect(bool /*showEffect*/, Vec3 /*position*/) {}
  /// Called after a change of the storage bag. `index` is the changed slot, or -1 for any.
  virtual void RefreshBottomStore(int32_t /*index*/) {}
  /// Creates the missing cards of the orders and rearranges them.
  virtual void ResetTaskItem() {}
  virtual void TutorTipMove(Vec2 /*start*/, Vec2 /*end*/) {}
  virtual void TutorTipClick(Vec2 /*position*/, bool /*isUp*/) {}
  /// Points at something by its name: "taskComplete", "orderCompelete" or "rewardStore".
  virtual void TutorTipClick(const std::string& /*name*/) {}
  virtual void StopTutorTip() {}
  virtual void OnBagDataChange() {}

  HAS_MEMBERS(UIMergeBase)
};

}  // namespace tansy
