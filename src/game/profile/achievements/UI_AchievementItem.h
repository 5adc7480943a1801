#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"

namespace tansy {

struct AchievementEntry;

/// An achievement in the list: what it asks for and how far the player has come, or that it is done.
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
