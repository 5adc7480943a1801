#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"

namespace tansy {

struct AchievementEntry;

/// A row of `UIPanel_Achievements`. It shows the condition of an achievement, the player's progress, and a
/// mark if the achievement is earned.
class UI_AchievementItem : public Component {
 public:
  Ref<Image> Slot, Icon;
  Ref<Text> t_Text, t_Progress;
  Ref<Slider> slider_Progress;
  Ref<Node> Done;

  void Show(const AchievementEntry& entry);

  HAS_MEMBERS(UI_AchievementItem)
};

}  // namespace tansy
