/*
 * Changes the looks of map objects during a cut scene, fades the lock of map areas and opens or
 * adjusts the skin editor. Setting a skin goes from the table row to the player's records and then
 * to the objects on the map, whose new parts pop up one by one. Area locks follow the time of the
 * timeline, so they can be set for any moment within the duration. The editor items end at once if
 * the scene has no editor.
 */
#include "game/story/staging/SkinEvents.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "base/Log.h"
#include "engine/core/Scene.h"
#include "engine/effects/Animator.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/objects/MapObjectConfig.h"
#include "game/map/scene/MapManager.h"
#include "game/map/skins/SkinConfig.h"
#include "game/map/skins/SkinCustomizePanel.h"
#include "game/map/skins/SkinStatus.h"
#include "game/story/screen/BlackBar.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(SetSkinEvent)
COMPONENT(MapEnvironmentObjectSetSkin)
COMPONENT(MapEnvironmentObjectSetCurrSkinActive)
COMPONENT(MapEnvironmentObjectUnlockArea)
COMPONENT(DeactiveSkinEvent)
COMPONENT(SkinCustomizePanelEvent)

namespace {

/// Returns which looks of the object the player owns and which one is shown; nullptr if the tables define no
/// looks for the object.
std::shared_ptr<SkinStatus> StatusOf(const std::string& objectId) {
  // Callers must make sure that a current map exists, since it is used here without a test.
  const auto object = MapObjectConfig::Current().GetItem(objectId);
  return object && !object->skinId.empty() ? MapManager::Current()->User()->GetSkinStatus(object->skinId)
                                           : nullptr;
}

/// Makes the parts of a look appear one after another, in the order in which they are drawn. Does nothing if
/// the look has an animator, which plays its own entrance.
void LetPartsCome(const Ref<SceneObject>& look) {
  // A child that has a canvas but no animator only groups others, so its children count as parts
  // in its place. Only one such level is opened. A child with an animator stays whole.
  const auto isPart = [](const SceneObject& object) {
    return object.Get<Animator>() || !object.Get<Canvas>();
  };
  if (!look || look->Get<Animator>()) return;
  std::vector<Ref<Node>> parts;
  for (const Ref<Node>& child : look->GetNode().Children())
    if (isPart(child->Object()))
      parts.push_back(child);
    else
      std::ranges::copy(child->Children(), std::back_inserter(parts));
  constexpr float most = 0.07f, all = 0.8f, each = 0.35f;
  // Parts start 0.07 apart, or closer if there are many, so that the last delay stays below 0.8.
  // With 3 parts, 0.8 / 4 = 0.2 is cut to 0.07; with 19 parts the step is 0.8 / 20 = 0.04 and the
  // last part starts at 0.72. The added 1 also avoids a division by zero for a look without parts.
  const float step = std::min(most, all / static_cast<float>(parts.size() + 1));
  for (size_t i = 0; i < parts.size(); ++i)
    Tween::Scale(parts[i], parts[i]->LocalScale(), each)
        .Delay(step * static_cast<float>(i))
        .Ease(Ease::OutBack);
  // Must come after the loop above, which reads the current scale of the parts as the goal of
  // their growth. Shrinking them first would make that goal zero. Parts with a delay stay
  // invisible until their turn.
  for (const Ref<Node>& part : parts) part->SetLocalScale({0, 0, 1});
}

}  // namespace

void SetSkinEvent::Trigger() {
  const Ref<MapManager> map = MapManager::Current();
  if (!map) return;
  const auto skin = SkinConfig::Current().GetItem(_skinId, _index);
  // Without a row nothing is changed, neither the player's records nor the map.
  if (!skin)
    return Log::Warning(Object().Path() + ", SetSkinEvent: SkinConfig has no row with the id \"" + _skinId +
                        "\" and the index " + std::to_string(_index) + "; the old look stays");
  // The skin itself is recorded with the source `Cutscene`. The objects below have records of
  // their own, found through their ids, and these get the source `Edit`.
  map->User()->GetSkinStatus(_skinId)->GotSkin(_index, TrackGotSource::Cutscene, false);
  for (const std::string& id : skin->objs) {
    const Ref<MapEnviromentObject> object = map->GetMapEnviromentObject(id);
    // An object that isn't on the map is passed over, and the rest still change.
    if (!object) continue;
    if (const auto status = StatusOf(id)) status->GotSkin(_index, TrackGotSource::Edit, false);
    // The new look is set first, because `LetPartsCome` works on the one that `CurrSkin` returns.
    object->SetTaskSkin(_index);
    object->PlayAnim("change", /*loop=*/false, /*startTime=*/0);
    LetPartsCome(object->CurrSkin());
  }
}

void MapEnvironmentObjectSetSkin::Trigger(const Ref<SceneObject>& actor) {
  const Ref<MapObject> object = actor ? actor->Get<MapObject>() : Ref<MapObject>();
  if (!object) return;
  // The player's record changes only on request and only if there is a map. The object on the map
  // gets the look in either case.
  if (changeUserModel && MapManager::Current())
    if (const auto status = StatusOf(object->ID())) status->SetCurrSkin(index);
  object->SetSkin(index);
}

void MapEnvironmentObjectSetCurrSkinActive::Trigger(const Ref<SceneObject>& actor) {
  const Ref<MapEnviromentObject> object =
      actor ? actor->Get<MapEnviromentObject>() : Ref<MapEnviromentObject>();
  // Only the look at the current index is switched; other looks of the object aren't touched.
  const Ref<SceneObject> skin = object ? object->GetSkin(object->CurrentSkinIndex()) : Ref<SceneObject>();
  if (skin) skin->SetActive(active);
}

// --- Areas --------------------------------------------------------------------------------

void MapEnvironmentObjectUnlockArea::OnCreate() {
  // An empty path or one that leads to no object leaves the list as it was. An object without the
  // component sets it to null, which the loops below skip.
  const auto find = [](const std::string& path, Ref<MapAreaObjectList>& list) {
    const Ref<SceneObject> object = path.empty() ? Ref<SceneObject>() : Scene::Find(path);
    if (object) list = object->Get<MapAreaObjectList>();
  };
  find(MapAreaObjectListPath1, MapAreaObjectList1);
  find(MapAreaObjectListPath2, MapAreaObjectList2);
}

void MapEnvironmentObjectUnlockArea::SetLock(float share) {
  for (const Ref<MapAreaObjectList>& list : {MapAreaObjectList1, MapAreaObjectList2})
    if (list) list->SetLock(share);
}

void MapEnvironmentObjectUnlockArea::Trigger() {
  for (const Ref<MapAreaObjectList>& list : {MapAreaObjectList1, MapAreaObjectList2})
    if (list) list->InitRenderList();
  // In this mode the event ends right at the trigger, and `SetTime` ignores the passing time.
  if (Immediately) End();
}

void MapEnvironmentObjectUnlockArea::SetTime(float time, float /*frameTime*/) {
  if (Immediately || time < 0 || time > duration) return;
  // With a duration of 2, time 0.5 gives a share of 0.25, so the lock is set to 0.25 if `TurnLock`
  // is true and to 0.75 otherwise. With a duration of 0, only time 0 gets this far, and the share
  // of 1 sets the final state without dividing by zero.
  const float share = duration > 0 ? time / duration : 1;
  SetLock(TurnLock ? share : 1 - share);
}

// --- The skin editor ----------------------------------------------------------------------

void DeactiveSkinEvent::OnTrigger() {
  // The event ends whether or not there is an editor, so it doesn't keep the cut scene waiting.
  if (const Ref<SkinCustomizePanel> editor = SkinCustomizePanel::Current()) editor->HideSkin(skinID);
  End();
}

void SkinCustomizePanelEvent::OnTrigger() {
  const Ref<SkinCustomizePanel> editor = SkinCustomizePanel::Current();
  // Without an editor, `Hided` would never be raised and the wait would have no end.
  if (!editor) {
    Log::Warning(Object().Path() + " needs the skin editor, which the scene lacks");
    return End();
  }
  // The listener is added before the editor is told to change the skin, so closing it can't be
  // missed.
  editor->Hided.Add(this, &SkinCustomizePanelEvent::OnHided);
  if (const Ref<BlackBar> bars = BlackBar::Current(); bars && bars->IsShow()) bars->Hide();
  editor->ChangeSkinOldToNew(skinID);
}

void SkinCustomizePanelEvent::OnEnd() {
  // Detaches the listener, so that closing the editor later, outside this event, no longer calls
  // it. After a start without an editor there is nothing to detach.
  if (const Ref<SkinCustomizePanel> editor = SkinCustomizePanel::Current())
    editor->Hided.Remove(this, &SkinCustomizePanelEvent::OnHided);
}

}  // namespace tansy
