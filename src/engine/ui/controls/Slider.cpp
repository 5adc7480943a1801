/*
 * Shows a share as the fill amount of a filled image, or else as the right anchor of the fill
 * rectangle, where 0.25 means a quarter.
 */
#include "engine/ui/controls/Slider.h"

#include "engine/ui/Image.h"

namespace tansy {

COMPONENT(Slider)
MEMBERS_OF(Slider, value_, fill_)

void Slider::SetValue(float value) {
  value_ = ToShare(value);
  Show();
}

void Slider::SetFill(Ref<Rect> fill) {
  fill_ = fill;
  Show();
}

void Slider::Show() {
  if (!fill_) return;
  if (const Ref<Image> image = fill_->Get<Image>(); image && image->GetType() == ImageType::Filled) {
    image->SetFillAmount(value_);
    return;
  }
  fill_->SetAnchorMax({value_, fill_->AnchorMax().y});
}

}  // namespace tansy
