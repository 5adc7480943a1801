#include "engine/routines/Calls.h"

#include <algorithm>
#include <vector>

#include "base/RunState.h"
#include "engine/core/Clock.h"
#include "engine/core/Lifecycle.h"

namespace tansy {

namespace {

struct Call {
  double due;
  float interval;
  int64_t frame;
  Ref<Component> owner;
  std::function<void()> run;
};

/// The scheduled calls, sorted by time. Calls with equal times keep the order of scheduling.
RunState<std::vector<Call>> Waiting;

void Insert(Call call) {
  const auto place = std::upper_bound(Waiting->begin(), Waiting->end(), call.due,
                                      [](double due, const Call& other) { return due < other.due; });
  Waiting->insert(place, std::move(call));
}

}  // namespace

void Calls::Later(Component& owner, float seconds, std::function<void()> call) {
  Every(owner, seconds, 0, std::move(call));
}

void Calls::Every(Component& owner, float first, float interval, std::function<void()> call) {
  // NaN counts as 0: in the sorted list it would block all calls behind it.
  Insert({Clock::Time() + (first > 0 ? first : 0), interval, Clock::Frame(), owner, std::move(call)});
}

void Calls::CancelOf(Component& owner) {
  std::erase_if(*Waiting, [&owner](const Call& call) { return call.owner == &owner; });
}

void Calls::RunFrame() {
  if (!Waiting.Exists()) return;
  const double now = Clock::Time();
  for (size_t i = 0; i < Waiting->size() && (*Waiting)[i].due <= now;) {
    // A call that was scheduled in this frame waits for the next one.
    if ((*Waiting)[i].frame == Clock::Frame()) {
      ++i;
      continue;
    }
    Call call = std::move((*Waiting)[i]);
    Waiting->erase(Waiting->begin() + static_cast<std::ptrdiff_t>(i));
    if (!call.owner) continue;
    const std::function<void()> run = call.run;
    if (call.interval > 0) {
      // If a long frame spanned several intervals, the next frame makes up for one missed call. The others
      // are dropped.
      call.due = std::max(call.due + call.interval, now);
      call.frame = Clock::Frame();
      const Ref<Component> owner = call.owner;
      Insert(std::move(call));
      Lifecycle::CallGuarded(*owner, "CallEvery", run);
    } else {
      Lifecycle::CallGuarded(*call.owner, "CallLater", run);
    }
    i = 0;
  }
}

}  // namespace tansy
