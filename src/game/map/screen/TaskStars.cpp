/*
 * Keeps one star on the map per active task, from loading to removal. `RefreshAll` finds tasks
 * without a star, `Load` reserves an entry and requests the object, and `AddStar` completes the
 * entry once the object has arrived. The entries in `stars_` and the flag `areShown_` are all that
 * a pending load consults, so hiding, removing or clearing stars needs no cancelling of loads. The
 * pop animations at the top also serve other marks.
 */
#include "game/map/screen/TaskStars.h"

#include "base/Log.h"
#include "engine/effects/Particles.h"
#include "engine/input/BoxCollider.h"
#include "engine/tween/Sequence.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/MapMark.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskNeeds.h"
#include "game/tasks/tip/UIPanelData_MainLineTaskTip.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

namespace {

Ref<Node> Part(const SceneObject& star, const char* name) { return star.GetNode().FindChild(name); }

void Play(const SceneObject& star, const char* name) {
  if (const Ref<Node> effect = Part(star, name))
    for (const Ref<Particles>& particles : effect->Object().AllInChildren<Particles>()) particles->Play();
}

void Show(const Ref<Node>& part, bool show) {
  if (part && part->Object().ActiveSelf() != show) part->Object().SetActive(show);
}

}  // namespace

// --- Showing and hiding -----------------------------------------------------------------

void MarkMoves::PopIn(const Ref<Node>& picture) {
  if (!picture) return;
  // Stop the animation of `PopOut`, which may still be running.
  Tween::StopAll(picture);
  // Only the width is animated, in four steps of 0.1 seconds that overshoot less each time. The
  // height must already be right, so a picture that `PopOut` has shrunk needs its other axes
  // restored first.
  Sequence()
      .Append(Tween::ScaleX(picture, 1.4f, 0.1f).Ease(Ease::OutQuad))
      .Append(Tween::ScaleX(picture, 0.8f, 0.1f).Ease(Ease::OutQuad))
      .Append(Tween::ScaleX(picture, 1.2f, 0.1f).Ease(Ease::OutQuad))
      .Append(Tween::ScaleX(picture, 1, 0.1f).Ease(Ease::OutQuad));
}

void MarkMoves::PopOut(const Ref<Node>& picture, Ref<SceneObject> destroyed) {
  // Without a picture there is no animation whose end could trigger the destruction, so it happens
  // right away.
  if (!picture) {
    if (destroyed) destroyed->Destroy();
    return;
  }
  Tween::StopAll(picture);
  Sequence()
      .Append(Tween::Scale(picture, 1.4f, 0.15f).Ease(Ease::OutQuad))
      .Append(Tween::Scale(picture, 0, 0.3f).Ease(Ease::OutQuad))
      .OnComplete(picture.Get(), [destroyed] {
        if (destroyed) destroyed->Destroy();
      });
}

void MarkMoves::SetTouchable(const SceneObject& mark, bool touchable) {
  for (const Ref<BoxCollider>& box : mark.AllInChildren<BoxCollider>()) box->SetEnabled(touchable);
}

// --- Stars ------------------------------------------------------------------------------

void TaskStars::RefreshAll() {
  const Ref<MapManager> map = MapManager::Current();
  if (!map) return;
  for (const std::string& id : map->User()->GetTasks(TaskStatus::Active)) {
    const auto task = TaskConfig::Current().GetItem(id);
    // This also skips tasks whose star is still being loaded, because `Load` adds their entry at
    // once.
    if (!task || stars_.Has(id)) continue;
    const Ref<MapIndicatorObject> place = map->GetMapIndicatorObject(task->mapPoint);
    if (!place) {
      Log::Warning("The map has no place \"" + task->mapPoint + "\" for the task " + id);
      break;
    }
    Load(id, place->GetNode());
  }
  RefreshRedPoints();
}

void TaskStars::Load(const std::string& taskId, const Ref<Node>& place) {
  // The null entry marks the load as pending. Without it, another `RefreshAll` before the star
  // arrives would request a second one.
  stars_.Add(taskId, {});
  AssetSystem::Instance().InstantiateAsync(
      Consts::WorldUI_TaskPoint, place,
      [this, screen = Ref<Component>(screen_), taskId](Ref<SceneObject> star) {
        if (!star) return;
        // Destroy the star if its task was finished while the star was being loaded, or if the task already
        // has another star.
        const Ref<SceneObject>* const waiting = screen ? stars_.Find(taskId) : nullptr;
        if (!waiting || *waiting) return star->Destroy();
        AddStar(taskId, star);
      });
}

void TaskStars::AddStar(const std::string& taskId, Ref<SceneObject> star) {
  stars_.Set(taskId, star);
  // A star that arrives while the stars are hidden is put straight into the state in which
  // `HideAll` leaves the others: scale 0 and not touchable. `ShowAll` can then treat them all
  // alike.
  if (areShown_) {
    Play(*star, "StarAppear");
    MarkMoves::PopIn(Part(*star, "StarBg"));
  } else {
    MarkMoves::SetTouchable(*star, false);
    if (const Ref<Node> picture = Part(*star, "StarBg")) picture->SetLocalScale(0);
  }
  EventTriggerListener::Get(star)->onClick.Add(star.Get(), [taskId](Ref<SceneObject> tapped) {
    const Ref<MapMark> mark = tapped->Get<MapMark>();
    // The mark is checked at the time of the tap, since a button may have covered the star after
    // it was created. A star without a `MapMark` counts as seen.
    if (MapManager::IsTap() && !MapManager::IsBlocked() && (!mark || mark->IsSeen()))
      UISystem::Instance().ShowUI(std::make_shared<UIPanelData_MainLineTaskTip>(taskId));
  });
  RefreshRedPoints();
}

void TaskStars::RefreshRedPoints() const {
  for (const auto& [id, star] : stars_) {
    const auto task = star ? TaskConfig::Current().GetItem(id) : nullptr;
    if (!task) continue;
    const bool isPayable = CanComplete(*task);
    Show(Part(*star, "StarBg/RedPoint"), isPayable);
    // The glow isn't part of the picture that `HideAll` shrinks.
    Show(Part(*star, "RotateRoot"), isPayable && areShown_);
  }
}

void TaskStars::DestroyOld(const std::string& taskId) {
  const Ref<SceneObject>* const found = stars_.Find(taskId);
  if (!found) return;
  const Ref<SceneObject> star = *found;
  // The entry goes before the animation starts, so that `ShowAll` and `HideAll` no longer reach a
  // star that is disappearing. If the star is still being loaded, the missing entry makes the
  // callback in `Load` destroy it on arrival.
  stars_.Remove(taskId);
  if (!star) return;
  Show(Part(*star, "StarBg/RedPoint"), false);
  Show(Part(*star, "RotateRoot"), false);
  // The star exists for another 0.45 seconds while `PopOut` runs, and must not open the panel of
  // its task in that time.
  MarkMoves::SetTouchable(*star, false);
  Play(*star, "StarDisappear");
  MarkMoves::PopOut(Part(*star, "StarBg"), star);
}

void TaskStars::HideAll() {
  // Must be set before `RefreshRedPoints` below, which turns off the glow only if this is false.
  areShown_ = false;
  for (const auto& [id, star] : stars_) {
    if (!star) continue;
    MarkMoves::SetTouchable(*star, false);
    Play(*star, "StarDisappear");
    MarkMoves::PopOut(Part(*star, "StarBg"));
  }
  RefreshRedPoints();
}

void TaskStars::ShowAll() {
  areShown_ = true;
  for (const auto& [id, star] : stars_) {
    const Ref<Node> picture = star ? Part(*star, "StarBg") : Ref<Node>();
    if (!picture) continue;
    MarkMoves::SetTouchable(*star, true);
    // `PopOut` shrinks all three axes to 0, but `PopIn` animates only the width. Without this
    // reset the picture would stay flat and invisible.
    picture->SetLocalScale({0, 1, 1});
    Play(*star, "StarAppear");
    MarkMoves::PopIn(picture);
  }
  RefreshRedPoints();
}

std::vector<Area> TaskStars::OnScreen() const {
  std::vector<Area> seen;
  // Hidden stars take up no space as soon as `HideAll` is called, even while their pictures are
  // still shrinking.
  if (!areShown_) return seen;
  for (const auto& [id, star] : stars_)
    if (const Ref<MapMark> mark = star ? star->Get<MapMark>() : Ref<MapMark>(); mark && mark->IsSeen())
      seen.push_back(mark->OnScreen());
  return seen;
}

void TaskStars::Clear() {
  for (const auto& [id, star] : stars_)
    if (star) star->Destroy();
  // Loads that are still pending find no entry when they finish, and destroy their star unless the
  // same task has been added again.
  stars_.Clear();
}

}  // namespace tansy
