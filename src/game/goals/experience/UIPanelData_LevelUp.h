#pragma once

#include <vector>

#include "game/board/rewards/MergeRewardItem.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// Asks for the panel that celebrates a level.
class UIPanelData_LevelUp : public UIPanelDataBase {
 public:
  explicit UIPanelData_LevelUp(std::vector<MergeRewardItem> rewards)
      : UIPanelDataBase("UIPanel_LevelUp", tansy::UIShowLayer::TopPopup), rewardList(std::move(rewards)) {}

  /// Already granted.
  std::vector<MergeRewardItem> rewardList;
};

}  // namespace tansy
