#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ShowItemInfo;

/// A stage of an event, shown as a mark on the event's progress bar. When the player's progress reaches the
/// number on the mark, they get the reward on it. Theme tasks count the player's points as progress, the
/// dress-up event counts their finished tasks or their decorations.
class UI_ThemeTask_StageReward : public Component {
 public:
  /// `rewardGo` is shown before the stage is reached, `compeleteGo` afterwards.
  Ref<SceneObject> rewardGo, compeleteGo;
  Ref<Text> text_rate;
  Ref<ShowItemInfo> tips;
  /// `img_preview` is shown if the reward is a decoration, which a tap previews in the town. `tip` isn't
  /// used.
  Ref<SceneObject> img_preview, tip;
  Ref<Button> btn_info;
  IconSlot item;

  void SetRewards(const std::string& reward, int32_t threshold);
  void ShowReward();
  void Compelete();
  /// Previews the decoration in the town.
  void SetPreviewDressUp(const std::string& itemName) const;

  HAS_MEMBERS(UI_ThemeTask_StageReward)

  using Marks = std::vector<Ref<UI_ThemeTask_StageReward>>;
  /// Shows a mark for each stage, at its position on the bar. Reuses existing marks. `stages` contains the
  /// reward of each stage, by the progress that the stage needs. `reached` is the player's progress, `whole`
  /// the progress at the end of the bar.
  static void ShowAll(Marks& marks, const Ref<Rect>& bar, const OrderedMap<int32_t, std::string>& stages,
                      int32_t reached, int32_t whole);
  /// Returns the position from which a stage's reward flies: the stage's mark, or the middle of the screen if
  /// no panel shows the mark.
  static Vec3 PlaceOf(const Marks& marks, size_t stage);
};

}  // namespace tansy
