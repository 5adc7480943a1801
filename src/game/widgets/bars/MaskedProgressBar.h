#pragma once

#include "game/widgets/bars/ProgressBar.h"

namespace tansy {

/// A progress bar whose image slides in under a mask, so that the end of the image keeps its shape.
class MaskedProgressBar final : public ProgressBar {
 public:
  enum class Direction { Horizontal, Vertical };

  void OnCreate() override;
  void UpdateFillView() override;

  HAS_MEMBERS(MaskedProgressBar)

 private:
  Direction direction = Direction::Horizontal;
  /// Length of the image in the direction in which it slides, and its position across.
  float _size = 0;
  float _anchored = 0;
};
ENUM_NAMES(MaskedProgressBar::Direction, Horizontal, Vertical)

}  // namespace tansy
