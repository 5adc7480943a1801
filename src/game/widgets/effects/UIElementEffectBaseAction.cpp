#include "game/widgets/effects/UIElementEffectBaseAction.h"

#include <utility>

namespace tansy {

float UIElementEffectBaseAction::StartAction(Ref<Node> /*target*/, Delegate<> finishCallback) {
  StopAction();
  _finishCallback = std::move(finishCallback);
  return 0;
}

void UIElementEffectBaseAction::FinishAction() {
  // In this order, since the callback may start this very action anew.
  StopAction();
  _finishCallback();
}

}  // namespace tansy
