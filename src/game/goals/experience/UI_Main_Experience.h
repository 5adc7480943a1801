#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

/// The player's level in the top bar, with the progress to the next level.
class UI_Main_Experience : public Component {
 public:
  Ref<Image> img_fill;
  Ref<Text> lbl_exp;
  /// The progress to the next level that the bar shows or is moving to, from 0 to 1.
  float sValue = 0;

  void SetSlider(bool needAni);

  HAS_MEMBERS(UI_Main_Experience)
};

}  // namespace tansy
