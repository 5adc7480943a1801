#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/events/theme_tasks/ThemeTaskConfig.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// One task of a theme.
struct ThemeTaskItem {
  std::string id;
  std::string needItems;
  /// Paid in every variant, and then those of each.
  std::string fixrewardItem;
  int32_t getRate = 0;
  std::string G_rewardItem;
  std::string B_rewardItem;
  std::string E_rewardItem;
  std::string taskDescribe;
  std::vector<std::string> NextId;
  /// Only in the saved text, where it tells what `needItems` comes to.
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
