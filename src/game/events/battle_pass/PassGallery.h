#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// The buttons of a scene for trying out the battle pass. Each button opens the panel of the pass. Most
/// buttons change the player's progress in the pass first.
class PassGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
