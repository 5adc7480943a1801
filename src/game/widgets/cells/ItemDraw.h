#pragma once

#include <functional>

#include "engine/core/SceneObject.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

class Button;
class RewardItem;
class SkeletalGraphic;

/// One of several boxes from which the player chooses. It opens and shows its reward, or that it is empty.
class ItemDraw : public Component {
 public:
  Ref<SceneObject> open_part;
  Ref<RewardItem> partentTF;
  Ref<SceneObject> empty_img;
  Ref<SceneObject> t_num;
  Ref<Button> btn_getReward;
  /// The lights that turn slowly behind the reward of an open box: `img_Light` if the player chose this box,
  /// `img_Light1` if they chose another.
  Ref<Node> img_Light, img_Light1;
  Ref<SkeletalGraphic> box_skeletal;
  /// Called with `index` when the player taps the box.
  std::function<void(int)> RewardCB;
  int index = 0;

  /// Closes the box and lets the player tap it.
  void RefreshLockUI(int newIndex);
  /// Unused by this game.
  void SetPartentTFState();
  /// Opens the box and shows the reward. The reward "GameOver" stands for an empty box. `is_select` tells
  /// whether the player chose this box.
  Routine RefreshOpenUI(MergeRewardItem rewardItem, bool is_select);
  void GetReward();

  void OnCreate() override;
  void OnFrame() override;

  HAS_MEMBERS(ItemDraw)
};

}  // namespace tansy
