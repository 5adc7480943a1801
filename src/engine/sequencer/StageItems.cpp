/*
 * Carries out ready-made timeline items that switch an object, cross-fade an animator or play a
 * sound, and looks up targets by path. Items that later undo or end their effect keep what Trigger
 * acted on in a field, so that Reverse and End reach the same object.
 */
#include "engine/sequencer/StageItems.h"

#include "base/Log.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Scene.h"
#include "engine/effects/Animator.h"

namespace tansy {

COMPONENT(ActivateEvent)
COMPONENT(AnimatorCrossFadeEvent)
COMPONENT(TransformReference)
COMPONENT(AudioTrack)
DERIVED_MEMBERS_OF(AudioTrack, TimelineActorAction, clip, volume)

void ActivateEvent::Trigger(const Ref<SceneObject>& actor) {
  changedObject_ = target ? target : actor;
  if (!changedObject_) return;
  // Read before SetActive, or Reverse would restore the new state instead of the old one.
  wasActive_ = changedObject_->ActiveSelf();
  changedObject_->SetActive(active);
}

void ActivateEvent::Reverse(const Ref<SceneObject>&) {
  if (changedObject_) changedObject_->SetActive(wasActive_);
}

void AnimatorCrossFadeEvent::Trigger(const Ref<SceneObject>& actor) {
  const Ref<Animator> animator = actor ? actor->GetInChildren<Animator>() : Ref<Animator>();
  if (!animator) return;
  if (!animator->Has(state))
    Log::Warning(Object().Path() + ", AnimatorCrossFadeEvent: the animator of " + actor->Name() +
                 " has no state \"" + state + "\"; nothing moves");
  animator->CrossFade(state, seconds, layer);
}

Ref<Node> TransformReference::Target() const {
  if (path.empty()) return GetNode();
  const Ref<SceneObject> found = Scene::Find(path);
  return found ? Ref<Node>(found->GetNode()) : Ref<Node>();
}

void AudioTrack::Trigger(const Ref<SceneObject>&) {
  source_ = Get<AudioSource>();
  // The added source stays on the object, so a later Trigger can find it instead of adding
  // another.
  if (!source_) source_ = Object().Add<AudioSource>();
  source_->SetVolume(volume);
  source_->SetClip(clip);
  source_->Play();
}

void AudioTrack::End(const Ref<SceneObject>&) {
  if (source_) source_->Stop();
}

}  // namespace tansy
