#include "engine/effects/Animated.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "base/RunState.h"
#include "engine/core/Clock.h"
#include "engine/core/Lifecycle.h"
#include "engine/ui/Interface.h"

namespace tansy {

namespace {

struct Visit {
  uint64_t order;
  Ref<Component> component;
  /// The component to advance. nullptr marks an entry that is about to be removed from the list.
  Animated* animated;
};

RunState<std::vector<Visit>> Visits;

}  // namespace

void Animated::Wake() {
  if (awake_) return;
  awake_ = true;
  Component& self = Self();
  Visits->push_back({Lifecycle::OrderOf(self), self, this});
}

void Animated::WakeAnew() {
  firstFrame_ = Clock::Frame();
  Wake();
}

void Interface::Animate(float seconds) {
  if (!Visits.Exists() || Visits->empty()) return;
  std::vector<Visit>& visits = *Visits;
  const auto isEarlier = [](const Visit& a, const Visit& b) { return a.order < b.order; };
  if (!std::is_sorted(visits.begin(), visits.end(), isEarlier))
    std::sort(visits.begin(), visits.end(), isEarlier);

  // An animation may wake others while it advances. They are added to the end of `visits`, where this loop
  // doesn't reach them, so they first advance in the next frame.
  const size_t count = visits.size();
  for (size_t i = 0; i < count; ++i) {
    const Visit visit = visits[i];
    bool goesOn = false;
    if (visit.component && visit.component->IsActive()) {
      Animated& animated = *visit.animated;
      const float passed = animated.unscaledTime_ ? Clock::UnscaledDt() : seconds;
      animated.waited_ += animated.firstFrame_ == Clock::Frame() ? 0 : passed;
      goesOn = true;
      // Frames don't have exactly equal lengths, so a frame that comes slightly too early counts, too.
      if (animated.waited_ * animated.framesPerSecond_ < 0.9f && animated.framesPerSecond_ > 0) continue;
      Lifecycle::CallGuarded(*visit.component, "Animate",
                             [&] { goesOn = animated.Animate(std::exchange(animated.waited_, 0)); });
    }
    if (goesOn) continue;
    if (visit.component) visit.animated->awake_ = false;
    visits[i].animated = nullptr;
  }
  std::erase_if(visits, [](const Visit& visit) { return !visit.animated; });
}

}  // namespace tansy
