#pragma once

#include <cstdint>

#include "engine/core/Component.h"

namespace tansy {

/// Gives the player experience and coins when its scene opens. Play scripts open such a scene to skip the
/// first hour of play. The player's level rises when the game starts the next time.
class PlayerGallery : public Component {
 public:
  /// The level for which the granted experience is enough.
  int32_t level = 1;
  int32_t coins = 0;

  void OnBegin() override;

  HAS_MEMBERS(PlayerGallery)
};

}  // namespace tansy
