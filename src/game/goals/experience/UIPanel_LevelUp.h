#pragma once

#include <vector>

#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A panel that celebrates a new player level and shows the rewards for it. The rewards are granted before
/// the panel opens; its button only makes their icons fly to the counters.
class UIPanel_LevelUp : public UIPanelBase {
 public:
  /// The animated figure of the celebration. Plays "ani_01" once as an intro, then "ani_02" in a loop.
  Ref<SkeletalGraphic> celebration;
  /// Parent of the reward cells, shown 0.8 seconds after the panel opens.
  Ref<SceneObject> itemRoot;
  Ref<Text> t_CurLevel, t_LevelUp, t_Rewards, t_Claim;
  /// One cell for each reward. The cells that a level doesn't need are hidden.
  std::vector<Ref<SceneObject>> itemRoots;
  /// The parents of the reward icons, in the same order as `itemRoots`.
  std::vector<Ref<Node>> itemParents;
  /// The counts of the rewards, in the same order as `itemRoots`.
  std::vector<Ref<Text>> t_ItemNums;
  Ref<Button> btn_Claim;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_LevelUp)

 private:
  Routine RefreshUI();
  void Claim();

  std::vector<MergeRewardItem> rewardList;
  std::vector<IconSlot> icons_;
};

}  // namespace tansy
