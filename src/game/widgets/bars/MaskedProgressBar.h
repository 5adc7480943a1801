#pragma once

#include "game/widgets/bars/ProgressBar.h"

namespace tansy {

/// A progress bar whose image is moved under a mask instead of being cut off, so that the end of the image
/// keeps its shape.
class MaskedProgressBar final : public ProgressBar {
 public:
  enum class Direction { Horizontal, Vertical };

  void OnCreate() override;
  void UpdateFillView() override;

  HAS_MEMBERS(MaskedProgressBar)

 private:
  Direction direction = Direction::Horizontal;
  /// Length of the image in `direction`.
  float _size = 0;
  /// Position of the image across `direction`. It never changes.
  float _anchored = 0;
};
ENUM_NAMES(MaskedProgressBar::Direction, Horizontal, Vertical)

}  // namespace tansy
