#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// The panel that shows the player's level, the progress to the next level, and the rewards for it.
class TopPopup : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_Okey;
  Ref<Text> text_Title, expItemDesText, levelText, t_Exp, t_Okey;
  /// Parent of the reward cells.
  Ref<Node> itemTF;
  /// The progress bar for the next level. Its value is from 0 to 1.
  Ref<Slider> scrollBar;
  /// An effect that is active while the progress bar is full.
  Ref<SceneObject> particle;
  /// The resource that the panel describes. Only `TopResourceType::Exp` is supported.
  TopResourceType openType = TopResourceType::NONE;

  void OnCreate() override;
  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  /// Grants the rewards for completing one level. Then closes the panel, unless the player has enough
  /// experience for the next level as well. Unused by this game.
  void GetLevelReward();

  HAS_MEMBERS(TopPopup)

 private:
  struct Cell {
    Ref<SceneObject> ground;
    IconSlot icon;
  };

  using Rewards = std::vector<MergeRewardItem>;

  void RefreshExp();
  /// Shows the player's progress to the next level. At the last level, the bar is full and shows "0/0".
  void RefreshBar();
  void ShowRewards(const Rewards& rewards);

  std::vector<Cell> cells_;
};

}  // namespace tansy
