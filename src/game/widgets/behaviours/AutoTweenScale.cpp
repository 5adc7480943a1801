/*
 * Runs an endless scale tween between activation and deactivation, starting from the scale found
 * at activation.
 */
#include "game/widgets/behaviours/AutoTweenScale.h"

#include "engine/core/Node.h"
#include "engine/tween/Tween.h"

namespace tansy {

COMPONENT(AutoTweenScale)
MEMBERS_OF(AutoTweenScale, ease, tweenScale)

void AutoTweenScale::OnActivate() {
  originScale = GetNode().LocalScale();
  Tween::StopAll(GetNode());
  Tween::Scale(GetNode(), tweenScale, 1).Ease(ease).Loops(-1, Loop::BackAndForth);
}

void AutoTweenScale::OnDeactivate() {
  // Stop the tween before restoring the scale, or it could overwrite the restored value.
  Tween::StopAll(GetNode());
  GetNode().SetLocalScale(originScale);
}

}  // namespace tansy
