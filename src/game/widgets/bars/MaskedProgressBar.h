#pragma once

#include "game/widgets/bars/ProgressBar.h"

namespace tansy {

/// A progress bar that moves its whole image under a mask instead of drawing only a part of it. The end of
/// the image, which may be round, therefore always keeps its shape.
class MaskedProgressBar final : public ProgressBar {
 public:
  enum class Direction { Horizontal, Vertical };

  void OnCreate() override;
  void UpdateFillView() override;

  HAS_MEMBERS(MaskedProgressBar)

 private:
  Direction direction = Direction::Horizontal;
  /// Length of the bar's image in `direction`.
  float _size = 0;
  /// Position of the bar's image at a right angle to `direction`. It never changes, since the image only
  /// moves along `direction`.
  float _anchored = 0;
};
ENUM_NAMES(MaskedProgressBar::Direction, Horizontal, Vertical)

}  // namespace tansy
