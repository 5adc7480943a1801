#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

class Timeline;

/// Something that happens in a scene at its time: a component below the scene's timeline. Items for
/// an actor stand below his track.
class TimelineItem : public Component {
 public:
  /// Seconds from the beginning of the scene.
  float time = 0;
  /// Whoever skips the scene still sees the items without this.
  bool skippable = true;

  /// The timeline that it belongs to.
  Timeline& Scene() const;

  MEMBERS(TimelineItem, time, skippable)

 protected:
  /// Whether something is different after the scene because of it. It then also runs when the
  /// player skips over it.
  virtual bool IsLasting() const { return false; }

 private:
  friend class Timeline;
  using Actor = const Ref<SceneObject>&;
  // What the timeline tells it.
  virtual void Prepare(Actor actor) = 0;
  virtual void Fire(Actor actor) = 0;
  virtual void Leap(Actor actor) = 0;
  virtual void Leave(Actor actor) = 0;
  virtual void Rewind(Actor actor) = 0;
  // For those that last a while.
  virtual float Length() const { return 0; }
  virtual void Pass(float /*sinceBegin*/, float /*seconds*/, Actor) {}
  virtual void Complete(Actor) {}
  virtual void RewindEnd(Actor) {}

  Ref<Timeline> timeline_;
};

/// Happens at one moment. The types in brackets are what each call gets: nothing or the actor.
template <class... Who>
class TimelineEvent : public TimelineItem {
 public:
  virtual void Trigger(Who... who) = 0;
  /// The timeline ran backwards past it, as it does when it is stopped before its end.
  virtual void Reverse(Who...) {}
  /// The player skips what is under way.
  virtual void Skip(Who...) {}
  /// The scene ends, whether this has happened or not.
  virtual void Stop(Who...) {}
  /// Right before the scene begins.
  virtual void Initialize(Who...) {}

 private:
  using Actor = const Ref<SceneObject>&;
  void Tell(void (TimelineEvent::*call)(Who...), [[maybe_unused]] Actor actor) {
    if constexpr (sizeof...(Who) == 0)
      (this->*call)();
    else
      (this->*call)(actor);
  }
  void Prepare(Actor actor) final { Tell(&TimelineEvent::Initialize, actor); }
  void Fire(Actor actor) final { Tell(&TimelineEvent::Trigger, actor); }
  void Leap(Actor actor) final { Tell(&TimelineEvent::Skip, actor); }
  void Leave(Actor actor) final { Tell(&TimelineEvent::Stop, actor); }
  void Rewind(Actor actor) final { Tell(&TimelineEvent::Reverse, actor); }
};

/// Lasts `duration` seconds.
template <class... Who>
class TimelineAction : public TimelineItem {
 public:
  float duration = 0;

  virtual void Trigger(Who... who) = 0;
  /// In each frame, with the seconds since its beginning and since the last frame.
  virtual void UpdateTime(Who... who, float time, float frameTime) { SetTime(who..., time, frameTime); }
  virtual void End(Who...) {}
  virtual void Stop(Who... who) { End(who...); }
  virtual void Initialize(Who...) {}
  /// The play head was set within it.
  virtual void SetTime(Who..., float /*time*/, float /*frameTime*/) {}
  // The timeline ran backwards past its beginning and its end.
  virtual void ReverseTrigger(Who...) {}
  virtual void ReverseEnd(Who...) {}

  DERIVED_MEMBERS(TimelineAction, TimelineItem, duration)

 private:
  using Actor = const Ref<SceneObject>&;
  template <class... More>
  void Tell(void (TimelineAction::*call)(Who..., More...), [[maybe_unused]] Actor actor, More... more) {
    if constexpr (sizeof...(Who) == 0)
      (this->*call)(more...);
    else
      (this->*call)(actor, more...);
  }
  void Prepare(Actor actor) final { Tell(&TimelineAction::Initialize, actor); }
  void Fire(Actor actor) final { Tell(&TimelineAction::Trigger, actor); }
  void Leap(Actor) final {}
  void Leave(Actor actor) final { Tell(&TimelineAction::Stop, actor); }
  void Rewind(Actor actor) final { Tell(&TimelineAction::ReverseTrigger, actor); }
  void RewindEnd(Actor actor) final { Tell(&TimelineAction::ReverseEnd, actor); }
  float Length() const final { return duration; }
  void Pass(float sinceBegin, float seconds, Actor actor) final {
    Tell<float, float>(&TimelineAction::UpdateTime, actor, sinceBegin, seconds);
  }
  void Complete(Actor actor) final { Tell(&TimelineAction::End, actor); }
};

using TimelineGlobalEvent = TimelineEvent<>;
using TimelineActorEvent = TimelineEvent<const Ref<SceneObject>&>;
using TimelineGlobalAction = TimelineAction<>;
using TimelineActorAction = TimelineAction<const Ref<SceneObject>&>;

}  // namespace tansy
