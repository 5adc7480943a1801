#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/shell/panels/UIPanelDataBase.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// A request for the popup that shows what the player has just received. The rewards are already granted.
/// When the popup closes, each icon flies to its place on the screen: a coin to the top bar, an item to the
/// reward box.
class ShowRewardsData : public UIPanelDataBase {
 public:
  ShowRewardsData(std::vector<MergeRewardItem> rewards, std::string season, std::string levelName,
                  bool isDouble, std::function<void()> cb, bool is_noOpenUI)
      : UIPanelDataBase("UIPanel_ShowRewards", UIShowLayer::TopPopup),
        rewardList(std::move(rewards)),
        season(std::move(season)),
        levelName(std::move(levelName)),
        isDouble(isDouble),
        is_noOpenUI(is_noOpenUI),
        cb(std::move(cb)) {}
  explicit ShowRewardsData(MergeRewardItem reward)
      : UIPanelDataBase("UIPanel_ShowRewards", UIShowLayer::TopPopup), reward(std::move(reward)) {}

  std::vector<MergeRewardItem> rewardList;
  /// Not shown by the popup, which only shows `rewardList`. Unused by this game.
  MergeRewardItem reward;
  /// Reason of the grant, for analytics.
  std::string season;
  /// Id of the board whose reward box has received the items.
  std::string levelName;
  /// Whether each cell shows that its reward was doubled.
  bool isDouble = false;
  // The popup ignores these fields, and never calls `cb`. Unused by this game.
  bool is_noOpenUI = false;
  std::function<void()> cb;
};

}  // namespace tansy
