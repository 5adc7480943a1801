/*
 * Stops a card's pending delay and animations, and fills in missing references in the editor.
 */
#include "game/orders/cards/SmoothTweenItem.h"

#include <utility>

#include "game/orders/cards/UI_TaskItem.h"

namespace tansy {

COMPONENT(SmoothTweenItem)
MEMBERS_OF(SmoothTweenItem, rectTran, npcTweenCanvas, ui_TaskItem, disableOnRemove)

void SmoothTweenItem::CleanLastTween() { std::exchange(addSequence, {}).Stop(); }

void SmoothTweenItem::StopMoving() {
  // If the delay kept running, it would later make the card grow in again.
  CleanLastTween();
  Tween::StopAll(rectTran);
}

void SmoothTweenItem::OnEditorValidate() {
  if (!rectTran) rectTran = GetRect();
  if (!ui_TaskItem) ui_TaskItem = Get<UI_TaskItem>();
}

}  // namespace tansy
