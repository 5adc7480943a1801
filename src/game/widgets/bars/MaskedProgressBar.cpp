/*
 * Shows progress by shifting the whole image along the bar, using the size and cross position read
 * once at creation.
 */
#include "game/widgets/bars/MaskedProgressBar.h"

#include "engine/ui/Image.h"

namespace tansy {

COMPONENT(MaskedProgressBar)
DERIVED_MEMBERS_OF(MaskedProgressBar, ProgressBar, direction)

void MaskedProgressBar::OnCreate() {
  if (fillImage) {
    const Ref<Rect> fill = fillImage->GetRect();
    const bool lies = direction == Direction::Horizontal;
    _size = lies ? fill->SizeDelta().x : fill->SizeDelta().y;
    _anchored = lies ? fill->AnchoredPos().y : fill->AnchoredPos().x;
  }
  // Must come last, since the base sets the value here and so calls `UpdateFillView`, which needs
  // `_size` and `_anchored`.
  ProgressBar::OnCreate();
}

void MaskedProgressBar::UpdateFillView() {
  if (!fillImage) return;
  // With a size of 200, a progress of 0.25 gives -150, and a full bar gives 0.
  const float along = _size * (progress() - 1);
  fillImage->GetRect()->SetAnchoredPos(direction == Direction::Horizontal ? Vec2(along, _anchored)
                                                                          : Vec2(_anchored, along));
}

}  // namespace tansy
