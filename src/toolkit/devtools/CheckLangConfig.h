#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A tool for testing translations. Checks once a second which texts are too long for their boxes, and hides
/// them to make the problem visible. Unused by this game.
class CheckLangConfig : public Component {
 public:
  float checkMultiLangAutoGapTime = 1;

  void OnFrame() override;
};

}  // namespace tansy
