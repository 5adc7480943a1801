#pragma once

#include <utility>

#include "engine/sequencer/Timeline.h"

namespace tansy {

/// The base class of events that pause the cut scene until something has happened, such as a tap. When it has
/// happened, the subclass calls `End`.
template <class... Who>
class TimelineSpringEvent : public TimelineEvent<Who...> {
 public:
  /// Whether the cut scene is paused while the event is running.
  bool WillPause = true;

  void Initialize(Who... who) override {
    if constexpr (sizeof...(Who) > 0) Actor = {who...};
    _isRunning = false;
  }
  void Trigger(Who...) final {
    if (!CanTrigger()) return;
    Timeline& scene = this->GetTimeline();
    // While the cut scene is being skipped or replayed, it isn't paused.
    const bool waits = scene.PlayState() == Timeline::State::Playing;
    if (waits && WillPause) scene.Pause();
    _isRunning = true;
    OnTrigger();
    if (!waits && _isRunning) End();
  }
  void End() {
    // Resume the cut scene only if this event has paused it. If something else has, it must stay paused.
    if (std::exchange(_isRunning, false) && WillPause) this->GetTimeline().Resume();
    OnEnd();
  }
  void Skip(Who...) override {
    if (_isRunning) End();
  }
  /// Ends the event together with the cut scene.
  void Stop(Who...) override {
    if (_isRunning) End();
  }
  void Reverse(Who...) override {
    if (_isRunning) End();
    OnReverse();
  }
  bool IsRunning() const { return _isRunning; }

  DERIVED_MEMBERS(TimelineSpringEvent, TimelineItem, WillPause)

 protected:
  virtual bool CanTrigger() { return true; }
  virtual void OnTrigger() = 0;
  virtual void OnEnd() {}
  virtual void OnReverse() {}

  /// The actor that the event was triggered for; null for events without an actor.
  Ref<SceneObject> Actor;

 private:
  bool _isRunning = false;
};

using TimelineGlobalSpringEvent = TimelineSpringEvent<>;
using TimelineActorSpringEvent = TimelineSpringEvent<const Ref<SceneObject>&>;

}  // namespace tansy
