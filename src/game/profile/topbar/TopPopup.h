#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// The player's level: how far the next one is, and what it brings.
class TopPopup : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_Okey;
  Ref<Text> text_Title, expItemDesText, levelText, t_Exp, t_Okey;
  /// Where the rewards come.
  Ref<Node> itemTF;
  /// From 0 to 1.
  Ref<Slider> scrollBar;
  /// Shines while the level is full.
  Ref<SceneObject> particle;
  /// What the panel is about. It is only ever asked for the level.
  TopResourceType openType = TopResourceType::NONE;

  void OnCreate() override;
  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  /// Takes one level. The panel stays for the next one when that is full, too.
  void GetLevelReward();

  HAS_MEMBERS(TopPopup)

 private:
  struct Cell {
    Ref<SceneObject> ground;
    IconSlot icon;
  };

  using Rewards = std::vector<MergeRewardItem>;

  void RefreshExp();
  /// Nobody leaves the last level, which has no rewards.
  void RefreshBar(bool isLastLevel);
  void ShowRewards(const Rewards& rewards);

  std::vector<Cell> cells_;
};

}  // namespace tansy
