#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

class Timeline;

/// Something that happens at a certain time in a cut scene: a component on the object of the Timeline or
/// below it. Items that change an actor are placed below the ActorTrack that names the actor.
class TimelineItem : public Component {
 public:
  /// Seconds from the beginning of the cut scene.
  float time = 0;
  /// If false, the item is played even if the player skips the cut scene.
  bool skippable = true;

  /// Returns the timeline that plays the item. Only valid once the cut scene has begun.
  Timeline& GetTimeline() const;

  MEMBERS(TimelineItem, time, skippable)

 protected:
  /// Whether the item changes something that remains after the cut scene. Such an item also runs when the
  /// player skips over it.
  virtual bool IsLasting() const { return false; }

 private:
  friend class Timeline;
  using Actor = const Ref<SceneObject>&;
  // Called by the timeline: `CallSkip` when the player skips a part of the cut scene, `CallStop` at the
  // scene's end. TimelineEvent and TimelineAction implement these functions by calling the ones that items
  // override, such as `Trigger`.
  virtual void CallInitialize(Actor actor) = 0;
  virtual void CallTrigger(Actor actor) = 0;
  virtual void CallSkip(Actor actor) = 0;
  virtual void CallStop(Actor actor) = 0;
  virtual void CallReverse(Actor actor) = 0;
  // Only TimelineAction overrides the following functions, since its items take time.
  virtual float Length() const { return 0; }
  virtual void CallUpdateTime(float /*sinceBegin*/, float /*seconds*/, Actor) {}
  virtual void CallEnd(Actor) {}
  virtual void CallReverseEnd(Actor) {}

  Ref<Timeline> timeline_;
};

/// An item that happens at a single moment. `Who` is the type of the actor that each callback receives; empty
/// for items without an actor. The callbacks receive null if the actor isn't found in the scene.
template <class... Who>
class TimelineEvent : public TimelineItem {
 public:
  virtual void Trigger(Who... who) = 0;
  /// Called when the timeline runs backwards past the item, for example because the cut scene was stopped
  /// before its end. Not called if the item hasn't run.
  virtual void Reverse(Who...) {}
  /// Called on all items when the player skips a part of the cut scene. Override it to end what the item has
  /// started, such as an animation.
  virtual void Skip(Who...) {}
  /// Called when the cut scene ends, whether the item has run or not.
  virtual void Stop(Who...) {}
  /// Called right before the cut scene begins.
  virtual void Initialize(Who...) {}

 private:
  using Actor = const Ref<SceneObject>&;
  void CallWithActor(void (TimelineEvent::*call)(Who...), [[maybe_unused]] Actor actor) {
    if constexpr (sizeof...(Who) == 0)
      (this->*call)();
    else
      (this->*call)(actor);
  }
  void CallInitialize(Actor actor) final { CallWithActor(&TimelineEvent::Initialize, actor); }
  void CallTrigger(Actor actor) final { CallWithActor(&TimelineEvent::Trigger, actor); }
  void CallSkip(Actor actor) final { CallWithActor(&TimelineEvent::Skip, actor); }
  void CallStop(Actor actor) final { CallWithActor(&TimelineEvent::Stop, actor); }
  void CallReverse(Actor actor) final { CallWithActor(&TimelineEvent::Reverse, actor); }
};

/// An item that lasts `duration` seconds.
template <class... Who>
class TimelineAction : public TimelineItem {
 public:
  float duration = 0;

  virtual void Trigger(Who... who) = 0;
  /// Called in each frame while the item runs. `time` is the number of seconds since the item began,
  /// `frameTime` the number of seconds since the last frame.
  virtual void UpdateTime(Who... who, float time, float frameTime) { SetTime(who..., time, frameTime); }
  /// Called when the item's time is over.
  virtual void End(Who...) {}
  /// Called when the cut scene ends, whether the item has run or not. By default, calls `End`, even if it was
  /// called before.
  virtual void Stop(Who... who) { End(who...); }
  virtual void Initialize(Who...) {}
  /// Called by UpdateTime with the same values. Override either this function or UpdateTime.
  virtual void SetTime(Who..., float /*time*/, float /*frameTime*/) {}
  // Called when the timeline runs backwards past the item's beginning or end. Not called if the item hasn't
  // run.
  virtual void ReverseTrigger(Who...) {}
  virtual void ReverseEnd(Who...) {}

  DERIVED_MEMBERS(TimelineAction, TimelineItem, duration)

 private:
  using Actor = const Ref<SceneObject>&;
  template <class... More>
  void CallWithActor(void (TimelineAction::*call)(Who..., More...), [[maybe_unused]] Actor actor,
                     More... more) {
    if constexpr (sizeof...(Who) == 0)
      (this->*call)(more...);
    else
      (this->*call)(actor, more...);
  }
  void CallInitialize(Actor actor) final { CallWithActor(&TimelineAction::Initialize, actor); }
  void CallTrigger(Actor actor) final { CallWithActor(&TimelineAction::Trigger, actor); }
  void CallSkip(Actor) final {}
  void CallStop(Actor actor) final { CallWithActor(&TimelineAction::Stop, actor); }
  void CallReverse(Actor actor) final { CallWithActor(&TimelineAction::ReverseTrigger, actor); }
  void CallReverseEnd(Actor actor) final { CallWithActor(&TimelineAction::ReverseEnd, actor); }
  float Length() const final { return duration; }
  void CallUpdateTime(float sinceBegin, float seconds, Actor actor) final {
    CallWithActor<float, float>(&TimelineAction::UpdateTime, actor, sinceBegin, seconds);
  }
  void CallEnd(Actor actor) final { CallWithActor(&TimelineAction::End, actor); }
};

using TimelineGlobalEvent = TimelineEvent<>;
using TimelineActorEvent = TimelineEvent<const Ref<SceneObject>&>;
using TimelineGlobalAction = TimelineAction<>;
using TimelineActorAction = TimelineAction<const Ref<SceneObject>&>;

}  // namespace tansy
