#pragma once

#include <vector>

#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// The celebration of a new level, with the rewards for reaching it. The rewards are already granted; the
/// button only animates their icons to fly to the counters.
class UIPanel_LevelUp : public UIPanelBase {
 public:
  /// Has the animations "ani_01", the intro, and "ani_02", which loops after it.
  Ref<SkeletalGraphic> celebration;
  /// The rewards, shown after the intro.
  Ref<SceneObject> itemRoot;
  Ref<Text> t_CurLevel, t_LevelUp, t_Rewards, t_Claim;
  /// The cells of the rewards, one for each reward that a level can have.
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
