#include "game/orders/customers/TaskOrderSystem.h"

namespace tansy {

void TaskOrderSystem::LoadRemoteConfig() {}
void TaskOrderSystem::RefreshOrderFrenzy() {}
void TaskOrderSystem::AddTimerToRefresh() {}
void TaskOrderSystem::TryCloseOrderFrenzy() {}

}  // namespace tansy
