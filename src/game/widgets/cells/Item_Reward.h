#pragma once

#include <memory>

#include "engine/ui/Material.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Text;

/// A cell of the reward popup: an icon that moves gently up and down, the count of the reward, and the name
/// of its merge chain. If the reward is doubled, an "x2" mark grows on the icon.
class Item_Reward : public Component {
 public:
  Ref<Text> lbl_Count;
  /// The material that the icon's image gets. If it is null, the image keeps its own.
  std::shared_ptr<Material> spriteLight;
  Ref<Node> img_Tranx2;
  Ref<Text> text_x2;
  Ref<Text> text_des;
  /// Speed at which the icon moves up and down: radians per frame at 60 frames per second. A full movement up
  /// and down takes 2 pi radians.
  float perRadian = 0.03f;
  /// How far the icon moves up and down from its resting position, in local units of its parent.
  float radius = 2;

  Ref<Node> ItemRoot() const { return itemRoot; }
  /// Shows a reward. `index` is the position of the cell in the popup, starting at 0.
  void SetData(const MergeRewardItem& reward, bool isDouble, int index);
  /// Shows the "x2" mark of a doubled reward with an animation. The higher the `index` of the cell, the later
  /// the animation starts.
  Routine PlayTweenAni(int index);

  void OnFrame() override;

  HAS_MEMBERS(Item_Reward)

 private:
  void HangLabelsOn(Node& parent) const;

  Ref<Node> itemRoot;
  IconSlot _itemObj;
  /// Position of the icon at rest.
  Vec3 startPos{0, 10, 0};
  /// Phase of the icon's movement up and down, in radians.
  float radian = 0;
  /// Whether there is an icon to move.
  bool is_init = false;
  bool is_sinAni = false;
  RoutineHandle doubleRoutine_;
};

}  // namespace tansy
