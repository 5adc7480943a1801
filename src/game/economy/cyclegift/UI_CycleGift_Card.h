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

/// A card of `UIPanel_CycleGift` with one pack and its price. Only the current pack can be taken. The buttons
/// of the other cards are locked.
class UI_CycleGift_Card : public Component {
 public:
  // The cells of the first two rewards.
  Ref<SceneObject> item1GO, item2GO;
  Ref<Node> itemRoot1, itemRoot2;
  Ref<Text> tmp_count1, tmp_count2;
  Ref<ShowItemInfo> tip1, tip2;
  /// Shows how many rewards the pack has beyond the two on the card, such as "+1".
  Ref<Text> t_More;

  Ref<Button> btn_buy;
  /// Background of the button: green for packs that are granted immediately, purple for packs that cost a
  /// video.
  Ref<SceneObject> bgGreen, bgPurple;
  Ref<Text> tmp_buy, tmp_ad;
  /// `icon_Lock` lies over the button of a pack that can't be taken yet. `frame` marks the pack that the
  /// player can take now.
  Ref<SceneObject> icon_Lock, frame;
  Ref<Image> bg1, bg2;
  /// Sprites for `bg1` and `bg2`: `floor2` for packs of the type "pay", `floor1` for all others.
  std::shared_ptr<const Sprite> floor1, floor2;

  /// Index of the shown pack in the series, from 0.
  int32_t cardIndex = 0;
  /// Index of the pack that the player can take now, from 0.
  int32_t currentIndex = 0;

  /// Shows `pack`. `index` is its index in the series, `last` is the index of the last pack, and `current` is
  /// the index of the pack that the player can take now. `claimed` is called after the player has taken
  /// `pack`.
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
  std::function<void()> onClaimed_;
  std::array<IconSlot, 2> icons_;
  TapRest rest_;
};

}  // namespace tansy
