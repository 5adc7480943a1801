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
  changed_ = target ? target : actor;
  if (!changed_) return;
  before_ = changed_->ActiveSelf();
  changed_->SetActive(active);
}

void ActivateEvent::Reverse(const Ref<SceneObject>&) {
  if (changed_) changed_->SetActive(before_);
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
  if (!source_) source_ = Object().Add<AudioSource>();
  source_->SetVolume(volume);
  source_->SetClip(clip);
  source_->Play();
}

void AudioTrack::End(const Ref<SceneObject>&) {
  if (source_) source_->Stop();
}

}  // namespace tansy
