/*
 * Watches the height of each foot in every frame and leaves a print when a foot goes from standing
 * to lifted. `OnCreate` records how high each foot rests above the ground, `SetSkin` decides
 * whether the current look leaves prints, and `Step` compares the feet with the reference node.
 */
#include "game/map/objects/MapFootPrint.h"

#include "engine/core/SceneObject.h"

namespace tansy {

COMPONENT(MapFootPrint)
MEMBERS_OF(MapFootPrint, footReference, lFoots, rFoots, lFootPrint, actives, minActiveIndex,
           footPrintStandTimeLength)

void MapFootPrint::OnCreate() {
  const float ground = footReference ? footReference->Position().y : 0;
  for (const auto* const feet : {&lFoots, &rFoots})
    for (const Ref<Node>& foot : *feet)
      if (foot) feet_.push_back({foot, feet == &lFoots, foot->Position().y - ground});
  MapObject::OnCreate();
}

void MapFootPrint::SetSkin(int32_t index) {
  // With `minActiveIndex` -1, look 1 uses entry 2. Looks outside the list leave no prints.
  const int32_t place = index - minActiveIndex;
  isActive_ =
      place >= 0 && static_cast<size_t>(place) < actives.size() && actives[static_cast<size_t>(place)];
}

void MapFootPrint::Step() {
  if (!footReference) return;
  const float ground = footReference->Position().y;
  for (Foot& foot : feet_) CheckGenerateFootPrint(foot, ground);
}

void MapFootPrint::CheckGenerateFootPrint(Foot& foot, float referenceHeight) const {
  constexpr float lifted = 0.0005f;
  if (!isActive_ || !foot.node || !lFootPrint) return;
  // Measured against the foot's own resting height: with a rest of 0.1, a foot 0.1003 above the
  // reference still stands, one at 0.11 is lifted.
  const bool isOnGround = foot.node->Position().y - referenceHeight - foot.rest < lifted;
  if (foot.isOnGround && !isOnGround) {
    // Cloned under the foot so that it appears where the foot is.
    const Ref<SceneObject> print = lFootPrint->Clone(foot.node);
    const Vec3 scale = lFootPrint->GetNode().LocalScale();
    print->GetNode().SetLocalScale(foot.isLeft ? scale : scale * Vec3(-1, 1, 1));
    print->SetActive(true);
    // The print stays on the ground while the foot moves on.
    print->GetNode().SetParent(GetNode());
    print->Destroy(footPrintStandTimeLength);
  }
  foot.isOnGround = isOnGround;
}

}  // namespace tansy
