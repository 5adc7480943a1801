#include "engine/ui/Backdrop.h"

#include "engine/core/Clock.h"
#include "engine/graphics/Painter.h"

namespace tansy {

COMPONENT(Backdrop)
DERIVED_MEMBERS_OF(Backdrop, Graphic, blur_)

void Backdrop::Paint(Painter& painter) {
  const Vec2 size = painter.FrameSize();
  // Frames that it was not seen in are over.
  if (std::exchange(lastFrame_, Clock::Frame()) < Clock::Frame() - 1) below_.reset();
  if (!below_) below_ = painter.Blurred(blur_ * glm::length(painter.Placement().up));
  if (!below_) return;
  TintOwn(painter);
  painter.PushClip(GetRect()->LocalArea());
  painter.Place({});
  const Vec2 texels(below_->Width(), below_->Height());
  painter.Picture(below_, {0, 0, texels.x, texels.y}, {0, 0, size.x, size.y});
  painter.PopClip();
}

}  // namespace tansy
