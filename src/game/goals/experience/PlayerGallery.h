#pragma once

#include <cstdint>

#include "engine/core/Component.h"

namespace tansy {

/// A component of scenes with which play scripts skip the first hour of play. Gives the player experience and
/// coins. The player's level rises when the game starts the next time.
class PlayerGallery : public Component {
 public:
  /// The level that the granted experience is enough for.
  int32_t level = 1;
  int32_t coins = 0;

  void OnBegin() override;

  HAS_MEMBERS(PlayerGallery)
};

}  // namespace tansy
