/*
 * Pulses the brightness of an object's pictures. `Begin` saves their colours, `OnFrame` multiplies
 * these by a sine-driven factor, and `End` writes the saved colours back.
 */
#include "game/map/skins/MapObjectSeletedEffect.h"

#include <cmath>

#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"

namespace tansy {

COMPONENT(MapObjectSeletedEffect)

void MapObjectSeletedEffect::Selected(Ref<SceneObject> object) {
  if (object) object->GetOrAdd<MapObjectSeletedEffect>()->Begin();
}

void MapObjectSeletedEffect::Cancel(Ref<SceneObject> object) {
  if (!object) return;
  if (const Ref<MapObjectSeletedEffect> effect = object->Get<MapObjectSeletedEffect>()) effect->End();
}

void MapObjectSeletedEffect::Begin() {
  // Restores a running pulse first; otherwise selecting twice would save darkened colours as the
  // originals.
  End();
  for (const Ref<Drawable>& part : Object().AllInChildren<Drawable>(Search::All))
    colors_.emplace_back(part, part->GetColor());
  time_ = 0;
  beSelected_ = true;
  SetEnabled(true);
}

void MapObjectSeletedEffect::End() {
  for (const auto& [part, color] : colors_)
    if (part) part->SetColor(color);
  colors_.clear();
  beSelected_ = false;
  SetEnabled(false);
}

void MapObjectSeletedEffect::OnFrame() {
  if (!beSelected_) return;
  // With `Range` 0.1 the factor swings between 0.9 and 1, starting at 0.95.
  const float share = 1 - Range * (std::sin(time_) + 1) / 2;
  for (const auto& [part, color] : colors_)
    if (part) part->SetColor(Color(share, share, share, 1) * color);
  time_ += Clock::Dt() * Speed;
}

}  // namespace tansy
