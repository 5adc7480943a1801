#include "engine/ui/Backdrop.h"

#include <cmath>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/graphics/Painter.h"

namespace tansy {

COMPONENT(Backdrop)
DERIVED_MEMBERS_OF(Backdrop, Graphic, blur_)

void Backdrop::OnActivate() {
  clearFrames_ = 0;
  wasSeen_ = false;
  // Discard the blurred copy from before the activation. Paint would still use it if the backdrop was
  // deactivated and activated again between two frames.
  below_.reset();
}

void Backdrop::ReusePictureOf(const Backdrop& leaving) {
  if (!leaving.wasSeen_ && leaving.lastFrame_ < Clock::Frame() - 1) return;
  below_ = leaving.below_;
  shape_ = leaving.shape_;
  lastFrame_ = Clock::Frame();
}

void Backdrop::Paint(Painter& painter) {
  const Vec2 size = painter.FrameSize();
  TintOwn(painter);
  // If the backdrop was not painted in the last frame, the things below it may have changed. So make a new
  // blurred copy. But once the player has seen the backdrop, keep the copy: a new one would slow down the
  // frame in which a panel on top of the backdrop closes. Always make a new copy if the aspect ratio of the
  // frame has changed, since everything then lies elsewhere.
  const bool isOld = std::exchange(lastFrame_, Clock::Frame()) < Clock::Frame() - 1 && !wasSeen_;
  const float before = std::exchange(shape_, size.x / size.y);
  if (isOld || std::abs(before - shape_) > 0.002f * shape_) below_.reset();
  wasSeen_ |= painter.CurrentTint().a > 0;
  ++clearFrames_;
  if (!below_) below_ = painter.Blurred(blur_ * glm::length(painter.Placement().up));
  if (!below_) return;
  painter.PushClip(GetRect()->LocalArea());
  painter.SetPlacement({});
  const Vec2 texels(below_->Width(), below_->Height());
  // Draw the copy with Painter::Shape. Painter::Picture would first enlarge it in high quality, which takes
  // time and makes no visible difference in a blurred picture.
  const Corner corners[] = {
      {{0, 0}, {0, 0}}, {{size.x, 0}, {texels.x, 0}}, {size, texels}, {{0, size.y}, {0, texels.y}}};
  painter.Shape(below_, corners);
  painter.PopClip();
}

}  // namespace tansy
