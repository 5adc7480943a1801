#include "game/widgets/effects/UIElementEffectBaseAction.h"

#include <utility>

namespace tansy {

float UIElementEffectBaseAction::StartAction(Ref<Node> /*target*/, Delegate<> finishCallback) {
  StopAction();
  _finishCallback = std::move(finishCallback);
  return 0;
}

void UIElementEffectBaseAction::FinishAction() {
  // Stopped first, since the callback may start this action again.
  StopAction();
  _finishCallback();
}

}  // namespace tansy
