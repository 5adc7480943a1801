#include "game/orders/customers/TaskOrderSystem.h"

#include "game/board/player/PlayerData.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

int32_t TaskOrderSystem::CurrentLevel() {
  const Ref<GameManager> game = GameManager::Instance();
  return game && game->playerData ? game->playerData->CurrentExpLevel : 0;
}

}  // namespace tansy
