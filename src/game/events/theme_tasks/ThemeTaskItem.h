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
  /// The rewards in all variants. They are granted only if the variant has rewards of its own, too.
  std::string fixrewardItem;
  int32_t getRate = 0;
  /// The additional rewards of the variants `general`, `batterpass` and `exchange`.
  std::string G_rewardItem;
  std::string B_rewardItem;
  std::string E_rewardItem;
  std::string taskDescribe;
  std::vector<std::string> NextId;
  /// The parsed `needItems`. Only written to the saved text, never read.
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
