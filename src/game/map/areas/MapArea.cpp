#include "game/map/areas/MapArea.h"

#include <utility>

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Drawable.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/land/AreaGround.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/user/UserModel.h"

namespace tansy {

COMPONENT(MapArea)

void MapArea::Init(std::shared_ptr<const AreaItem> item, Ref<MapManager> manager) {
  item_ = std::move(item);
  manager_ = manager;
  hasActive_ = IsActive();
  unlockView_ = AssetSystem::Instance().Instantiate(item_->UnlockResourceName(), GetNode());
  if (const Ref<SceneObject> mask = Mask()) mask->SetActive(!hasActive_);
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
  if (!Mask()) co_return;
  for (const Ref<Drawable>& part : Mask()->AllInChildren<Drawable>()) Tween::Alpha(part, 0, 1);
  co_await Seconds(1);
  if (const Ref<SceneObject> mask = Mask()) mask->SetActive(!IsActive());
}

void MapArea::RefreshGround() {
  if (const Ref<AreaGround> ground = unlockView_ ? unlockView_->Get<AreaGround>() : Ref<AreaGround>())
    ground->Refresh();
}

void MapArea::CashSceneObject() {
  if (unlockView_) GameManager::Instance()->AddCashObject(item_->UnlockResourcePath(), unlockView_);
}

}  // namespace tansy
