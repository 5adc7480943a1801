#pragma once

#include <memory>

#include "engine/ui/Material.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Text;

/// A reward in the reward popup: an icon that moves gently up and down, its count, and the name of its
/// family. If the reward is doubled, a mark grows on the icon.
class Item_Reward : public Component {
 public:
  Ref<Text> lbl_Count;
  /// Material of the icon's image.
  std::shared_ptr<Material> spriteLight;
  Ref<Node> img_Tranx2;
  Ref<Text> text_x2;
  Ref<Text> text_des;
  /// Change of `radian` per frame, at 60 frames per second.
  float perRadian = 0.03f;
  /// Distance of the icon's highest and lowest position from the middle, in units of the interface.
  float radius = 2;

  Ref<Node> ItemRoot() const { return itemRoot; }
  /// Shows a reward. `index` is the position of the cell in the popup, starting at 0.
  void SetData(const MergeRewardItem& reward, bool isDouble, int index);
  /// Animates the mark of a doubled reward. Cells with a higher index start later.
  Routine PlayTweenAni(int index);

  void OnFrame() override;

  HAS_MEMBERS(Item_Reward)

 private:
  void HangLabelsOn(Node& parent) const;

  Ref<Node> itemRoot;
  IconSlot _itemObj;
  /// Position of the icon at rest.
  Vec3 startPos{0, 10, 0};
  /// Phase of the icon's movement, in radians.
  float radian = 0;
  /// Whether there is an icon to move.
  bool is_init = false;
  bool is_sinAni = false;
  RoutineHandle doubling_;
};

}  // namespace tansy
