#include "game/shell/tools/BehaviourManager.h"

namespace tansy {

COMPONENT(BehaviourManager)

void BehaviourManager::Clear() {
  _behaviours.clear();
  // Keep the behaviour alive during the call: its callbacks may start another behaviour, which replaces
  // `_curBehaviour`.
  if (const std::shared_ptr<IBehaviour> running = _curBehaviour) running->Interrupt();
}

void BehaviourManager::OnFrame() {
  if (_behaviours.empty() || !CurBehaviourIsEmpty()) return;
  const std::shared_ptr<IBehaviour> next = _behaviours.front();
  _behaviours.pop_front();
  _curBehaviour = next;
  next->Execute();
}

}  // namespace tansy
