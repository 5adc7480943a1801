/*
 * Applies one change of look to a whole tree of objects: sorting, skeletal animation, particles or
 * opacity. The sorting functions change only the first match of a search, the animation functions
 * loop over all matches, and the particle and opacity functions call themselves for each child
 * node. A null object is ignored, so callers need no check of their own. The random functions
 * stand apart and draw from a generator that belongs to the calling thread.
 */
#include "toolkit/utils/CustomExtension.h"

#include <thread>

#include "base/Log.h"
#include "engine/core/Clock.h"
#include "engine/effects/Particles.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Canvas.h"

namespace tansy {

// The generator lives only as long as the calling thread, so the reference must not be stored or
// handed to another thread.
ThreadSafeRandom::Generator& ThreadSafeRandom::ThisThreadsRandom() {
  // The seed contains the thread's id, because two threads may start at the same moment.
  static thread_local Generator local(
      static_cast<uint32_t>(static_cast<uint64_t>(Clock::RealTime() * 1000) * 31 +
                            std::hash<std::thread::id>()(std::this_thread::get_id())));
  return local;
}

// The counter rises before the draw, so the bound is at least 1: the first call asks for Next(1),
// which can only give 0, and the third for Next(3), which gives 0 to 2.
int CustomExtension::GetRandomInt() { return ThreadSafeRandom::ThisThreadsRandom().Next(++*_flag); }

// --- Order -----------------------------------------------------------------------

void CustomExtension::SetSortingLayer(Ref<SceneObject> target, std::string_view sName) {
  if (!target) return;
  if (const Ref<SkeletalAnim> figure = target->GetInChildren<SkeletalAnim>())
    figure->SetSortingLayer(std::string(sName));
  if (const Ref<SpriteRenderer> sprite = target->GetInChildren<SpriteRenderer>())
    sprite->SetSortingLayer(std::string(sName));
}
void CustomExtension::SetSortingLayer(Ref<Component> target, std::string_view sName) {
  // The component only serves to find its object. The search starts there, so the renderer that
  // changes need not be the component passed in.
  if (target) SetSortingLayer(Ref<SceneObject>(target->Object()), sName);
}
void CustomExtension::SetSortingOrder(Ref<SceneObject> target, int order) {
  if (const Ref<SkeletalAnim> figure = target ? target->GetInChildren<SkeletalAnim>() : Ref<SkeletalAnim>())
    figure->SetSortingOrder(order);
}
std::string CustomExtension::GetSortingLayer(Ref<SceneObject> target) {
  // Looks at skeletal animations only. An object that has just a sprite gives an empty text, even
  // after SetSortingLayer has changed that sprite.
  const Ref<SkeletalAnim> figure = target ? target->GetInChildren<SkeletalAnim>() : Ref<SkeletalAnim>();
  return figure ? figure->SortingLayer() : "";
}

// --- Skeletal animations ------------------------------------------------------------

void CustomExtension::InitSkeletalAnim(Ref<SceneObject> go, const std::string& skinName,
                                       const std::string& animName, bool loop) {
  if (!go) return;
  for (const Ref<SkeletalAnim>& figure : go->AllInChildren<SkeletalAnim>()) {
    if (!skinName.empty()) figure->SetSkin(skinName);
    figure->SetLoop(loop);
    if (!animName.empty()) figure->Play(0, animName, loop);
    figure->Advance(0);
  }
}

void CustomExtension::ShowSkeletalAnim(Ref<SceneObject> go, const std::string& animName, bool loop,
                                       float startTime) {
  if (!go) return;
  for (const Ref<SkeletalAnim>& figure : go->AllInChildren<SkeletalAnim>()) {
    // Tracks and pose are reset before Play, so that nothing the previous animation moved stays in
    // place where the new one doesn't set it. Unlike in InitSkeletalAnim, an empty name is passed
    // on to Play.
    figure->ClearTracks();
    figure->SetLoop(loop);
    figure->SetToSetupPose();
    figure->Play(0, animName, loop);
    figure->Advance(startTime);
  }
}

// --- Particles -----------------------------------------------------------------------

void CustomExtension::PlayParticle(Ref<SceneObject> target) {
  if (!target) return;
  if (const Ref<Particles> particles = target->Get<Particles>()) {
    particles->Play();
    Log::Info("Warning;CustomExtension PlayParticle");
    // StopParticle switches emission off, so it has to be switched on again here for a stopped
    // effect to emit when it is replayed.
    particles->SetEmitting(true);
  }
  // Runs even if this object has no particles itself, so that effects further down the tree are
  // reached.
  for (Node* child : target->GetNode().ChildList()) PlayParticle(child->Object());
}

void CustomExtension::StopParticle(Ref<SceneObject> target) {
  if (!target) return;
  if (const Ref<Particles> particles = target->Get<Particles>()) {
    particles->SetEmitting(false);
    particles->Stop();
  }
  for (Node* child : target->GetNode().ChildList()) StopParticle(child->Object());
}

// --- Opacity -------------------------------------------------------------------------

void CustomExtension::SetSceneObjectAlpha(Ref<SceneObject> go, float alpha, bool ignoreCanvasGroup) {
  if (!go) return;
  const auto fade = [alpha](const auto& renderer) {
    if (renderer) renderer->SetAlpha(alpha);
    return renderer.Exists();
  };
  // The chain ends at the first component that exists, so at most one of the three changes per
  // object, in this order of preference.
  fade(go->Get<SkeletalAnim>()) || fade(go->Get<SpriteRenderer>()) || fade(go->Get<WorldText>());
  const Ref<CanvasGroup> group = ignoreCanvasGroup ? Ref<CanvasGroup>() : go->Get<CanvasGroup>();
  if (group) group->SetAlpha(alpha);
  // Once a group is set, the groups below it are left alone. If nested groups multiply their
  // alpha, as is usual, 0.5 inside 0.5 would show as 0.25. The flag only travels downwards, so a
  // sibling branch still sets its own topmost group.
  for (Node* child : go->GetNode().ChildList())
    SetSceneObjectAlpha(child->Object(), alpha, ignoreCanvasGroup || group);
}

}  // namespace tansy
