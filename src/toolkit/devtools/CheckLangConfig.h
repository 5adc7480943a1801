#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Looks once a second for texts that are too long for their box, as they get in
/// another language, and makes them vanish, so that they are noticed. No scene of this game has one.
class CheckLangConfig : public Component {
 public:
  float checkMultiLangAutoGapTime = 1;

  void OnFrame() override;
};

}  // namespace tansy
