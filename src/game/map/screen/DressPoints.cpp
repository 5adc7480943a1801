#include "game/map/screen/DressPoints.h"

#include <algorithm>
#include <cmath>

#include "game/map/camera/MapCamera.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/TaskStars.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

namespace {

Ref<Node> PictureOf(const SceneObject& point) { return point.GetNode().FindChild("DressBg"); }

void ShowNews(const SceneObject& point, const std::string& indicatorId) {
  if (const Ref<Node> news = point.GetNode().FindChild("DressBg/RedPoint"))
    news->Object().SetActive(DressupSystem::Instance().HasNews(indicatorId));
}

/// Whether a mark at this point of the screen is behind the button "Done".
bool IsBehindButton(Vec2 viewport) {
  return std::abs(viewport.x - 0.5f) < 0.25f && viewport.y > -0.07f && viewport.y < 0.1f;
}

/// Brings the place that is nearest to the middle of the screen into view. If it is in view already, but a
/// mark is behind the button "Done", moves the camera down a little.
void LeadToOne(const std::vector<Ref<Node>>& places) {
  if (places.empty()) return;
  const Ref<MapCamera> camera = MapManager::Current()->mapCamera();
  if (!camera) return;
  const auto onScreen = [&camera](const Ref<Node>& place) {
    return Vec2(camera->GetCamera()->WorldToViewport(place->Position()));
  };
  const auto fromMiddle = [&](const Ref<Node>& place) { return glm::abs(onScreen(place) - Vec2(0.5f)); };
  const Ref<Node> nearest = *std::ranges::min_element(
      places, {}, [&](const Ref<Node>& place) { return glm::length(fromMiddle(place)); });
  // A mark that is farther from the middle of the screen than this is cut off by the edge or covered by a bar
  // or button. In fractions of the screen's width and height.
  constexpr Vec2 Free(0.4f, 0.33f);
  constexpr float Seconds = 0.5f;
  if (glm::any(glm::greaterThan(fromMiddle(nearest), Free)))
    camera->ViewPosition(nearest->Position(), Seconds);
  else if (std::ranges::any_of(places, IsBehindButton, onScreen))
    camera->ViewPosition(camera->GetCamera()->ViewportToWorld({0.5f, 0.36f, 10}), Seconds);
}

}  // namespace

void DressPoints::ShowAll(std::function<void(const std::string&)> tapped) {
  onTapped_ = std::move(tapped);
  isShown_ = true;
  const Ref<MapManager> map = MapManager::Current();
  if (!map) return;
  const DressupSystem& decorations = DressupSystem::Instance();
  std::vector<std::string> indicators;
  for (const auto& [indicator, looks] : decorations.GetOwnDressDict())
    if (decorations.IsAllDressObjActive(indicator)) indicators.push_back(indicator);
  for (const auto& [id, object] : map->Environments)
    if (object && object->HasOtherLooks() && std::ranges::find(indicators, id) == indicators.end())
      indicators.push_back(id);
  std::vector<Ref<Node>> places, placesWithNews;
  for (const std::string& indicator : indicators) {
    const auto place = map->GetMapIndicatorObject(indicator);
    if (!place) continue;
    places.push_back(place->GetNode());
    if (decorations.HasNews(indicator)) placesWithNews.push_back(place->GetNode());
    const Ref<SceneObject>* const known = points_.Find(indicator);
    if (!known) {
      Load(indicator, place->GetNode());
    } else if (*known) {
      MarkMoves::SetTouchable(**known, true);
      ShowNews(**known, indicator);
      if (const Ref<Node> picture = PictureOf(**known)) picture->SetLocalScale({0, 1, 1});
      MarkMoves::PopIn(PictureOf(**known));
    }
  }
  LeadToOne(placesWithNews.empty() ? places : placesWithNews);
}

void DressPoints::Load(const std::string& indicatorId, const Ref<Node>& place) {
  points_.Add(indicatorId, {});
  AssetSystem::Instance().InstantiateAsync(
      Consts::WorldUI_DressPoint, place,
      [this, screen = Ref<Component>(screen_), indicatorId](Ref<SceneObject> point) {
        if (!point) return;
        if (!screen) return point->Destroy();
        points_.Set(indicatorId, point);
        ShowNews(*point, indicatorId);
        EventTriggerListener::Get(point)->onClick.Add(point.Get(), [this, indicatorId](Ref<SceneObject>) {
          if (onTapped_ && MapManager::IsTap()) onTapped_(indicatorId);
        });
        MarkMoves::PopIn(PictureOf(*point));
        // If the marks were hidden while this mark was being loaded, hide it as well.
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
