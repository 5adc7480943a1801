/*
 * Turns raw pointer events into clicks and holds for the objects of the map, and connects each
 * object to its table row and saved look. `OnPress` only stores a time; `Step` then reports the
 * hold in every frame until `CancelPress` ends it.
 */
#include "game/map/objects/MapObject.h"

#include <utility>

#include "base/Utf.h"
#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/input/Pointer.h"
#include "game/map/camera/MapCamera.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/user/UserModel.h"

namespace tansy {

const std::string& MapObject::ID() {
  // Found once and then kept, so renaming the object later doesn't change its id.
  if (id_.empty()) {
    id_ = ReplaceAll(Object().Name(), "(Clone)", "");
    Object().SetName(id_);
  }
  return id_;
}

MapObjectConfig::ItemRef MapObject::MapObjectItem() { return MapObjectConfig::Current().GetItem(ID()); }

int32_t MapObject::Skin() {
  const auto item = MapObjectItem();
  const Ref<MapManager> map = MapManager::Current();
  return item && map && !item->skinId.empty() ? map->User()->GetSkinStatus(item->skinId)->CurrSkin() : 0;
}

void MapObject::OnCreate() {
  if (!MapObjectItem()) Object().SetActive(false);
}

bool MapObject::CanClick() {
  const Ref<MapManager> map = MapManager::Current();
  return map && !map->IsPause();
}

bool MapObject::CanPress() {
  const Ref<MapManager> map = MapManager::Current();
  // `Step` calls this function in every frame of a press, so that the press ends when a panel opens.
  return map && !map->IsPause() && !(map->mapCamera() && map->mapCamera()->IsOperating()) &&
         !UISystem::Instance().HasUIInShow();
}

bool MapObject::PauseOrResume(bool pause) { return std::exchange(isPaused_, pause) != pause; }

void MapObject::OnPress(PointerEvent&) {
  if (CanPress()) pressStart_ = Clock::UnscaledTime();
}

void MapObject::CancelPress() {
  // The time is cleared first, so a second call does nothing. The -1 is also sent after a press
  // too short to be reported, so `OnHoldPress` must accept it without an earlier call.
  if (std::exchange(pressStart_, 0) > 0) OnHoldPress(-1);
}

void MapObject::OnTap(PointerEvent&) {
  if (MapManager::IsTap() && CanClick()) OnClick();
}

void MapObject::Step() {
  if (!IsPress()) return;
  if (!CanPress()) return CancelPress();
  const double held = Clock::UnscaledTime() - pressStart_;
  // After 0.1 seconds nothing is reported; after 0.25 seconds `OnHoldPress` gets 0.25.
  if (held > ShortestHold) OnHoldPress(static_cast<float>(held));
}

}  // namespace tansy
