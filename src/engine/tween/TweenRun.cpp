#include "engine/tween/TweenRun.h"

#include <algorithm>
#include <cmath>

#include "base/Guard.h"
#include "engine/core/Lifecycle.h"

namespace tansy {

namespace {

/// The sum of many frame times has a rounding error. If less than this many seconds are missing to the end of
/// a tween, the end counts as reached.
constexpr double Hair = 1e-6;

Vec4 ShortWay(const Vec4& turn) {
  return {std::remainder(turn.x, 360.0f), std::remainder(turn.y, 360.0f), std::remainder(turn.z, 360.0f), 0};
}

}  // namespace

// --- One value -------------------------------------------------------------------

void TweenRun::MoveTo(double moment, Notify notify) {
  if (state == State::Ended) return;
  if (IsOrphaned()) return End(Notify::None);
  const double length = Length();
  time = moment >= length - Hair ? length : moment;
  const double running = time - delay;
  if (running < 0 && !begun) return;
  begun = running >= 0;
  if (timeline)
    MoveTimeline(running, notify);
  else
    Show(running);
  // A callback may have stopped or completed this tween.
  if (state == State::Ended) return;
  const bool wasComplete = std::exchange(complete, time >= length);
  if (complete && !wasComplete && notify != Notify::None) Raise(&TweenExtras::completed, "Tween.OnComplete");
}

void TweenRun::Show(double running) {
  try {
    if (property && start != Start::Known) ReadStart();
    const Vec4 value = ValueAt(PlaceAt(running));
    if (property)
      property->Write(*target, value);
    else if (extras)
      extras->step(value.x);
  } catch (...) {
    ReportException("Tween");
    // After an error the value no longer changes, but the tween runs on, since other code may wait for its
    // end.
    property = nullptr;
    if (extras) extras->step = nullptr;
  }
}

/// Converts the seconds since the end of the delay to the current repetition, counted from 0, and the
/// position in it. On the border between two repetitions, returns the end of the earlier one.
inline TweenRun::Place TweenRun::PlaceAt(double running) const {
  const double passes = duration > 0 ? std::max(running, 0.0) / duration : std::max(loops, 1);
  int pass = static_cast<int>(passes);
  double share = passes - pass;
  if (pass > 0 && (share * duration < Hair || pass == loops)) {
    --pass;
    share = 1;
  } else if ((1 - share) * duration < Hair) {
    share = 1;
  }
  const bool returns = loop == Loop::BackAndForth && pass % 2 != 0;
  return {pass, static_cast<float>(returns ? 1 - share : share)};
}

inline Vec4 TweenRun::ValueAt(Place place) const {
  const float share = Eased(place.share);
  Vec4 value = extras && extras->way ? extras->way(*this, share)
               : share == 1          ? to
                                     : from + (to - from) * share;
  if (loop == Loop::Incremental) value += (to - from) * static_cast<float>(place.pass);
  return value;
}

void TweenRun::ReadStart() {
  const Vec4 found = property->Read(*target);
  if (start == Start::Again)
    to += found - from;
  else if (relative)
    to += found;
  from = found;
  if (property->isTurn && !relative && start == Start::Unknown) from = to - ShortWay(to - from);
  start = Start::Known;
}

void TweenRun::StartFromGiven() {
  if (!property) return;
  const Vec4 found = property->Read(*target);
  from = relative ? found + to : property->isTurn ? found + ShortWay(to - found) : to;
  to = found;
  start = Start::Known;
  property->Write(*target, from);
}

// --- Sequences ---------------------------------------------------------------------

void TweenRun::MoveTimeline(double running, Notify notify) {
  if (running < 0) {
    timeline->pass = 0;
    return MoveSteps(TweenTimeline::Outside, Notify::None);
  }
  const Place goal = PlaceAt(running);
  if (goal.pass < timeline->pass || notify == Notify::Own) notify = Notify::None;
  for (; timeline->pass < goal.pass; ++timeline->pass) {
    const bool returns = loop == Loop::BackAndForth && timeline->pass % 2 != 0;
    MoveSteps(returns ? TweenTimeline::Outside : duration, notify);
    if (state == State::Ended) return;
    if (loop == Loop::Restart) MoveSteps(TweenTimeline::Outside, Notify::None);
    if (loop == Loop::Incremental) BeginStepsAgain();
  }
  timeline->pass = goal.pass;
  MoveSteps(std::clamp(duration * Eased(goal.share), 0.0, duration), notify);
}

/// Moves the steps to a position in the sequence. Only steps that take place between the old and the new
/// position are moved, because other code may have changed the values of the others since. When the sequence
/// runs backwards, the last step moves first, so that each step restores the value that the step before it
/// had reached.
void TweenRun::MoveSteps(double place, Notify notify) {
  const bool forward = place >= std::exchange(timeline->place, place);
  const std::vector<TweenTimeline::Step>& steps = timeline->steps;
  if (forward) {
    for (size_t i = 0; i < steps.size() && steps[i].start <= place + Hair && state != State::Ended; ++i)
      if (!steps[i].run->complete) steps[i].run->MoveTo(std::max(place - steps[i].start, 0.0), notify);
  } else {
    for (size_t i = steps.size(); i-- > 0 && state != State::Ended;) {
      TweenRun& step = *steps[i].run;
      const double moment = place - steps[i].start;
      if (step.begun && moment < step.Length() - Hair) step.MoveTo(moment, Notify::None);
    }
  }
}

void TweenRun::BeginStepsAgain() {
  timeline->place = TweenTimeline::Outside;
  for (const TweenTimeline::Step& step : timeline->steps) {
    TweenRun& run = *step.run;
    run.time = 0;
    run.begun = run.complete = false;
    if (run.start == Start::Known && run.property) run.start = Start::Again;
    if (!run.timeline) continue;
    run.timeline->pass = 0;
    run.BeginStepsAgain();
  }
}

bool TweenRun::IsOrphaned() {
  if (target || !target.Id()) return false;
  if (timeline) target = LivingTarget();
  return !target;
}

Ref<Component> TweenRun::LivingTarget() const {
  if (target || !timeline) return target;
  for (const TweenTimeline::Step& step : timeline->steps)
    if (const Ref<Component> living = step.run->LivingTarget()) return living;
  return {};
}

// --- Ends --------------------------------------------------------------------------

void TweenRun::FinishIfComplete() {
  if (!complete || state == State::Ended) return;
  if (kept && !isStep)
    state = State::Paused;
  else
    End(Notify::All);
}

void TweenRun::End(Notify notify) {
  if (state == State::Ended) return;
  state = State::Ended;
  if (timeline)
    for (const TweenTimeline::Step& step : timeline->steps) step.run->End(notify);
  if (notify == Notify::All) Raise(&TweenExtras::stopped, "Tween.OnStopped");
  InvalidateReferences();
  Tweens::RequestCleanup();
}

void TweenRun::Raise(Multicast<> TweenExtras::*handlers, const char* name) const {
  if (!extras) return;
  try {
    (*extras.*handlers).Raise();
  } catch (...) {
    ReportException(name);
  }
}

void TweenRun::ReportException(const char* callback) const {
  if (target)
    Lifecycle::ReportException(*target, callback);
  else
    ReportError("[" + std::string(callback) + "]");
}

}  // namespace tansy
