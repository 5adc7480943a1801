#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// The buttons of the scene for trying out the battle pass. Each changes the player's progress in the pass,
/// then opens its panel.
class PassGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
