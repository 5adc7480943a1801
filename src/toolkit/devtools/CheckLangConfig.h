#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Looks once a second for texts that are too long for their boxes, as translations
/// can be, and makes them invisible, so that they are noticed. Unused by this game.
class CheckLangConfig : public Component {
 public:
  float checkMultiLangAutoGapTime = 1;

  void OnFrame() override;
};

}  // namespace tansy
