#pragma once

#include <vector>

#include "game/board/player/PlayerData.h"
#include "game/shell/panels/UIPanelDataBase.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// A request to open `UIPanel_LevelUp`, the panel that celebrates a new player level.
class UIPanelData_LevelUp : public UIPanelDataBase {
 public:
  explicit UIPanelData_LevelUp(std::vector<MergeRewardItem> rewards)
      : UIPanelDataBase("UIPanel_LevelUp", tansy::UIShowLayer::TopPopup), rewardList(std::move(rewards)) {}

  /// The new level. If the player reaches several levels at the same time, there is a request for each.
  int32_t level = PlayerData::Level();
  /// The rewards for reaching the level. The player already has them when the panel opens.
  std::vector<MergeRewardItem> rewardList;
};

}  // namespace tansy
