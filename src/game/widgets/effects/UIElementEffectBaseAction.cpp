#include "game/widgets/effects/UIElementEffectBaseAction.h"

#include <utility>

namespace tansy {

float UIElementEffectBaseAction::StartAction(Ref<Node> /*target*/, Delegate<> finishCallback) {
  StopAction();
  _finishCallback = std::move(finishCallback);
  return 0;
}

void UIElementEffectBaseAction::FinishAction() {
  // Stop before calling the callback, since it may start this action again.
  StopAction();
  _finishCallback();
}

}  // namespace tansy
