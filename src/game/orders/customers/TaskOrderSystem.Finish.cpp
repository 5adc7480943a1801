#include "game/orders/customers/TaskOrderSystem.h"

namespace tansy {

void TaskOrderSystem::CheckTaskOrderFinishState(Osprey::IntVector2 /*gridPos*/, TaskOrderState& orderState) {
  orderState = TaskOrderState::None;
}

Routine TaskOrderSystem::FinishOrder(TaskOrderRef taskOrder, Vec3 /*startworldPos*/,
                                     std::vector<std::pair<std::string, Vec3>> /*itemPos*/,
                                     bool /*refresUI*/) {
  std::erase(currentList, taskOrder);
  co_return;
}

void TaskOrderSystem::TryFinishOrderOnLevelUp() {}

}  // namespace tansy
