/*
 * Fills one row with a player's rank, portrait, id and rewards. `SetData` stores a copy of the
 * entry for `RefreshUI` to read, then picks the background. A row can be filled again for another
 * player, because its reward cells are reused.
 */
#include "game/profile/ranking/RankItem.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/profile/ranking/LeaderBoardConfig.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/assets/ImageSpritesContainer.h"
#include "game/widgets/cells/RewardItem.h"

namespace tansy {

COMPONENT(RankItem)
MEMBERS_OF(RankItem, rank_num, img_head, imageSprites, text_id, rewards_content, other_bg, self_bg)

void RankItem::SetData(const RankData& entry) {
  rankData = entry;
  RefreshUI();
  // Ranks start at 1, so no row matches while `currentRank` is 0.
  const bool isOwn = entry.rank_num == RankDataManager::Instance().currentRank;
  self_bg->SetActive(isOwn);
  other_bg->SetActive(!isOwn);
}

void RankItem::RefreshUI() {
  rank_num->SetText(std::to_string(rankData.rank_num));
  const auto head = imageSprites->GetSprite(rankData.sprName);
  img_head->Object().SetActive(head != nullptr);
  img_head->SetSprite(head);
  text_id->SetText(rankData.uid);
  const std::vector<MergeRewardItem>* const rewards =
      LeaderBoardConfig::leaderBoardDic->Find(rankData.rank_num);
  const size_t count = rewards ? rewards->size() : 0;
  // Only missing cells are created. After a player with 3 rewards, one with 1 reward leaves the
  // last 2 cells hidden.
  while (rewardItems.size() < count) {
    const Ref<SceneObject> cell = AssetSystem::Instance().Instantiate("reward_Item", rewards_content, Vec3(0),
                                                                      Vec3(0), {0.7f, 0.7f, 1});
    // The loop below runs over the existing cells, so it also works with fewer cells than rewards.
    if (!cell) break;
    rewardItems.push_back(cell->Get<RewardItem>());
  }
  for (size_t i = 0; i < rewardItems.size(); ++i) {
    rewardItems[i]->Object().SetActive(i < count);
    if (i < count) rewardItems[i]->Create((*rewards)[i], 220, 200);
  }
}

}  // namespace tansy
