#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

/// The player's level, and how far the next one is: a part of the top bar.
class UI_Main_Experience : public Component {
 public:
  Ref<Image> img_fill;
  Ref<Text> lbl_exp;
  /// Where the bar stands or is on its way to.
  float sValue = 0;

  void SetSlider(bool needAni);

  HAS_MEMBERS(UI_Main_Experience)
};

}  // namespace tansy
