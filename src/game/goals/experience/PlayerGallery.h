#pragma once

#include <cstdint>

#include "engine/core/Component.h"

namespace tansy {

/// Stands in the scenes with which play scripts come to what only an hour of play would bring:
/// gives the player what that takes. The game knows it once it is opened again.
class PlayerGallery : public Component {
 public:
  /// The one that the experience is enough for.
  int32_t level = 1;
  int32_t coins = 0;

  void OnBegin() override;

  HAS_MEMBERS(PlayerGallery)
};

}  // namespace tansy
