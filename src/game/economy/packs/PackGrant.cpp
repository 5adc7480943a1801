#include "game/economy/packs/PackGrant.h"

#include "game/board/record/MergeLevelManager.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

void GrantPack(const std::vector<MergeRewardItem>& rewards, const std::string& saveId, Vec3 from) {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  GameManager::Instance()->GiveRewardList(rewards, saveId, from, true,
                                          board ? board->LevelName : MergeLevelManager::MapName_Main, false,
                                          false);
}

}  // namespace tansy
