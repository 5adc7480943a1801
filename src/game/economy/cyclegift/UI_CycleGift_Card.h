#pragma once

#include <array>
#include <functional>
#include <memory>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tools/TapRest.h"
#include "game/widgets/cells/IconSlot.h"
#include "sdk/online/activities/cyclegift2/ActivityConfig_CycleGift2.h"

namespace tansy {

class ShowItemInfo;

/// One pack of the ring of gifts: what is in it, and what it costs. Only the pack whose turn it is
/// can be taken; the others show a lock.
class UI_CycleGift_Card : public Component {
 public:
  /// The places of two rewards. Of further ones only their number shows: "+1".
  Ref<SceneObject> item1GO, item2GO;
  Ref<Node> itemRoot1, itemRoot2;
  Ref<Text> tmp_count1, tmp_count2;
  Ref<ShowItemInfo> tip1, tip2;
  Ref<Text> t_More;

  Ref<Button> btn_buy;
  /// The button's faces: for what is taken at once, and for a video.
  Ref<SceneObject> bgGreen, bgPurple;
  Ref<Text> tmp_buy, tmp_ad;
  Ref<SceneObject> icon_Lock;
  Ref<Image> bg1, bg2;
  /// What those show: the second one is for packs that are sold.
  std::shared_ptr<const Sprite> floor1, floor2;

  /// The pack that the card shows, and the one whose turn it is.
  int32_t cardIndex = 0;
  int32_t currentIndex = 0;

  /// `claimed` runs after the pack was taken.
  void Refresh(int32_t current, int32_t index, int32_t last, const Cycle2Pack& pack,
               std::function<void()> claimed);

  void OnBegin() override;

  HAS_MEMBERS(UI_CycleGift_Card)

 private:
  struct Place;
  void ShowRewards();
  void Show(const Place& place, IconSlot& icon, const MergeRewardItem* reward, float x);
  void Buy();

  int32_t lastIndex_ = 0;
  Cycle2Pack cyclePackInfo;
  std::function<void()> claimed_;
  std::array<IconSlot, 2> icons_;
  TapRest rest_;
};

}  // namespace tansy
