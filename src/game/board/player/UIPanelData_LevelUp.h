#pragma once

#include <vector>

#include "game/shell/panels/UIPanelDataBase.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// Asks for the panel that celebrates a level.
class UIPanelData_LevelUp : public UIPanelDataBase {
 public:
  UIPanelData_LevelUp(int32_t reached, std::vector<MergeRewardItem> rewards)
      : UIPanelDataBase("UIPanel_LevelUp", tansy::UIShowLayer::TopPopup),
        level(reached),
        rewardList(std::move(rewards)) {}

  /// Several may come at once; each is celebrated with what it brings.
  int32_t level;
  /// Already granted.
  std::vector<MergeRewardItem> rewardList;
};

}  // namespace tansy
