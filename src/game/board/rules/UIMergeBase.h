#pragma once

#include <cstdint>
#include <string>

#include "base/Vectors.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class MergeController;

/// The board's screen as the rules of the board know it. A screen shows what it can of what
/// they ask for; they never wait for an answer.
class UIMergeBase : public UIPanelBase {
 public:
  Ref<MergeController> mergeController;

  /// The info bar shows the selected item.
  virtual void RefreshSelectItemInfo() {}
  virtual void PlayMergeEffect(Ref<Node> /*parent*/) {}
  /// Sells the selected item, or clears it away.
  virtual void FixSellItem() {}
  virtual void RefreshRewardBox() {}
  /// The cards of the orders find their places anew.
  virtual void RefreshTaskTween() {}
  virtual void RefreshStoreEffect(bool /*show*/) {}
  /// Marks what a dragged item would merge with.
  virtual void RefreshMergeAboveEffect(bool /*showEffect*/, Vec3 /*position*/) {}
  /// After a change of the storage bag: the slot, or -1 for any.
  virtual void RefreshBottomStore(int32_t /*index*/) {}
  /// The cards of the orders are made anew.
  virtual void ResetTaskItem() {}
  virtual void TutorTipMove(Vec2 /*start*/, Vec2 /*end*/) {}
  virtual void TutorTipClick(Vec2 /*position*/, bool /*isUp*/) {}
  /// At something that has a name: "taskComplete", "orderCompelete" or "rewardStore".
  virtual void TutorTipClick(const std::string& /*name*/) {}
  virtual void StopTutorTip() {}
  virtual void OnBagDataChange() {}

  HAS_MEMBERS(UIMergeBase)
};

}  // namespace tansy
