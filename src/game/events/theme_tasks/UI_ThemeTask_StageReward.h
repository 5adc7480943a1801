#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ShowItemInfo;

/// A mark on the bar of an event: the points at which a stage is reached, and what it pays. The panels
/// of theme tasks and of the dress-up event have it.
class UI_ThemeTask_StageReward : public Component {
 public:
  /// Before the stage is reached, and afterwards.
  Ref<SceneObject> rewardGo, compeleteGo;
  Ref<Text> text_rate;
  Ref<ShowItemInfo> tips;
  /// A decoration can be seen in town.
  Ref<SceneObject> img_preview, tip;
  Ref<Button> btn_info;
  IconSlot item;

  void SetRewards(const std::string& reward, int32_t threshold);
  void ShowReward();
  void Compelete();
  /// Leads to the town, to the place of the decoration.
  void SetPreviewDressUp(const std::string& itemName) const;

  HAS_MEMBERS(UI_ThemeTask_StageReward)

  using Marks = std::vector<Ref<UI_ThemeTask_StageReward>>;
  /// A mark for each stage, as far along the bar as it lies on the way to `whole`. They are made once.
  static void ShowAll(Marks& marks, const Ref<Rect>& bar, const OrderedMap<int32_t, std::string>& stages,
                      int32_t reached, int32_t whole);
  /// Where the reward of a stage flies from: its mark, or the middle of the screen while no panel has it.
  static Vec3 PlaceOf(const Marks& marks, size_t stage);
};

}  // namespace tansy
