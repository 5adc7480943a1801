#pragma once

#include <functional>

#include "engine/core/SceneObject.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

class Button;
class RewardItem;
class SkeletalGraphic;

/// A box that opens on a reward, or on nothing.
class ItemDraw : public Component {
 public:
  Ref<SceneObject> open_part;
  Ref<RewardItem> partentTF;
  Ref<SceneObject> empty_img;
  Ref<SceneObject> t_num;
  Ref<Button> btn_getReward;
  /// They turn slowly behind the reward: the first when the player chose this box.
  Ref<Node> img_Light, img_Light1;
  Ref<SkeletalGraphic> box_skeletal;
  /// Called with the box's place when the player takes what is in it.
  std::function<void(int)> RewardCB;
  int index = 0;

  /// Closed, and ready to be tapped.
  void RefreshLockUI(int newIndex);
  void SetPartentTFState();
  /// The reward "GameOver" is an empty box.
  Routine RefreshOpenUI(MergeRewardItem rewardItem, bool is_select);
  void GetReward();

  void OnCreate() override;
  void OnFrame() override;

  HAS_MEMBERS(ItemDraw)
};

}  // namespace tansy
