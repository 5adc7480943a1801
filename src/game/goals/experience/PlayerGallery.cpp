#include "game/goals/experience/PlayerGallery.h"

#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {

COMPONENT(PlayerGallery)
MEMBERS_OF(PlayerGallery, level, coins)

void PlayerGallery::OnBegin() {
  const Ref<GameManager> game = GameManager::Instance();
  // There is no player if the scene was opened on its own, without the rest of the game.
  if (!game || !game->playerData) return;
  const MergeLevelDefinition* const before = MergeLevelDefinition::LevelDefinitionDict->Find(level - 1);
  if (before) game->playerData->AddExperience(before->AllExp - game->playerData->Experience);
  Currencies::Add(CurrencyID::Coins, coins, "gallery", false);
}

}  // namespace tansy
