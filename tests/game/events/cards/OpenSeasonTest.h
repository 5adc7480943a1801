#pragma once

#include "game/board/player/PlayerData.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/shell/manager/GameManager.h"
#include "support/GameTest.h"

namespace tansy {

/// The base of tests of the card album. A season of the album is open, with the cards that ship with the
/// game.
class OpenSeasonTest : public GameTest {
 protected:
  OpenSeasonTest() {
    GameManager::Instance()->playerData->CurrentExpLevel = 8;
    CollectCardSystem_Quillon::Instance().InitCollectCardSystem();
  }
  static CollectCardSystem& Cards() { return CollectCardSystem::Instance(); }
};

}  // namespace tansy
