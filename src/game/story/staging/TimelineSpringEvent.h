#pragma once

#include <utility>

#include "engine/sequencer/Timeline.h"

namespace tansy {

/// The base of events that pause the scene until something has happened. Subclasses call `End` when it has.
template <class... Who>
class TimelineSpringEvent : public TimelineEvent<Who...> {
 public:
  /// Whether the scene is paused while the event is running.
  bool WillPause = true;

  void Initialize(Who... who) override {
    if constexpr (sizeof...(Who) > 0) Actor = {who...};
    _isRunning = false;
  }
  void Trigger(Who...) final {
    if (!CanTrigger()) return;
    Timeline& scene = this->Scene();
    // A scene that is skipped or replayed doesn't pause.
    const bool waits = scene.PlayState() == Timeline::State::Playing;
    if (waits && WillPause) scene.Pause();
    _isRunning = true;
    OnTrigger();
    if (!waits && _isRunning) End();
  }
  void End() {
    // If the event isn't running, the scene may be paused by something else.
    if (std::exchange(_isRunning, false) && WillPause) this->Scene().Resume();
    OnEnd();
  }
  void Skip(Who...) override {
    if (_isRunning) End();
  }
  /// Ends the event together with the scene.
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

  /// Null for events without an actor.
  Ref<SceneObject> Actor;

 private:
  bool _isRunning = false;
};

using TimelineGlobalSpringEvent = TimelineSpringEvent<>;
using TimelineActorSpringEvent = TimelineSpringEvent<const Ref<SceneObject>&>;

}  // namespace tansy
