#include <algorithm>
#include <deque>
#include <optional>

#include "base/Guard.h"
#include "base/RunState.h"
#include "engine/core/Clock.h"
#include "engine/core/Lifecycle.h"
#include "engine/routines/Routine.h"

namespace tansy {

namespace {

/// What happens to the routines that wait for a routine when it ends.
enum class Waiters : uint8_t {
  /// The routine has finished: the waiting routines continue immediately.
  GoOn,
  /// The component that started the routine was deactivated or destroyed. The waiting routines of other
  /// components continue the next time that the engine runs all routines.
  GoOnLater,
  /// The routine was stopped: the waiting routines are stopped, too.
  End
};

/// A started routine with all routines that run as a part of it.
struct Run {
  Routine routine;
  /// The innermost coroutine frame, which continues next.
  Routine::Frame current;
  /// The component that started the routine. Always valid, since the routine ends before the component is
  /// freed.
  Component* host = nullptr;
  /// What `current` waits for.
  Wait* wait = nullptr;
  /// Identifies the wait; 0 while the routine is running.
  uint64_t waitNumber = 0;
  int64_t waitingSince = 0;
  /// A number that no other routine has. When this entry of `runs` is reused, it changes, so that old handles
  /// no longer match. 0 if the entry is free.
  uint32_t generation = 0;
  /// Whether the routine's code is running right now.
  bool inside = false;
  /// Set if the routine was stopped while its code was running. It then ends at its next wait.
  std::optional<Waiters> stopping;
  /// The other started routines that wait for the end of this one.
  std::vector<WaitTicket> joined;
  /// Index in `runs` of the next routine with the same host; 0 for the last.
  uint32_t next = 0;
  /// Index in `runs` of the previous routine with the same host; 0 for the first.
  uint32_t previous = 0;
};

struct RoutineState {
  /// All started routines; a slot is an index in this list. Slot 0 means "no routine". A deque keeps
  /// references valid when a running routine starts others.
  std::deque<Run> runs = std::deque<Run>(1);
  std::vector<uint32_t> free;
  std::vector<WaitTicket> perFrame, perFrameNow, endOfFrame, endOfFrameNow;
};

RunState<RoutineState> State;

// Never reset, so that handles and tickets from before a restart of the engine match no routine.
uint32_t LastGeneration = 0;
uint64_t LastWait = 0;

/// A wait that only Routines::ContinueRoutine ends.
struct ToBeTold final : Wait {
  bool IsOver() override { return false; }
} Told;
NextFrame Over;

Run& At(uint32_t slot) { return State->runs[slot]; }

/// Whether the routine belongs to an object that was destroyed.
bool IsOrphaned(Routine::Frame frame) { return frame.promise().owned && !frame.promise().owner; }

}  // namespace

/// Internal operations on started routines. They are not members of Routines, because game code includes its
/// header.
class RoutineRuns {
 public:
  static RoutineHandle HandleOf(uint32_t slot) { return {slot, At(slot).generation}; }

  static bool Names(WaitTicket waiting) {
    return State.Exists() && waiting.slot < State->runs.size() &&
           At(waiting.slot).waitNumber == waiting.number;
  }

  static WaitTicket Suspend(Routine::Frame frame, Wait& wait) {
    const uint32_t slot = frame.promise().run;
    Run& run = At(slot);
    run.wait = &wait;
    run.waitNumber = ++LastWait;
    run.waitingSince = Clock::Frame();
    return {slot, run.waitNumber};
  }

  /// Continues the routine until it waits, ends or is stopped.
  static void GoOn(uint32_t slot) {
    Run& run = At(slot);
    run.waitNumber = 0;
    run.inside = true;
    while (!run.waitNumber && !run.stopping && run.current) {
      // A member routine whose object was destroyed counts as ended: the routine that awaits it continues.
      if (IsOrphaned(run.current))
        run.current = run.current.promise().parent;
      else
        run.current.resume();
    }
    run.inside = false;
    // A routine that has reached its end counts as finished, even if it stopped itself before.
    if (!run.current)
      End(slot, Waiters::GoOn);
    else if (run.stopping)
      End(slot, *run.stopping);
  }

  /// Whether GoOn has to be called for the routine, because its wait is over or because `Wait::IsOver` has
  /// stopped it.
  static bool IsWaitOver(uint32_t slot) {
    Run& run = At(slot);
    run.inside = true;
    const bool isOver = IsOrphaned(run.current) || run.wait->IsOver();
    run.inside = false;
    return isOver || run.stopping;
  }

  static void Stop(RoutineHandle routine, Waiters waiters) {
    if (!Routines::IsRunning(routine)) return;
    Run& run = At(routine.slot_);
    if (run.inside)
      run.stopping = waiters;
    else
      End(routine.slot_, waiters);
  }

  static void Link(uint32_t slot, Component& host) {
    Run& run = At(slot);
    run.next = Routines::FirstOf(host);
    if (run.next) At(run.next).previous = slot;
    Routines::FirstOf(host) = slot;
  }

 private:
  /// Frees the routine and its locals, then continues or stops the routines that wait for it.
  static void End(uint32_t slot, Waiters waiters) {
    Unlink(slot);
    Run ended = std::exchange(At(slot), Run());
    State->free.push_back(slot);
    // Destroy the locals before any waiting routine continues. Their destructors may start and stop routines.
    ended.routine = Routine();
    for (const WaitTicket waiting : ended.joined) {
      if (!Names(waiting)) continue;
      if (waiters == Waiters::GoOn)
        GoOn(waiting.slot);
      else if (waiters == Waiters::GoOnLater)
        At(waiting.slot).wait = &Over;
      else
        Routines::Stop(HandleOf(waiting.slot));
    }
  }

  static void Unlink(uint32_t slot) {
    const Run& run = At(slot);
    if (run.next) At(run.next).previous = run.previous;
    if (run.previous)
      At(run.previous).next = run.next;
    else
      Routines::FirstOf(*run.host) = run.next;
  }
};

bool RoutineHandle::IsRunning() const { return Routines::IsRunning(*this); }

bool Routines::IsRunning(RoutineHandle routine) {
  return routine.slot_ && State.Exists() && routine.slot_ < State->runs.size() &&
         At(routine.slot_).generation == routine.generation_;
}

uint32_t& Routines::FirstOf(Component& host) { return host.firstRoutine_; }

RoutineHandle Routines::Start(Component& host, Routine routine) {
  if (!routine.frame_) return {};
  uint32_t slot;
  if (State->free.empty()) {
    slot = static_cast<uint32_t>(State->runs.size());
    State->runs.emplace_back();
  } else {
    slot = State->free.back();
    State->free.pop_back();
  }
  Run& run = At(slot);
  run.generation = ++LastGeneration;
  run.host = &host;
  run.current = routine.frame_;
  run.current.promise().run = slot;
  run.routine = std::move(routine);
  RoutineRuns::Link(slot, host);
  const RoutineHandle handle = RoutineRuns::HandleOf(slot);
  RoutineRuns::GoOn(slot);
  // Stop the routine immediately if the component that started it is already disposed, since nothing would
  // stop it later.
  if (host.disposed_) RoutineRuns::Stop(handle, Waiters::GoOnLater);
  return handle;
}

void Routines::Stop(RoutineHandle routine) { RoutineRuns::Stop(routine, Waiters::End); }

void Routines::StopAllOf(Component& host) {
  std::vector<RoutineHandle> routines;
  for (uint32_t slot = host.firstRoutine_; slot; slot = At(slot).next)
    routines.push_back(RoutineRuns::HandleOf(slot));
  for (const RoutineHandle routine : routines) RoutineRuns::Stop(routine, Waiters::GoOnLater);
}

void Routines::StopAll() {
  if (!State.Exists()) return;
  for (uint32_t slot = 1; slot < State->runs.size(); ++slot)
    if (At(slot).generation) Stop(RoutineRuns::HandleOf(slot));
}

void Routines::RunFrame() {
  if (!State.Exists()) return;
  RoutineState& state = *State;
  state.perFrameNow.swap(state.perFrame);
  for (const WaitTicket waiting : state.perFrameNow) {
    if (!RoutineRuns::Names(waiting)) continue;
    if (At(waiting.slot).waitingSince == Clock::Frame() || !RoutineRuns::IsWaitOver(waiting.slot))
      state.perFrame.push_back(waiting);
    else
      RoutineRuns::GoOn(waiting.slot);
  }
  state.perFrameNow.clear();
}

void Routines::RunEndOfFrame() {
  if (!State.Exists()) return;
  RoutineState& state = *State;
  state.endOfFrameNow.swap(state.endOfFrame);
  for (const WaitTicket waiting : state.endOfFrameNow)
    if (RoutineRuns::Names(waiting)) RoutineRuns::GoOn(waiting.slot);
  state.endOfFrameNow.clear();
}

// --- Waits -------------------------------------------------------------------

void Routines::WaitFor(Routine::Frame frame, Wait& wait) {
  State->perFrame.push_back(RoutineRuns::Suspend(frame, wait));
}

void Routines::WaitForEndOfFrame(Routine::Frame frame) {
  State->endOfFrame.push_back(RoutineRuns::Suspend(frame, Over));
}

WaitTicket Routines::SuspendUntilContinued(Routine::Frame frame) {
  // Only GoOn ends this wait. It is still checked in every frame, because the check ends the routine if its
  // object was destroyed.
  return State->perFrame.emplace_back(RoutineRuns::Suspend(frame, Told));
}

void Routines::WaitForRoutine(Routine::Frame frame, RoutineHandle other) {
  At(other.slot_).joined.push_back(SuspendUntilContinued(frame));
}

void Routines::ContinueRoutine(WaitTicket waiting) {
  if (RoutineRuns::Names(waiting)) RoutineRuns::GoOn(waiting.slot);
}

void Routines::RunChild(Routine::Frame parent, Routine::Frame child) {
  const uint32_t slot = parent.promise().run;
  child.promise().parent = parent;
  child.promise().run = slot;
  At(slot).current = child;
}

void Routines::ReturnToParent(Routine::Frame frame) noexcept {
  At(frame.promise().run).current = frame.promise().parent;
}

void Routine::promise_type::unhandled_exception() {
  ReportError("[Routine] " +
              (run ? At(run).host->Type().fullName + " on " + At(run).host->Object().Path() : ""));
}

void Operation::Finish() {
  done_ = true;
  for (const WaitTicket waiting : std::exchange(waiting_, {})) Routines::ContinueRoutine(waiting);
}

// NaN counts as 0, so that no routine waits forever.
Seconds::Seconds(float seconds) : end_(Clock::Time() + (seconds > 0 ? seconds : 0)) {}
bool Seconds::IsOver() { return Clock::Time() >= end_; }
RealSeconds::RealSeconds(float seconds) : end_(Clock::UnscaledTime() + (seconds > 0 ? seconds : 0)) {}
bool RealSeconds::IsOver() { return Clock::UnscaledTime() >= end_; }

bool Until::IsOver() {
  try {
    return test_();
  } catch (...) {
    error_ = std::current_exception();
    return true;
  }
}

// --- Memory ------------------------------------------------------------------

namespace {

/// The memory of coroutine frames is grouped by size, in steps of `FrameStep` bytes. Frames that are too
/// large for the last group are not reused.
constexpr size_t FrameClasses = 32, FrameStep = 64;
/// Returns the memory of ended coroutine frames, one list for each group. New routines reuse it, since most
/// routines are started again and again. It is kept until the process ends, even if the engine quits and
/// starts again.
std::array<std::vector<void*>, FrameClasses>& SpareFrames() {
  static auto* spare = new std::array<std::vector<void*>, FrameClasses>();
  return *spare;
}

}  // namespace

void* Routine::promise_type::operator new(size_t size) {
  const size_t kind = size / FrameStep;
  if (kind >= FrameClasses) return ::operator new(size);
  std::vector<void*>& spare = SpareFrames()[kind];
  if (spare.empty()) return ::operator new((kind + 1) * FrameStep);
  void* const memory = spare.back();
  spare.pop_back();
  return memory;
}

void Routine::promise_type::operator delete(void* memory, size_t size) {
  const size_t kind = size / FrameStep;
  if (kind >= FrameClasses)
    ::operator delete(memory);
  else
    SpareFrames()[kind].push_back(memory);
}

}  // namespace tansy
