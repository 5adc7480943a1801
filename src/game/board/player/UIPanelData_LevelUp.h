#pragma once

#include <vector>

#include "game/shell/panels/UIPanelDataBase.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// The request for the panel that celebrates a new level.
class UIPanelData_LevelUp : public UIPanelDataBase {
 public:
  UIPanelData_LevelUp(int32_t reached, std::vector<MergeRewardItem> rewards)
      : UIPanelDataBase("UIPanel_LevelUp", tansy::UIShowLayer::TopPopup),
        level(reached),
        rewardList(std::move(rewards)) {}

  /// The level that was reached. If the player reaches several at the same time, each has its own request.
  int32_t level;
  /// The rewards for the level. They have already been granted.
  std::vector<MergeRewardItem> rewardList;
};

}  // namespace tansy
