#include "game/map/screen/DressPoints.h"

#include "game/map/decorations/DressupSystem.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/TaskStars.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

namespace {

Ref<Node> PictureOf(const SceneObject& point) { return point.GetNode().FindChild("DressBg"); }

}  // namespace

void DressPoints::ShowAll(std::function<void(const std::string&)> tapped) {
  tapped_ = std::move(tapped);
  isShown_ = true;
  const DressupSystem& decorations = DressupSystem::Instance();
  for (const auto& [indicator, looks] : decorations.GetOwnDressDict()) {
    if (!decorations.IsAllDressObjActive(indicator)) continue;
    const Ref<SceneObject>* const known = points_.Find(indicator);
    if (!known) {
      Load(indicator);
    } else if (*known) {
      MarkMoves::SetTouchable(**known, true);
      if (const Ref<Node> picture = PictureOf(**known)) picture->SetLocalScale({0, 1, 1});
      MarkMoves::PopIn(PictureOf(**known));
    }
  }
}

void DressPoints::Load(const std::string& indicatorId) {
  const auto place = MapManager::Current()->GetMapIndicatorObject(indicatorId);
  if (!place) return;
  points_.Add(indicatorId, {});
  AssetSystem::Instance().InstantiateAsync(
      Consts::WorldUI_DressPoint, place->GetNode(),
      [this, screen = Ref<Component>(screen_), indicatorId](Ref<SceneObject> point) {
        if (!point) return;
        if (!screen) return point->Destroy();
        points_.Set(indicatorId, point);
        EventTriggerListener::Get(point)->onClick.Add(point.Get(), [this, indicatorId](Ref<SceneObject>) {
          if (tapped_ && MapManager::IsTap()) tapped_(indicatorId);
        });
        MarkMoves::PopIn(PictureOf(*point));
        // The player may have left meanwhile.
        if (!isShown_) HideAll();
      });
}

void DressPoints::HideAll() {
  isShown_ = false;
  for (const auto& [indicator, point] : points_) {
    if (!point) continue;
    MarkMoves::SetTouchable(*point, false);
    MarkMoves::PopOut(PictureOf(*point));
  }
}

}  // namespace tansy
