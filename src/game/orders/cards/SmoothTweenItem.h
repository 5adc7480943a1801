#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"

namespace tansy {

class UI_TaskItem;

/// A component of every card in the strip of orders. `SmoothTweenScrollRectExtend` uses it to move the card.
class SmoothTweenItem : public Component {
 public:
  Ref<Rect> rectTran;
  /// The canvas of the customer. Its sorting order depends on the parent of the card, so that the customer is
  /// drawn in front of or behind other cards.
  Ref<Canvas> npcTweenCanvas;
  /// Null if the card doesn't show an order.
  Ref<UI_TaskItem> ui_TaskItem;
  /// Whether the card is hidden when it leaves the strip. Otherwise it is destroyed.
  bool disableOnRemove = false;
  /// Whether the card is so low that it shares its place in the strip with the next such card, one above the
  /// other.
  bool isHalfAsHigh = false;
  /// The delay before a new card is animated to its full size.
  Tween addSequence;

  void CleanLastTween();
  /// Stops `addSequence` and all animations of the card.
  void StopMoving();
  void OnEditorValidate() override;

  HAS_MEMBERS(SmoothTweenItem)
};

}  // namespace tansy
