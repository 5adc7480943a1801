#include "game/board/view/MergeItem.h"

#include "engine/tween/Tween.h"

namespace tansy {

COMPONENT(MergeItem)

void MergeItem::BeforeUnspawn() {
  Tween::StopAll(Ref<Component>(GetNode()));
  if (spriteRootTran) Tween::StopAll(Ref<Component>(*spriteRootTran));
}

}  // namespace tansy
