#include "engine/tween/Tweens.h"

#include <memory>

#include "base/RunState.h"
#include "engine/core/Clock.h"
#include "engine/tween/TweenRun.h"

namespace tansy {

namespace {

struct TweenStore {
  /// The memory of all tweens. It grows by whole blocks, so that tweens keep their addresses: a tween may
  /// create others while it is being updated.
  std::vector<std::unique_ptr<TweenRun[]>> blocks;
  std::vector<TweenRun*> free;
  std::vector<TweenRun*> running;
  std::vector<TweenRun*> ended;
  bool someLeft = false;
};

constexpr size_t BlockSize = 256;

RunState<TweenStore> Store;

/// Makes the tween's memory available for new tweens. Also destroys the tween's callbacks, so it must not be
/// called while one of them runs.
void Free(TweenRun& run) {
  if (run.timeline)
    for (const TweenTimeline::Step& step : run.timeline->steps) Free(*step.run);
  std::destroy_at(&run);
  std::construct_at(&run);
  Store->free.push_back(&run);
}

void TidyUp() {
  Store->someLeft = false;
  std::vector<TweenRun*>& running = Store->running;
  size_t count = 0;
  for (TweenRun* run : running) {
    if (run->isStep) continue;
    if (run->state == TweenRun::State::Ended)
      Store->ended.push_back(run);
    else
      running[count++] = run;
  }
  running.resize(count);
  for (TweenRun* run : Store->ended) Free(*run);
  Store->ended.clear();
}

}  // namespace

void Tweens::Advance(float seconds, float unscaledSeconds) {
  if (!Store.Exists()) return;
  const std::vector<TweenRun*>& running = Store->running;
  const uint32_t frame = static_cast<uint32_t>(Clock::Frame());
  for (size_t i = 0, count = running.size(); i < count; ++i) {
    TweenRun& run = *running[i];
    if (run.isStep) continue;
    if (run.state == TweenRun::State::Playing && run.frame != frame) {
      run.MoveTo(run.time + (run.unscaled ? unscaledSeconds : seconds), TweenRun::Notify::All);
      run.FinishIfComplete();
    } else if (run.state == TweenRun::State::Paused && run.IsOrphaned()) {
      run.End(TweenRun::Notify::None);
    }
  }
  if (Store->someLeft) TidyUp();
}

TweenRun& Tweens::New() {
  std::vector<TweenRun*>& free = Store->free;
  if (free.empty()) {
    TweenRun* const block = Store->blocks.emplace_back(std::make_unique<TweenRun[]>(BlockSize)).get();
    for (size_t i = BlockSize; i-- > 0;) free.push_back(block + i);
  }
  TweenRun& run = *free.back();
  free.pop_back();
  run.frame = static_cast<uint32_t>(Clock::Frame());
  Store->running.push_back(&run);
  return run;
}

const std::vector<TweenRun*>& Tweens::Running() { return Store->running; }
void Tweens::RequestCleanup() { Store->someLeft = true; }

}  // namespace tansy
