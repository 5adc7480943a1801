/*
 * Builds a timeline of steps inside the run that a Sequence refers to. Append, Join, Insert and
 * the Call functions only choose a start time; Add does the checks, files the step and extends the
 * duration. Without a run, they return the sequence unchanged.
 */
#include "engine/tween/Sequence.h"

#include <algorithm>

#include "base/Errors.h"
#include "engine/tween/TweenRun.h"

namespace tansy {

Sequence::Sequence() : Tween(Tweens::New()) {
  run_->timeline = std::make_unique<TweenTimeline>();
  run_->ease = Easing::Of(tansy::Ease::Linear);
}

Sequence Sequence::Add(double start, Tween step) const {
  TweenRun* const run = step.run_.Get();
  if (!run || !run_ || run_->state == TweenRun::State::Ended) return *this;
  // The outer sequence read this one's length when it was added, and wouldn't notice later growth.
  if (run_->isStep) throw UsageError("A sequence gets all its steps before it joins another one.");
  if (run->isStep || run == run_.Get()) throw UsageError("A tween can be a step of one sequence only.");
  run->isStep = true;
  run->loops = std::max(run->loops, 1);
  Tweens::RequestCleanup();

  std::vector<TweenTimeline::Step>& steps = run_->timeline->steps;
  const auto later = [](double time, const TweenTimeline::Step& other) { return time < other.start; };
  // Keeps the steps sorted by start. Steps with equal starts stay in the order in which they were
  // added.
  steps.insert(std::upper_bound(steps.begin(), steps.end(), start, later), {start, run});
  run_->duration = std::max(run_->duration, start + run->Length());
  if (!run_->target) run_->target = run->target;
  return *this;
}

Sequence Sequence::Append(Tween step) const {
  if (!run_) return *this;
  // Must be stored before Add extends the duration, or Join would start after this step instead of
  // with it.
  run_->timeline->lastAppended = run_->duration;
  return Add(run_->duration, step);
}

Sequence Sequence::Join(Tween step) const { return run_ ? Add(run_->timeline->lastAppended, step) : *this; }
Sequence Sequence::Insert(float time, Tween step) const { return Add(time > 0 ? time : 0, step); }

Sequence Sequence::AppendPause(float seconds) const {
  if (!run_) return *this;
  // A Join after a pause therefore starts together with the pause.
  run_->timeline->lastAppended = run_->duration;
  run_->duration += seconds > 0 ? seconds : 0;
  return *this;
}

Sequence Sequence::Call(Delegate<> handler) const {
  return Append(Tween(Tweens::New()).OnComplete(std::move(handler)));
}
Sequence Sequence::CallAt(float time, Delegate<> handler) const {
  return Insert(time, Tween(Tweens::New()).OnComplete(std::move(handler)));
}

}  // namespace tansy
