/*
 * Runs one hint from start to end and puts the scene back afterwards. `Play` looks up the objects
 * and reports to the manager; a frame later the target is lifted, either by its own
 * `TutorialedObj` or by becoming a child of the tutorial. `OnFrame` keeps the arrow on its object.
 * A tap, the timer or a direct call leads to `Stop`, which undoes the lifting and hiding before
 * the manager destroys the tutorial.
 */
#include "game/story/tutorials/Tutorial.h"

#include <utility>

#include "base/Numbers.h"
#include "engine/core/Camera.h"
#include "engine/core/Clock.h"
#include "engine/core/Scene.h"
#include "engine/core/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Renderer.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/talk/Closeup.h"
#include "game/story/tutorials/TutorialManager.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

COMPONENT(Tutorial)
COMPONENT(TutorialedObj)
COMPONENT(TutorialedObjTaskAds)
MEMBERS_OF(Tutorial, readyTutorialName, autoFinishTimeLength, clickDelayTime, _targetPath, _clickTargetPath,
           _arrowPostionObjPath, _unvisibleTargetPaths)

namespace {

constexpr const char* AboveAll = "Tutor";

void PutAboveAll(Canvas& canvas, int order) {
  canvas.SetEnabled(true);
  canvas.SetOverrideSorting(true);
  canvas.SetSortingLayer(AboveAll);
  canvas.SetSortingOrder(order);
}

Ref<SceneObject> At(const std::string& path) { return path.empty() ? Ref<SceneObject>() : Scene::Find(path); }

}  // namespace

// "12.Well" is cut to "12" and gives 12. Without a dot, `find` returns `npos` and the whole name
// is parsed, so "7" gives 7.
int32_t Tutorial::ExtractId(const std::string& name) {
  int32_t id = 0;
  TryParseInt32(name.substr(0, name.find('.')), id);
  return id;
}

void Tutorial::Play() {
  isPlaying_ = true;
  Object().SetActive(true);
  _target = At(_targetPath);
  if (_target) _tutorialedObj = _target->Get<TutorialedObj>();
  // If a path is given but nothing is found there, no tap can end the tutorial; the timer or a
  // call of `Stop` has to.
  _clickTarget = _clickTargetPath.empty() ? Ref<SceneObject>(Object()) : At(_clickTargetPath);
  _arrowPostionObj = At(_arrowPostionObjPath);
  _arrow = GetNode().FindChild(ArrowImage);
  Start(MoveTargetAboveTutorialNextFrame());
  if (_clickTarget) EventTriggerListener::Get(_clickTarget)->onClick.Add(this, &Tutorial::OnTargetClick);
  TutorialManager::Current()->StartATutorial(*this);
  // `OnFrame` only runs from the next frame on. Until then, the hint would flash up over a cut scene.
  HideWhileCovered();
  if (autoFinishTimeLength > 0) CallLater(autoFinishTimeLength, [this] { Stop(); });
}

Routine Tutorial::MoveTargetAboveTutorialNextFrame() {
  if (_arrow) _arrow->Object().SetActive(false);
  co_await NextFrame();
  if (_arrow) _arrow->Object().SetActive(true);
  MoveTargetAboveTutorial();
}

void Tutorial::MoveTargetAboveTutorial() {
  for (const std::string& path : _unvisibleTargetPaths)
    if (const Ref<SceneObject> disturbing = At(path)) {
      disturbing->SetActive(false);
      _hidden.push_back(disturbing);
    }
  if (_tutorialedObj) {
    _tutorialedObj->Begin();
    // `Begin` has moved the object in front of everything else, including the tutorial's own arrow and text.
    // Draw the arrow and the text in front of the object again.
    for (const Ref<Node>& child : GetNode().Children()) PutAboveAll(*child->GetOrAdd<Canvas>(), 10);
  } else if (_target) {
    // Read the parent and the index before `SetParent` changes both; `Stop` needs them. As the
    // first child, the target comes before the arrow and the text in drawing order.
    _targetParentBak = _target->GetNode().Parent();
    targetIndex_ = _target->GetNode().Index();
    _target->GetNode().SetParent(GetNode());
    _target->GetNode().SetFirst();
  }
  PlaceArrow();
}

void Tutorial::PlaceArrow() const {
  if (!_arrow || !_arrowPostionObj) return;
  const Ref<Rect> control = _arrowPostionObj->GetRect();
  const Vec3 place = control ? control->ToWorld(Vec3(control->LocalArea().Center(), 0))
                             : _arrowPostionObj->GetNode().Position();
  // The interface and the town are drawn by different cameras. If the arrow belongs to the interface but
  // points at an object in the town, convert the object's position.
  const bool isInTown = _arrow->Object().GetRect() && !control;
  _arrow->SetPosition(isInTown ? Screen::ToCanvasPlane(Vec2(Camera::Main()->WorldToScreen(place))) : place);
}

bool Tutorial::HideWhileCovered() {
  const bool isInTown = _arrowPostionObj && !_arrowPostionObj->GetRect();
  const Ref<Closeup> dialogue = Closeup::Current();
  const bool isCovered = isInTown && (UISystem::Instance().HasUIInShow() || MapManager::IsBlocked() ||
                                      (dialogue && dialogue->IsOpen()));
  const Ref<CanvasGroup> all = GetOrAdd<CanvasGroup>();
  // The object stays active while it is invisible, so that `OnFrame` keeps running and can show it
  // again.
  all->SetAlpha(isCovered ? 0 : 1);
  all->SetBlocksHits(!isCovered);
  return isCovered;
}

void Tutorial::OnFrame() {
  PlaceArrow();
  // The player has to see the hint before a tap can end it.
  if (!HideWhileCovered()) clickDelayTime -= Clock::Dt();
}

void Tutorial::OnTargetClick(Ref<SceneObject>) {
  // With a delay of 1 and frames of 0.25 seconds, taps count after four frames. Frames in which
  // the hint is hidden don't shorten the delay.
  if (clickDelayTime <= 0) Stop();
}

void Tutorial::Stop() {
  // A tap and the timer can both get here; only the first call may restore the scene and report
  // the end.
  if (!std::exchange(isPlaying_, false)) return;
  Object().SetActive(false);
  for (const Ref<SceneObject>& object : std::exchange(_hidden, {}))
    if (object) object->SetActive(true);
  if (_tutorialedObj) _tutorialedObj->End();
  // If the target was moved to another parent, move it back.
  if (_target && _targetParentBak) {
    _target->GetNode().SetParent(_targetParentBak);
    _target->GetNode().SetIndex(targetIndex_);
  }
  if (_clickTarget) EventTriggerListener::Get(_clickTarget)->onClick.Remove(this, &Tutorial::OnTargetClick);
  TutorialManager::Current()->FinishATutorial(*this);
}

// --- Lifted objects -----------------------------------------------------------------------

void TutorialedObj::Begin() {
  // `onBegin` is raised at once, even if the lifting itself has to wait for `OnActivate`.
  if (Object().ActiveInScene())
    ChangeTargetSortingLayer();
  else
    couldChangeSortingLayer = true;
  onBegin();
}

void TutorialedObj::OnActivate() {
  if (std::exchange(couldChangeSortingLayer, false)) ChangeTargetSortingLayer();
}

void TutorialedObj::End() {
  BackTargetSortingLayer();
  // Otherwise, an object that stayed inactive during the whole tutorial would be lifted the next
  // time it becomes active.
  couldChangeSortingLayer = false;
  onEnd();
}

void TutorialedObj::ChangeTargetSortingLayer() {
  // A second lift would save the lifted state as the original one and lose the real offset.
  if (std::exchange(isLifted_, true)) return;
  // Kept for `BackTargetSortingLayer`, which has to restore the same kind of component that was
  // changed here.
  isUI_ = Object().GetInParents<Canvas>().Exists();
  const auto lift = [this](auto group) {
    if (group) before_ = {false, group->Enabled(), false, group->SortingLayer(), group->SortingOrder()};
    return group;
  };
  // Assume that the component has to be added; `lift` replaces this with the saved settings if
  // there already is one.
  before_ = {true};
  if (isUI_) {
    Ref<Canvas> canvas = lift(Get<Canvas>());
    if (canvas) before_.overrides = canvas->OverrideSorting();
    if (!canvas) canvas = Object().Add<Canvas>();
    PutAboveAll(*canvas, 0);
  } else {
    Ref<SortingGroup> group = lift(Get<SortingGroup>());
    if (!group) group = Object().Add<SortingGroup>();
    group->SetEnabled(true);
    group->SetSortingLayer(AboveAll);
    group->SetSortingOrder(0);
  }
  const Ref<Camera> camera = Camera::Main();
  const Vec3 before = GetNode().Position();
  // Going to the screen and back at depth `TutorZ` leaves the object at the same place on the
  // screen and changes only how far it is from the camera.
  GetNode().SetPosition(camera->ScreenToWorld(Vec2(camera->WorldToScreen(before)), TutorZ));
  posChanged = GetNode().Position() - before;
}

void TutorialedObj::BackTargetSortingLayer() {
  if (!std::exchange(isLifted_, false)) return;
  const auto restore = [this](auto group) {
    if (!group) return;
    if (before_.isAdded) return group->DestroyComponent();
    group->SetEnabled(before_.isEnabled);
    group->SetSortingLayer(before_.layer);
    group->SetSortingOrder(before_.order);
  };
  if (isUI_ && !before_.isAdded) Get<Canvas>()->SetOverrideSorting(before_.overrides);
  if (isUI_)
    restore(Get<Canvas>());
  else
    restore(Get<SortingGroup>());
  // Subtract the offset instead of restoring a saved position, so that movement during the
  // tutorial is kept. If lifting moved x from 3 to 1, the offset is -2, and an object that is now
  // at 4 ends at 6.
  GetNode().SetPosition(GetNode().Position() - posChanged);
}

void TutorialedObjTaskAds::SetTouchable(bool on) const {
  if (const Ref<CanvasGroup> group = Get<CanvasGroup>()) group->SetBlocksHits(on);
}

void TutorialedObjTaskAds::Begin() {
  TutorialedObj::Begin();
  SetTouchable(false);
}

void TutorialedObjTaskAds::End() {
  TutorialedObj::End();
  SetTouchable(true);
}

}  // namespace tansy
