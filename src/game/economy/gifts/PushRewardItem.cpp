/*
 * Fills a reward cell with its icon and count, and sets up the info button from the reward's name.
 */
#include "game/economy/gifts/PushRewardItem.h"

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/ShowItemInfo.h"

namespace tansy {

COMPONENT(PushRewardItem)
MEMBERS_OF(PushRewardItem, ItemContainer, text_count, btn_InfoTips)

void PushRewardItem::SetData(const MergeRewardItem& reward) {
  // If no definition is found for the name, `SetTextKind` is skipped and the button stays as
  // visible as it was.
  if (const auto thing = MergeItemDefinition::Find(reward.name)) SetTextKind(*thing);
  icon_.Show(reward, ItemContainer, text_count, "X");
  if (const Ref<ShowItemInfo> info = btn_InfoTips->Get<ShowItemInfo>()) info->RefreshPrefabName(reward.name);
}

void PushRewardItem::SetTextKind(const MergeItemDefinition& thing) {
  btn_InfoTips->Object().SetActive(thing.CategoryType != MergeItemCategoryType::used &&
                                   thing.CategoryType != MergeItemCategoryType::consumable);
}

}  // namespace tansy
