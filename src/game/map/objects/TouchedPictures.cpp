#include "game/map/objects/TouchedPictures.h"

#include "engine/core/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "game/map/objects/MapObject.h"
#include "game/map/scene/MapManager.h"

namespace tansy {

namespace {

bool IsUnder(Vec2 pixel, const Graphic& graphic, const Camera& camera) {
  if (!graphic.CatchesTaps() || graphic.Alpha() <= 0) return false;
  const Affine place = camera.PlaceOf(graphic.GetNode());
  return place.Determinant() != 0 && graphic.Contains(place.Inverse()(pixel));
}

}  // namespace

std::vector<WorldHit> TouchedPictures::HitsAt(const Camera& camera, Vec2 pixel) {
  std::vector<WorldHit> hits;
  // A touch that has moved the map isn't a tap, so it hits nothing. Check this first to save time, because
  // `HitsAt` is called again and again while the finger moves.
  if (!MapManager::IsTap()) return hits;
  const std::vector<Ref<Graphic>> graphics = Scene::FindAll<Graphic>();
  for (size_t i = graphics.size(); i-- > 0;) {
    const Graphic& graphic = *graphics[i];
    if (!IsUnder(pixel, graphic, camera)) continue;
    const Ref<Canvas> canvas = graphic.Object().GetInParents<Canvas>();
    // Other pictures, such as those of animals, must not keep taps from the objects behind them.
    if (canvas && canvas->IsInWorld() && graphic.Object().GetInParents<MapObject>())
      hits.push_back({graphic.Object(), camera.WorldToScreen(graphic.GetNode().Position()).z});
  }
  return hits;
}

}  // namespace tansy
