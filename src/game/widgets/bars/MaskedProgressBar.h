#pragma once

#include "game/widgets/bars/ProgressBar.h"

namespace tansy {

/// Slides its image in under a mask, where a filled one would be cut off straight.
class MaskedProgressBar final : public ProgressBar {
 public:
  enum class Direction { Horizontal, Vertical };

  void OnCreate() override;
  void UpdateFillView() override;

  HAS_MEMBERS(MaskedProgressBar)

 private:
  Direction direction = Direction::Horizontal;
  /// The image's length along the way, and its place across.
  float _size = 0;
  float _anchored = 0;
};
ENUM_NAMES(MaskedProgressBar::Direction, Horizontal, Vertical)

}  // namespace tansy
