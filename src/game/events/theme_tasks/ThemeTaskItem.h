#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/events/theme_tasks/ThemeTaskConfig.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// A task of a theme.
struct ThemeTaskItem {
  std::string id;
  std::string needItems;
  /// The rewards that are the same in all variants of the theme. If the task has no additional rewards for
  /// the current variant, the player gets no rewards at all.
  std::string fixrewardItem;
  int32_t getRate = 0;
  /// The additional rewards in the theme's variant `general`.
  std::string G_rewardItem;
  /// The additional rewards in the theme's variant `batterpass`.
  std::string B_rewardItem;
  /// The additional rewards in the theme's variant `exchange`.
  std::string E_rewardItem;
  std::string taskDescribe;
  std::vector<std::string> NextId;
  /// The parsed `needItems`. Saved, but never read again.
  std::optional<std::vector<MergeRewardItem>> savedNeeds;
  MEMBERS(ThemeTaskItem, id, needItems, fixrewardItem, getRate, G_rewardItem, B_rewardItem, E_rewardItem,
          taskDescribe, NextId, (savedNeeds, As("needItemList"), WriteOnly))
  void OnBeforeSave() {
    if (!needItems.empty()) savedNeeds = needItemList();
  }

  std::vector<MergeRewardItem> needItemList() const;
  std::vector<MergeRewardItem> rewardItemList(ThemeTaskConfig::ActType variant) const;
};

}  // namespace tansy
