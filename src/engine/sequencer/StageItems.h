#pragma once

#include <string>

#include "engine/sequencer/TimelineItem.h"

namespace tansy {

class AudioClip;
class AudioSource;

// What scenes need of the stage itself. Particles, sounds and animators that play when they
// appear need nothing but an `ActivateEvent`.

/// Shows or hides an object; the actor without a target.
class ActivateEvent : public TimelineActorEvent {
 public:
  Ref<SceneObject> target;
  bool active = true;

  void Trigger(const Ref<SceneObject>& actor) override;
  void Reverse(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(ActivateEvent, TimelineItem, target, active)

 protected:
  bool IsLasting() const override { return true; }

 private:
  Ref<SceneObject> changed_;
  bool before_ = false;
};

/// Leads the actor's animator over to another state.
class AnimatorCrossFadeEvent : public TimelineActorEvent {
 public:
  std::string state;
  float seconds = 0.25f;
  int layer = -1;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(AnimatorCrossFadeEvent, TimelineItem, state, seconds, layer)
};

/// A place that other items aim at: an object of the scene by its path, or its own.
class TransformReference : public Component {
 public:
  std::string path;

  Ref<Node> Target() const;

  MEMBERS(TransformReference, path)
};

/// Plays a sound from its own object for as long as it lasts.
class AudioTrack : public TimelineActorAction {
 public:
  std::shared_ptr<const AudioClip> clip;
  float volume = 1;

  void Trigger(const Ref<SceneObject>& actor) override;
  void End(const Ref<SceneObject>& actor) override;

  HAS_MEMBERS(AudioTrack)

 private:
  Ref<AudioSource> source_;
};

}  // namespace tansy
