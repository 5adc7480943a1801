#include "game/board/view/BubbleItem.h"

#include "engine/core/SceneObject.h"
#include "engine/effects/Particles.h"
#include "engine/tween/Tween.h"

namespace tansy {

COMPONENT(BubbleItem)

void BubbleItem::StopAllBubbleStates() {
  SetEnabled(false);
  Tween::StopAll(Ref<Component>(GetNode()));
  if (const auto particles = Object().GetInChildren<Particles>()) particles->Stop();
}

}  // namespace tansy
