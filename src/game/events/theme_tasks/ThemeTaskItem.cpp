/*
 * Parses the texts of a task into lists of needs and rewards, anew on each call.
 */
#include "game/events/theme_tasks/ThemeTaskItem.h"

namespace tansy {

std::vector<MergeRewardItem> ThemeTaskItem::needItemList() const {
  return MergeRewardItem::ParseList(needItems);
}

std::vector<MergeRewardItem> ThemeTaskItem::rewardItemList(ThemeTaskConfig::ActType variant) const {
  using ActType = ThemeTaskConfig::ActType;
  const std::string& own = variant == ActType::general      ? G_rewardItem
                           : variant == ActType::batterpass ? B_rewardItem
                                                            : E_rewardItem;
  // The fixed rewards come first: a fixed text A and an own text B are parsed as A;B.
  return own.empty() ? std::vector<MergeRewardItem>() : MergeRewardItem::ParseList(fixrewardItem + ";" + own);
}

}  // namespace tansy
