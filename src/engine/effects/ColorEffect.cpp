/*
 * Tints the object's drawable through its own material; the factor is stored at once but shown
 * only while the component is active.
 */
#include "engine/effects/ColorEffect.h"

#include <cmath>

#include "engine/core/SceneObject.h"
#include "engine/ui/Drawable.h"

namespace tansy {

COMPONENT(ColorEffect)
MEMBERS_OF(ColorEffect, color_, factor_)

void ColorEffect::SetFactor(float factor) {
  factor_ = ToShare(factor);
  if (IsActive()) Show(factor_);
}

void ColorEffect::Show(float factor) const {
  // Each channel runs from a neutral 1 to its full value: 0.3 at factor 0.5 gives 0.65.
  const auto part = [factor](float full) { return std::lerp(1.0f, full, factor); };
  if (const Ref<Drawable> drawable = Get<Drawable>())
    drawable->OwnMaterial().SetColor({part(color_.r), part(color_.g), part(color_.b), part(color_.a)});
}

}  // namespace tansy
