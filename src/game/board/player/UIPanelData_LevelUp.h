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

  /// The level that was reached. If several are reached at once, each has its own request.
  int32_t level;
  /// Already granted.
  std::vector<MergeRewardItem> rewardList;
};

}  // namespace tansy
