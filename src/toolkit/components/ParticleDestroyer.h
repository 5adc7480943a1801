#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Destroys its object once all particles of the object and its descendants have stopped.
/// Unused by this game.
class ParticleDestroyer : public Component {
 public:
  /// Seconds of game time between two checks.
  float checkInterval = 1;

  void Check();
  void OnBegin() override;

  HAS_MEMBERS(ParticleDestroyer)
};

}  // namespace tansy
