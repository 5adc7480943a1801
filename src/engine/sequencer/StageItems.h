#pragma once

#include <string>

#include "engine/sequencer/TimelineItem.h"

namespace tansy {

class AudioClip;
class AudioSource;

// Timeline items for common tasks. To start particles, sounds or animators that play when they become active,
// an `ActivateEvent` is enough.

/// Shows or hides `target`, or the actor if `target` is null.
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
  Ref<SceneObject> changedObject_;
  bool wasActive_ = false;
};

/// Cross-fades a layer of the actor's animator to another state. Layer -1 stands for layer 0, the lowest one.
class AnimatorCrossFadeEvent : public TimelineActorEvent {
 public:
  std::string state;
  float seconds = 0.25f;
  int layer = -1;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(AnimatorCrossFadeEvent, TimelineItem, state, seconds, layer)
};

/// A target for timeline items, such as the place that the camera moves to. The target is the scene object at
/// `path`. If `path` is empty, it is the object that has this component.
class TransformReference : public Component {
 public:
  std::string path;

  Ref<Node> Target() const;

  MEMBERS(TransformReference, path)
};

/// Plays a sound for the duration of the item.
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
