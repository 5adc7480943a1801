#pragma once

#include <cstdint>

#include "engine/core/Component.h"

namespace tansy {

/// A scene component that gives the player experience and coins when its scene opens. Test scripts that play
/// the game open such a scene to skip the first hour of play. The player's level rises the next time the game
/// starts.
class PlayerGallery : public Component {
 public:
  /// The player gets just enough experience to reach this level.
  int32_t level = 1;
  int32_t coins = 0;

  void OnBegin() override;

  HAS_MEMBERS(PlayerGallery)
};

}  // namespace tansy
