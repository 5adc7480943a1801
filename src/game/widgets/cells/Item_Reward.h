#pragma once

#include <memory>

#include "engine/ui/Material.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Text;

/// One reward of the reward popup: its icon sways gently, with its count, the name of its
/// family and, for doubled rewards, a mark that grows on it.
class Item_Reward : public Component {
 public:
  Ref<Text> lbl_Count;
  /// Given to the icon's picture.
  std::shared_ptr<Material> spriteLight;
  Ref<Node> img_Tranx2;
  Ref<Text> text_x2;
  Ref<Text> text_des;
  /// How the icon sways: the angle of one frame at 60 a second, and how far.
  float perRadian = 0.03f;
  float radius = 2;

  Ref<Node> ItemRoot() const { return itemRoot; }
  /// `index` is the cell's place in the popup, from 0.
  void SetData(const MergeRewardItem& reward, bool isDouble, int index);
  /// The marks of the cells grow one after another.
  Routine PlayTweenAni(int index);

  void OnFrame() override;

  HAS_MEMBERS(Item_Reward)

 private:
  void HangLabelsOn(Node& parent) const;

  Ref<Node> itemRoot;
  IconSlot _itemObj;
  /// Where the icon rests, and how far it has swung.
  Vec3 startPos{0, 10, 0};
  float radian = 0;
  /// Whether there is an icon that sways.
  bool is_init = false;
  bool is_sinAni = false;
  RoutineHandle doubling_;
};

}  // namespace tansy
