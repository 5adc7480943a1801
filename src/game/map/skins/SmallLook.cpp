/*
 * Measures the object on the map by its collider box, then scales and shifts a new copy of the
 * look so that this box fits into the middle of the panel's place.
 */
#include "game/map/skins/SmallLook.h"

#include <algorithm>

#include "engine/input/BoxCollider.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/objects/MapObjectConfig.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

bool ShowSmallLook(const Ref<Rect>& place, const std::string& objectId, int32_t index) {
  const std::string name = objectId + "_" + std::to_string(index);
  // The child's name holds object and index, so a repeated call for the same look keeps the
  // existing copy. Otherwise the place is emptied before the checks below, and stays empty if they
  // fail.
  if (place->FindChild(name)) return true;
  place->DestroyChildren();
  const Ref<MapManager> map = MapManager::Current();
  const Ref<MapEnviromentObject> object =
      map ? map->GetMapEnviromentObject(objectId) : Ref<MapEnviromentObject>();
  const auto item = MapObjectConfig::Current().GetItem(objectId);
  if (!object || !item) return false;
  // An object that is much wider than high has a child "View". It marks the part that fills the place in the
  // panel.
  Ref<Node> frame = object->GetNode().FindChild("View");
  if (!frame) frame = object->GetNode().FindChild("Collider");
  const Ref<BoxCollider> box = frame ? frame->Object().Get<BoxCollider>() : Ref<BoxCollider>();
  const Ref<SceneObject> look =
      box ? AssetSystem::Instance().Instantiate(item->FinishedSkinPath(index), *place) : Ref<SceneObject>();
  if (!look) return false;
  look->SetName(name);
  const Vec2 room = place->Size() / box->Size();
  // The smaller ratio keeps the proportions: a box of 400 x 100 in a place of 200 x 100 gives 0.5
  // and 1, so the scale is 0.5.
  const float scale = std::min(room.x, room.y);
  look->GetNode().SetLocalScale(look->GetNode().LocalScale() * scale);
  // The place's middle relative to its pivot. The scaled box offset is subtracted because the box
  // needn't be centered on the look's origin.
  const Vec2 middle = place->Size() * (Vec2(0.5f) - place->Pivot());
  look->GetNode().SetLocalPosition(Vec3(middle - box->Offset() * scale, 0));
  return true;
}

}  // namespace tansy
