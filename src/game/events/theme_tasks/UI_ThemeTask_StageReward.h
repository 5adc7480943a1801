#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ShowItemInfo;

/// A mark on the progress bar of an event: the points of a stage, and its reward. Used for theme tasks and
/// the dress-up event.
class UI_ThemeTask_StageReward : public Component {
 public:
  /// Shown before the stage is reached, and afterwards.
  Ref<SceneObject> rewardGo, compeleteGo;
  Ref<Text> text_rate;
  Ref<ShowItemInfo> tips;
  /// The mark of decorations, which a tap previews in the town.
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
  /// Shows a mark for each stage, placed along the bar by its share of `whole`. Existing marks are reused.
  static void ShowAll(Marks& marks, const Ref<Rect>& bar, const OrderedMap<int32_t, std::string>& stages,
                      int32_t reached, int32_t whole);
  /// Returns the position from which a stage's reward flies: its mark, or the middle of the screen if no
  /// panel shows it.
  static Vec3 PlaceOf(const Marks& marks, size_t stage);
};

}  // namespace tansy
