/*
 * Swings the node's scale to 1.05 and back, without end, from activation until deactivation stops
 * its tweens.
 */
#include "sdk/online/promotion/resume/ButtonBreath.h"

#include "engine/core/Node.h"
#include "engine/tween/Tween.h"

namespace tansy {

COMPONENT(ButtonBreath)

void ButtonBreath::OnActivate() {
  Tween::Scale(GetNode(), 1.05f, 1).Ease(Ease::InOutQuad).Loops(-1, Loop::BackAndForth);
}
void ButtonBreath::OnDeactivate() { Tween::StopAll(GetNode()); }

}  // namespace tansy
