#pragma once

#include <vector>

#include "game/shell/panels/UIPanelDataBase.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// A request to open `UIPanel_LevelUp`, the panel that celebrates a new player level.
class UIPanelData_LevelUp : public UIPanelDataBase {
 public:
  UIPanelData_LevelUp(int32_t reached, std::vector<MergeRewardItem> rewards)
      : UIPanelDataBase("UIPanel_LevelUp", tansy::UIShowLayer::TopPopup),
        level(reached),
        rewardList(std::move(rewards)) {}

  /// The level that the player has reached. If they reach several levels at the same time, there is a request
  /// for each.
  int32_t level;
  /// The rewards for reaching the level. The player already has them when the panel opens.
  std::vector<MergeRewardItem> rewardList;
};

}  // namespace tansy
