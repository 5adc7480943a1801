#pragma once

#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// A task of the dress-up event.
struct DressUpActiveTaskItem {
  std::string id;
  std::string needItems;
  std::string RewardItems;
  std::string taskDescribe;
  std::string nextId;
  std::string remark;

  std::vector<MergeRewardItem> needItemList() const;
  std::vector<MergeRewardItem> rewardItemList() const;
  /// Returns the ids of the tasks that open after this one.
  std::vector<std::string> NextID() const;
};

}  // namespace tansy
