#pragma once

#include <utility>

#include "engine/sequencer/Timeline.h"

namespace tansy {

/// An event that the scene waits for. It calls `End` itself when its condition is met.
template <class... Who>
class TimelineSpringEvent : public TimelineEvent<Who...> {
 public:
  /// Off: the scene goes on meanwhile.
  bool WillPause = true;

  void Initialize(Who... who) override {
    if constexpr (sizeof...(Who) > 0) Actor = {who...};
    _isRunning = false;
  }
  void Trigger(Who...) final {
    if (!CanTrigger()) return;
    Timeline& scene = this->Scene();
    // Whoever skips or replays the scene waits for nothing.
    const bool waits = scene.PlayState() == Timeline::State::Playing;
    if (waits && WillPause) scene.Pause();
    _isRunning = true;
    OnTrigger();
    if (!waits && _isRunning) End();
  }
  void End() {
    // Somebody else may have paused the scene since.
    if (std::exchange(_isRunning, false) && WillPause) this->Scene().Resume();
    OnEnd();
  }
  void Skip(Who...) override {
    if (_isRunning) End();
  }
  /// A scene that ends leaves nothing open.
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

  /// None for an event without one.
  Ref<SceneObject> Actor;

 private:
  bool _isRunning = false;
};

using TimelineGlobalSpringEvent = TimelineSpringEvent<>;
using TimelineActorSpringEvent = TimelineSpringEvent<const Ref<SceneObject>&>;

}  // namespace tansy
