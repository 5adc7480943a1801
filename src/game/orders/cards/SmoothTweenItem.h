#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"

namespace tansy {

class UI_TaskItem;

/// A component of every card in the strip of orders. `SmoothTweenScrollRectExtend` uses it to move the card.
class SmoothTweenItem : public Component {
 public:
  Ref<Rect> rectTran;
  /// The canvas that draws the customer on the card. `SmoothTweenScrollRectExtend` changes its sorting order
  /// while cards pass each other, so that the right customer is in front.
  Ref<Canvas> npcTweenCanvas;
  /// The component that shows the order. Null on a card that isn't about an order, such as the card of the
  /// daily goals.
  Ref<UI_TaskItem> ui_TaskItem;
  /// If true, a card that leaves the strip is only hidden, so that it can be shown again. If false, it is
  /// destroyed.
  bool disableOnRemove = false;
  /// A running delay, after which a new card begins to grow to its full size.
  Tween addSequence;

  void CleanLastTween();
  /// Stops `addSequence` and all animations that move or scale the card.
  void StopMoving();
  void OnEditorValidate() override;

  HAS_MEMBERS(SmoothTweenItem)
};

}  // namespace tansy
