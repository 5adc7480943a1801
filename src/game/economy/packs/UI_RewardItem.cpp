/*
 * Fills a reward cell, using the same prefab name for the icon and for the bag explanation, so
 * that both describe the same reward.
 */
#include "game/economy/packs/UI_RewardItem.h"

#include "game/board/tips/ShowItemInfo.h"

namespace tansy {

COMPONENT(UI_RewardItem)
MEMBERS_OF(UI_RewardItem, tranRoot, text_Count, showInfo)

void UI_RewardItem::SetReward(const MergeRewardItem& newReward) {
  reward = newReward;
  const std::string shown = reward.ShowRewardPrefabName();
  lastPrefab.Show(shown, tranRoot);
  text_Count->SetText(reward.ShowRewardCountTxt());
  showInfo->ExplainBag(shown);
}

}  // namespace tansy
