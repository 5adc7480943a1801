/*
 * Finds out which boxes lie under a pixel. Instead of projecting the box onto the screen,
 * `Contains` takes the pixel back into the object's units, where the box is upright even if the
 * object is rotated. `HitsAt` does this for every box, with the camera that suits it.
 */
#include "engine/input/BoxCollider.h"

#include <limits>

#include "engine/core/Scene.h"
#include "engine/ui/Canvas.h"

namespace tansy {

COMPONENT(BoxCollider)
MEMBERS_OF(BoxCollider, size_, offset_)

bool BoxCollider::Contains(Vec2 pixel, const Camera& camera) const {
  const Affine place = camera.PlaceOf(GetNode());
  // A box that is squashed to a line or point has no inverse and can't be hit.
  if (place.Determinant() == 0) return false;
  const Vec2 corner = offset_ - size_ * 0.5f;
  return Area{corner.x, corner.y, size_.x, size_.y}.Contains(place.Inverse()(pixel));
}

Area BoxCollider::WorldArea() const {
  const Affine& place = GetNode().PlaneToWorld();
  const Vec2 middle = place(offset_);
  // Without the absolute values, opposite signs would cancel out. A 2 by 2 box rotated by 45
  // degrees reaches 0.71 + 0.71, about 1.41, to each side.
  const Vec2 reach = glm::abs(place.right) * (size_.x / 2) + glm::abs(place.up) * (size_.y / 2);
  return {middle.x - reach.x, middle.y - reach.y, 2 * reach.x, 2 * reach.y};
}

std::vector<WorldHit> BoxCollider::HitsAt(const Camera& camera, Vec2 pixel) {
  std::vector<WorldHit> hits;
  const std::vector<Ref<BoxCollider>> boxes = Scene::FindAll<BoxCollider>();
  for (size_t i = boxes.size(); i-- > 0;) {
    const BoxCollider& box = *boxes[i];
    const Ref<Canvas> canvas = box.Object().GetInParents<Canvas>();
    const bool isInWorld = !canvas || canvas->IsInWorld();
    // The hits keep the order of this loop and are not sorted by depth.
    if (isInWorld && box.Contains(pixel, camera))
      hits.push_back({box.Object(), camera.WorldToScreen(box.GetNode().Position()).z});
    // Boxes of the interface are hit first, since the interface lies in front of everything in the world.
    if (!isInWorld && box.Contains(pixel, *canvas->WorldCamera()))
      hits.push_back({box.Object(), std::numeric_limits<float>::lowest()});
  }
  return hits;
}

}  // namespace tansy
