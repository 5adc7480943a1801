#include "game/orders/customers/TaskOrderSystem.h"

namespace tansy {

void TaskOrderSystem::RefreshOrder() { SaveData(); }

}  // namespace tansy
