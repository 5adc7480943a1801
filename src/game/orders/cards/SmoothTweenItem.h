#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"

namespace tansy {

class UI_TaskItem;

/// Marks a card of the order strip, which moves it.
class SmoothTweenItem : public Component {
 public:
  Ref<Rect> rectTran;
  /// Goes with the card's layer: its customer may stand before or behind the other cards.
  Ref<Canvas> npcTweenCanvas;
  /// None for cards that are no order.
  Ref<UI_TaskItem> ui_TaskItem;
  /// Once it left the strip the card is kept for the next time.
  bool disableOnRemove = false;
  /// Of two such cards in a row one stands above the other, in the same place.
  bool isHalfAsHigh = false;
  /// Until the card begins to grow in.
  Tween addSequence;

  void CleanLastTween();
  /// Everything that moves the card, too.
  void StopMoving();
  void OnEditorValidate() override;

  HAS_MEMBERS(SmoothTweenItem)
};

}  // namespace tansy
