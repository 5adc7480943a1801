#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Destroys its object once all particles of its branch have come to an end. No template of this
/// game has one.
class ParticleDestroyer : public Component {
 public:
  /// Seconds of game time.
  float checkInterval = 1;

  void Check();
  void OnBegin() override;

  HAS_MEMBERS(ParticleDestroyer)
};

}  // namespace tansy
