#pragma once

#include <vector>

#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// Celebrates a level, and shows what the one before brought. That is granted already: the
/// button only lets it fly to its counters.
class UIPanel_LevelUp : public UIPanelBase {
 public:
  /// Has the animations "ani_01", the intro, and "ani_02", which goes on after it.
  Ref<SkeletalGraphic> celebration;
  /// Comes after the intro.
  Ref<SceneObject> itemRoot;
  Ref<Text> t_CurLevel, t_LevelUp, t_Rewards, t_Claim;
  /// The cells, with their icons' places and counts. There are as many as there can be rewards.
  std::vector<Ref<SceneObject>> itemRoots;
  std::vector<Ref<Node>> itemParents;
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
