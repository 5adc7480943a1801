#include "game/economy/packs/UI_RewardItem.h"

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/ShowItemInfo.h"

namespace tansy {

COMPONENT(UI_RewardItem)
MEMBERS_OF(UI_RewardItem, tranRoot, text_Count, showInfo)

void UI_RewardItem::SetReward(const MergeRewardItem& newReward) {
  reward = newReward;
  const std::string shown = reward.ShowRewardPrefabName();
  lastPrefab.Show(shown, tranRoot);
  text_Count->SetText(reward.ShowRewardCountTxt());
  const auto definition = MergeItemDefinition::Find(shown);
  const bool isBag = definition && definition->CategoryType == MergeItemCategoryType::bag;
  showInfo->Object().SetActive(isBag);
  if (isBag) showInfo->RefreshPrefabName(shown, nullptr);
}

}  // namespace tansy
