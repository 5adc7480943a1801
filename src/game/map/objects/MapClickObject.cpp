/*
 * Handles taps on three kinds of map objects: named things that open a panel, clouds that bounce
 * and show a tip, and objects that stand for a building task. Each tap handler asks
 * `MapManager::IsTap` and does nothing unless its other conditions hold as well. The building
 * objects listen to the scene, the camera and the player's tasks, and are active only while their
 * task has the status `Build`. Tapping one finishes the task, then plays its cut scene or shows
 * the new look.
 */
#include "game/map/objects/MapClickObject.h"

#include "engine/assets/Texts.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Screen.h"
#include "engine/input/Pointer.h"
#include "engine/tween/Sequence.h"
#include "game/board/player/ShownName.h"
#include "game/map/camera/MapCamera.h"
#include "game/map/objects/MapObject.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/TextTipSystem.h"
#include "game/story/cutscenes/BuiltLooks.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/binding/ModelBinder.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(MapClickObject)
COMPONENT(ClickCloud)
MEMBERS_OF(ClickCloud, TweenTarget)
COMPONENT(MapBuildingInfoObject)
MEMBERS_OF(MapBuildingInfoObject, building)

// --- Wall and letter box ------------------------------------------------------------------

void MapClickObject::OnCreate() {
  // Only an object named `NameWall` looks for its text here. While there is no text, `OnLateFrame`
  // returns at once.
  const Ref<Node> name = Name() == "NameWall" ? GetNode().FindChild("T_Name") : Ref<Node>();
  if (name && name->ChildCount() > 0) TMP_text = name->Child(0)->Get<Text>();
  OnLateFrame();
}

void MapClickObject::OnLateFrame() {
  // Wait until the panels have been loaded, because the player's name isn't known before.
  if (!TMP_text || !UISystem::Instance().HasInit) return;
  const std::string name = ShownPlayerName().Text();
  // Comparing in each frame lets a changed name appear without an event, and the text is set only
  // when it differs.
  if (TMP_text->GetText() != name) TMP_text->SetText(name);
}

void MapClickObject::OnPress(PointerEvent& event) {
  // `OnRelease` goes back to a scale of 1, not to the scale before the press, so the object's
  // normal scale has to be 1.
  Tween::Scale(GetNode(), 0.9f, 0.2f);
  // Pass the press on to the `MapObject` that contains this object. It opens the skin editor after a long
  // press.
  if (const Ref<MapObject> thing = Object().GetInParents<MapObject>()) thing->OnPress(event);
}

void MapClickObject::OnRelease(PointerEvent& event) {
  Tween::Scale(GetNode(), 1, 0.2f);
  if (const Ref<MapObject> thing = Object().GetInParents<MapObject>()) thing->OnRelease(event);
}

void MapClickObject::OnTap(PointerEvent&) {
  using Osprey::SaveData::SaveUtils;
  const Ref<MapManager> map = MapManager::Current();
  // A paused map blocks the tap, but a missing one doesn't. The panels must also have been loaded
  // and the saved tutorial flag must be set.
  if (!MapManager::IsTap() || (map && map->IsPause()) || !UISystem::Instance().HasInit ||
      !SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2))
    return;
  const char* const panel = Name() == "LetterBox"  ? Consts::UIPanel_Mail
                            : Name() == "NameWall" ? Consts::UIPanel_ChangeName
                                                   : "";
  if (*panel) UISystem::Instance().ShowUI(panel, UIShowLayer::TopPopup);
}

// --- Clouds -------------------------------------------------------------------------------

void ClickCloud::OnCreate() {
  // Remember the scale at rest, because `OnBtnClicked` returns to it before each bounce.
  if (TweenTarget) targetScale = TweenTarget->LocalScale();
}

void ClickCloud::OnTap(PointerEvent&) {
  if (!IsDrag && MapManager::IsTap()) OnBtnClicked();
}

void ClickCloud::OnBtnClicked() {
  constexpr float seconds = 1.2f;
  // While a bounce runs, further taps are ignored, so that neither the tip nor the bounce starts
  // twice.
  if (!TweenTarget || IsInTween) return;
  const Vec2 middle(static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2);
  TextTipSystem::Instance().ShowTip(Screen::ToCanvasPlane(middle), Texts::Get("Obj/Cloud/Click/Des"),
                                    TextTipColorType::White);
  TweenTarget->SetLocalScale(targetScale);
  IsInTween = true;
  PunchScale(TweenTarget->Object(), "Grabbed_ObjectAnim", seconds, 0.05f, 0.05f, true);
  // The lock lasts as long as the bounce, because both use `seconds`. Change them together, or a
  // tap could interrupt a running bounce.
  CallLater(seconds, [this] { IsInTween = false; });
}

void ClickCloud::PunchScale(Ref<SceneObject> object, const std::string& name, float seconds, float growX,
                            float growY, bool reset) {
  if (!object) return;
  // Read the scale before the reset, so that the strength of the punch follows the scale the
  // object had: 2 with a growth of 0.05 gives 0.1.
  const Vec3 scale = object->GetNode().LocalScale();
  if (reset) object->GetNode().SetLocalScale(1);
  Tween::Punch(object->GetNode(), {scale.x * growX, scale.y * growY, 0}, seconds, name);
}

// --- Buildings ----------------------------------------------------------------------------

void MapBuildingInfoObject::OnCreate() {
  // The object's name is also the id of its task. If `TaskConfig` has no task with this id,
  // `UpdateActive` keeps the object inactive.
  id = Name();
  EventManager::RegisterEvent<BraeEnvStatus>(BraeEnvController::StatusUpdateEvent,
                                             {this, [this](const BraeEnvStatus&) { UpdateActive(); }});
  EventManager::RegisterEvent(MapCamera::OrthographicUpdateEvent, this,
                              &MapBuildingInfoObject::OnOrthographicUpdate);
  ModelBinder::BindProp(ModelPropKey::UserTask, {this, &MapBuildingInfoObject::OnUserTaskChanged});
  // Set the right state now instead of waiting for the first event.
  UpdateActive();
}

void MapBuildingInfoObject::OnDispose() {
  // This has to name the same object and method as the binding in `OnCreate`, so change both
  // together.
  ModelBinder::UnbindProp(ModelPropKey::UserTask, {this, &MapBuildingInfoObject::OnUserTaskChanged});
}

void MapBuildingInfoObject::UpdateActive() {
  const Ref<BraeEnvController> scene = *BraeEnvController::current;
  const Ref<MapManager> map = MapManager::Current();
  // The order of the conditions matters: the task info is read only once the scene and map exist
  // and the id is known to `TaskConfig`.
  Object().SetActive(scene && map && scene->Status() == BraeEnvStatus::Normal &&
                     TaskConfig::Current().GetItem(id) &&
                     map->User()->GetTaskInfo(id)->Status() == TaskStatus::Build);
}

void MapBuildingInfoObject::OnOrthographicUpdate() {
  const Ref<MapManager> map = MapManager::Current();
  if (map && map->mapCamera())
    GetNode().SetLocalScale(minScale +
                            (maxScale - minScale) * map->mapCamera()->CurrOrthographicSizePercent());
}

void MapBuildingInfoObject::OnTap(PointerEvent&) {
  if (MapManager::IsTap()) OnClick();
}

void MapBuildingInfoObject::OnClick() {
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  const Ref<MapManager> map = MapManager::Current();
  const auto task = TaskConfig::Current().GetItem(id);
  // The tap has no effect while the manager has a cut scene of the kind `Block`, or on a map that
  // isn't the player's own.
  if (!scenes || !map || !task || scenes->Has(CutsceneStartType::Block) || !map->IsSelfMap()) return;
  if (building && building->ActiveSelf()) return;
  // The status is set before the cut scene is tried, so the task is finished whether or not one
  // plays. After that, `UpdateActive` no longer shows this object, because it asks for the status
  // `Build`.
  map->User()->GetTaskInfo(id)->SetStatus(TaskStatus::Finish, true);
  // A building without a cut scene shows its new look at once.
  if (!scenes->Play(task->GetEndBuildCutsceneIdPath(), CutsceneStartType::Task, true)) BuiltLooks::Show(id);
}

}  // namespace tansy
