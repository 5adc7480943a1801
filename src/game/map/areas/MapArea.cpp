#include "game/map/areas/MapArea.h"

#include <utility>

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/OpenedArea.h"
#include "game/map/land/AreaGround.h"
#include "game/map/points/MapPoint.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(MapArea)

namespace {

/// Whether the story has opened the area, but it hasn't been shown to the player yet.
bool WaitsToBeShown(const AreaItem& area) {
  const OpenedArea* const opened = OpenedArea::Find(area.id);
  return opened && opened->WaitsToBeShown();
}

/// Whether the player has been shown the area, or knows it from the start.
bool IsKnown(const AreaItem& area) {
  const OpenedArea* const opened = OpenedArea::Find(area.id);
  return !opened || Osprey::SaveData::SaveUtils::GetBool(opened->shownKey);
}

}  // namespace

void MapArea::Init(std::shared_ptr<const AreaItem> item, Ref<MapManager> manager) {
  item_ = std::move(item);
  manager_ = manager;
  // A mask covers the area while it is locked. If the player left the game before the camera showed them the
  // newly opened area, keep the mask, so that they see later how it fades out. `WaitsToBeShown` may still be
  // false here, because the flag that it reads is set after the cut scene of the area's first task.
  hasActive_ = IsActive() && (IsKnown(*item_) || item_->IsFinished(*manager_->User()));
  unlockView_ = AssetSystem::Instance().Instantiate(item_->UnlockResourceName(), GetNode());
  ShowMask(!hasActive_);
}

void MapArea::LoadData() {
  if (unlockView_) manager_->LoadDataOfSceneObject(unlockView_, false);
}

bool MapArea::IsActive() const { return item_->IsActive(*manager_->User()); }

Ref<SceneObject> MapArea::Mask() const {
  const Ref<Node> mask = unlockView_ ? unlockView_->GetNode().FindChild("mask") : Ref<Node>();
  return mask ? mask->Object() : Ref<SceneObject>();
}

Routine MapArea::Routine_RefreshResource() {
  co_await NextFrame();
  if (hasActive_ || !IsActive()) co_return;
  hasActive_ = true;
  const Ref<GameManager> game = GameManager::Instance();
  if (game && game->uIPanel_LevelSelect) game->uIPanel_LevelSelect->RefreshAllTaskInMap();
  co_await Seconds(0.5f);
  if (const Ref<SceneObject> mask = Mask())
    Tween::Alpha(mask->GetOrAdd<CanvasGroup>(), 0, 1).OnComplete(this, [this] { ShowMask(!hasActive_); });
}

void MapArea::ShowMask(bool shown) const {
  const Ref<SceneObject> mask = Mask();
  if (!mask) return;
  mask->GetOrAdd<CanvasGroup>()->SetAlpha(1);
  mask->SetActive(shown);
}

void MapArea::UpdateWithoutAnimation() {
  RefreshGround();
  const bool isOpen = IsActive();
  // An area that the story has just opened stays covered by its mask until it has been shown to the player.
  if (isOpen == hasActive_ || (isOpen && WaitsToBeShown(*item_))) return;
  hasActive_ = isOpen;
  ShowMask(!isOpen);
  if (isOpen) return;
  for (const auto& [id, point] : manager_->MapPoints)
    if (point && point->MapPointItem()->areaId == item_->id) point->StopAction();
}

void MapArea::RefreshGround() {
  if (const Ref<AreaGround> ground = unlockView_ ? unlockView_->Get<AreaGround>() : Ref<AreaGround>())
    ground->Refresh();
}

void MapArea::CashSceneObject() {
  if (unlockView_) GameManager::Instance()->AddCashObject(item_->UnlockResourcePath(), unlockView_);
}

}  // namespace tansy
