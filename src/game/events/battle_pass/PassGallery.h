#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// The buttons of a scene for trying out the battle pass. Each button changes the player's progress in the
/// pass, then opens the panel of the pass.
class PassGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
