#include "engine/tween/Tween.h"

#include "base/Errors.h"
#include "engine/tween/TweenRun.h"

namespace tansy {

namespace {

/// Throws if the tween is a step of a sequence. Its delay and loops can't change any more, since the sequence
/// has already used them to calculate its duration.
void CheckIsFree(const TweenRun& run) {
  if (run.isStep) throw UsageError("The delay and the loops of a step are set before it joins its sequence.");
}

/// Stops the steps of a sequence that change the component with the id `target`. Returns true if it has
/// stopped all steps that were left.
bool StopStepsOf(const TweenRun& sequence, uint64_t target) {
  bool hasStopped = false, hasOthers = false;
  for (size_t i = 0; i < sequence.timeline->steps.size(); ++i) {
    TweenRun& run = *sequence.timeline->steps[i].run;
    if (run.state == TweenRun::State::Ended) continue;
    const bool stops = run.timeline ? StopStepsOf(run, target) : run.target.Id() == target;
    if (stops) run.End(TweenRun::Notify::All);
    (stops ? hasStopped : hasOthers) = true;
  }
  return hasStopped && !hasOthers;
}

}  // namespace

Tween::Tween(TweenRun& run) : run_(run) {}

// --- Options -----------------------------------------------------------------------

Tween Tween::Ease(tansy::Ease ease) const {
  if (run_ && ease != tansy::Ease::Default) run_->ease = Easing::Of(ease);
  return *this;
}

Tween Tween::Ease(Curve curve) const {
  if (!run_ || curve.Empty()) return *this;
  run_->Extras().curve = std::move(curve);
  run_->ease = nullptr;
  return *this;
}

Tween Tween::Delay(float seconds) const {
  if (!run_) return *this;
  CheckIsFree(*run_);
  run_->delay = seconds > 0 ? seconds : 0;
  return *this;
}

Tween Tween::Loops(int count, Loop loop) const {
  if (!run_) return *this;
  CheckIsFree(*run_);
  run_->loops = count < 0 ? -1 : std::max(count, 1);
  run_->loop = loop;
  return *this;
}

Tween Tween::Relative() const {
  if (!run_ || std::exchange(run_->relative, true)) return *this;
  if (run_->start != TweenRun::Start::Known || !run_->property) return *this;
  // `From` was called before `Relative`. So `from` holds the value that the caller gave, and `to` the value
  // that the property had. The caller's value is meant as an offset, so add it to the property's value.
  run_->from += run_->to;
  run_->property->Write(*run_->target, run_->from);
  return *this;
}

Tween Tween::From() const {
  if (run_) run_->StartFromGiven();
  return *this;
}

Tween Tween::Id(std::string id) const {
  if (run_) run_->Extras().id = std::move(id);
  return *this;
}

Tween Tween::Unscaled() const {
  if (run_) run_->unscaled = true;
  return *this;
}

Tween Tween::KeepAfterEnd() const {
  if (run_) run_->kept = true;
  return *this;
}

Tween Tween::OnComplete(Delegate<> handler) const {
  if (run_) run_->Extras().completed.Add(std::move(handler));
  return *this;
}

Tween Tween::OnStopped(Delegate<> handler) const {
  if (run_) run_->Extras().stopped.Add(std::move(handler));
  return *this;
}

void Tween::SetTarget(Ref<Component> target) const { run_->target = target; }

// --- Control -------------------------------------------------------------------------

void Tween::Stop() const {
  if (run_) run_->End(TweenRun::Notify::All);
}

void Tween::Complete() const {
  TweenRun* const run = run_.Get();
  if (!run) return;
  if (run->loops < 0) return Stop();
  // A callback of the tween, called by MoveTo, may call `Complete` again.
  if (std::exchange(run->completing, true)) return;
  run->MoveTo(run->Length(), TweenRun::Notify::Own);
  run->FinishIfComplete();
  run->completing = false;
}

void Tween::Pause() const {
  if (run_ && run_->state == TweenRun::State::Playing) run_->state = TweenRun::State::Paused;
}

void Tween::Play() const {
  if (run_ && run_->state == TweenRun::State::Paused) run_->state = TweenRun::State::Playing;
}

void Tween::Rewind() const {
  TweenRun* const run = run_.Get();
  if (!run) return;
  run->MoveTo(TweenTimeline::Outside, TweenRun::Notify::None);
  run->time = 0;
  Pause();
}

bool Tween::IsPlaying() const { return run_ && run_->state == TweenRun::State::Playing && !run_->complete; }
bool Tween::IsComplete() const { return run_ && run_->complete; }
float Tween::LoopDuration() const { return run_ ? static_cast<float>(run_->duration) : 0; }

void Tween::StopAll(Ref<Component> target) {
  if (!target) return;
  ForEachTween([id = target.Id()](TweenRun& run) {
    // Without any steps left, a sequence still runs for its duration, because its handlers have to be called
    // at its end. Only a sequence that repeats forever is stopped.
    if (run.timeline ? StopStepsOf(run, id) && run.loops < 0 : run.target.Id() == id)
      run.End(TweenRun::Notify::All);
  });
}

void Tween::StopById(std::string_view id) {
  ForEachTween([id](TweenRun& run) {
    if (run.extras && run.extras->id == id) run.End(TweenRun::Notify::All);
  });
}

}  // namespace tansy
