#pragma once

#include <concepts>
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "base/Ref.h"

namespace tansy {

class Component;
class RoutineRuns;
class Routines;

/// What a suspended routine waits for. It is asked once a frame, or told at
/// once by whoever ends the wait. Lives in the waiting routine's frame.
class Wait {
 public:
  /// Asked in the routine pass, from the frame after the one it began in.
  virtual bool IsOver() = 0;

 protected:
  ~Wait() = default;
};

/// Work that takes more than one frame, written as one piece of code:
///
///     Routine UIPanel_Shop::OnShowUI() {
///       co_await NextFrame();
///       SetMainGroupAlpha(true, true);
///       co_await Seconds(0.15f);
///     }
///
/// Nothing runs until the routine is handed to Component::Start or awaited by
/// another one. Parameters are taken by value, and a lambda that captures is
/// never a routine. A member of a component ends when that component is gone.
class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Frame = std::coroutine_handle<promise_type>;

  Routine() = default;
  explicit Routine(Frame frame) : frame_(frame) {}
  Routine(Routine&& other) noexcept : frame_(std::exchange(other.frame_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(frame_, other.frame_);
    return *this;
  }
  ~Routine() {
    if (frame_) frame_.destroy();
  }

  /// Awaiting runs the routine as a part of the waiting one.
  auto operator co_await() const noexcept;

 private:
  friend class Routines;
  Frame frame_;
};

/// Names a started routine. Reads as ended once it ended or was stopped.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  bool IsRunning() const;
  explicit operator bool() const { return IsRunning(); }
  friend bool operator==(const RoutineHandle&, const RoutineHandle&) = default;

 private:
  friend class Routines;
  friend class RoutineRuns;
  RoutineHandle(uint32_t slot, uint32_t generation) : slot_(slot), generation_(generation) {}
  uint32_t slot_ = 0;
  uint32_t generation_ = 0;
};

/// What a routine is called on, when that is a lambda with captures.
template <class Self, class Type = std::remove_cvref_t<Self>>
concept CapturingLambda = (std::is_reference_v<Self> || std::is_const_v<Self>)&&!std::is_empty_v<Type> &&
                          !std::is_copy_assignable_v<Type> && requires {
  &Type::operator();
};

/// Names one wait of a routine, for whoever ends it. Names nobody once the routine went on.
struct WaitTicket {
  uint32_t slot = 0;
  uint64_t number = 0;
};

struct Routine::promise_type {
  promise_type() = default;
  /// A member routine remembers its object, so that it never runs on a dead one.
  template <class Self, class... Arguments>
  explicit promise_type(Self& self, const Arguments&...) {
    static_assert(!CapturingLambda<Self>,
                  "The captures end before the routine does; hand them over as parameters.");
    if constexpr (std::is_convertible_v<std::remove_reference_t<Self>*, const Referable*>) {
      owner = Ref<const Referable>(&self);
      owned = true;
    }
  }
  static void* operator new(size_t size);
  static void operator delete(void* memory, size_t size);

  Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  auto final_suspend() noexcept;
  void return_void() {}
  /// Logged here; whoever waits for the routine goes on.
  void unhandled_exception();

  /// The routine that awaits this one.
  Frame parent;
  /// The started routine that this one is a part of.
  uint32_t run = 0;
  Ref<const Referable> owner;
  bool owned = false;
};

/// Runs the started routines. The engine calls its passes; components start and
/// stop routines through it.
class Routines {
 public:
  static RoutineHandle Start(Component& host, Routine routine);
  /// Whoever waits for it ends too.
  static void Stop(RoutineHandle routine);
  /// The host went off or is gone. For those who wait elsewhere that is an end as good as any.
  static void StopAllOf(Component& host);
  static bool IsRunning(RoutineHandle routine);

  /// Goes on with every routine whose wait is over.
  static void RunFrame();
  static void RunEndOfFrame();
  static void StopAll();

  // For waits: what the running routine waits for from now on.
  static void WaitFor(Routine::Frame frame, Wait& wait);
  static void WaitForEndOfFrame(Routine::Frame frame);
  static void WaitForRoutine(Routine::Frame frame, RoutineHandle other);
  /// Nobody asks; GoOn ends the wait.
  static WaitTicket WaitToBeTold(Routine::Frame frame);
  static void GoOn(WaitTicket waiting);
  static void Enter(Routine::Frame parent, Routine::Frame child);
  static void Leave(Routine::Frame frame) noexcept;

 private:
  friend class RoutineRuns;
  static uint32_t& FirstOf(Component& host);
};

inline auto Routine::promise_type::final_suspend() noexcept {
  struct Leaving {
    bool await_ready() noexcept { return false; }
    void await_suspend(Frame frame) noexcept { Routines::Leave(frame); }
    void await_resume() noexcept {}
  };
  return Leaving{};
}

inline auto Routine::operator co_await() const noexcept {
  struct Entering {
    Frame child;
    bool await_ready() noexcept { return !child || child.done(); }
    void await_suspend(Frame parent) { Routines::Enter(parent, child); }
    void await_resume() noexcept {}
  };
  return Entering{frame_};
}

/// A wait that a routine goes into at once, and comes out of in a later frame.
struct FrameWait : Wait {
  bool await_ready() noexcept { return false; }
  void await_suspend(Routine::Frame frame) { Routines::WaitFor(frame, *this); }
  void await_resume() noexcept {}
};

/// Goes on in the next frame's routine pass.
struct NextFrame final : FrameWait {
  bool IsOver() override { return true; }
};

/// Goes on after drawing, in the same frame.
struct EndOfFrame {
  bool await_ready() noexcept { return false; }
  void await_suspend(Routine::Frame frame) { Routines::WaitForEndOfFrame(frame); }
  void await_resume() noexcept {}
};

/// Goes on after the seconds of game time, in the next frame at the earliest.
class Seconds final : public FrameWait {
 public:
  explicit Seconds(float seconds);
  bool IsOver() override;

 private:
  double end_;
};

/// The same on the clock that ignores the time scale.
class RealSeconds final : public FrameWait {
 public:
  explicit RealSeconds(float seconds);
  bool IsOver() override;

 private:
  double end_;
};

/// Goes on once the test holds: tested at once, then once a frame. An error in
/// the test is raised where the routine waits.
class Until final : public Wait {
 public:
  template <std::predicate Test>
  explicit Until(Test&& test) : test_(std::forward<Test>(test)) {
    // GCC 12 destroys the captures of a lambda that is written inside the co_await twice.
    static_assert(
        std::is_lvalue_reference_v<Test> || std::is_trivially_destructible_v<std::remove_cvref_t<Test>>,
        "Name the test in a line of its own, then wait for it.");
  }
  bool IsOver() override;
  bool await_ready() { return test_(); }
  void await_suspend(Routine::Frame frame) { Routines::WaitFor(frame, *this); }
  void await_resume() {
    if (error_) std::rethrow_exception(error_);
  }

 private:
  std::function<bool()> test_;
  std::exception_ptr error_;
};

/// Awaiting a started routine goes on in the moment in which it ends.
inline auto operator co_await(RoutineHandle routine) noexcept {
  struct Joining {
    RoutineHandle routine;
    bool await_ready() { return !routine.IsRunning(); }
    void await_suspend(Routine::Frame frame) { Routines::WaitForRoutine(frame, routine); }
    void await_resume() noexcept {}
  };
  return Joining{routine};
}

/// The end of work that is done elsewhere: a download, an asset that loads. Shared
/// between whoever works and whoever waits; awaiting goes on in the moment it ends.
class Operation {
 public:
  virtual ~Operation() = default;
  bool IsDone() const { return done_; }

  bool await_ready() const noexcept { return done_; }
  void await_suspend(Routine::Frame frame) { waiting_.push_back(Routines::WaitToBeTold(frame)); }
  void await_resume() noexcept {}

 protected:
  /// Ends the operation and lets everyone who waits go on, inside the call.
  void Finish();

 private:
  bool done_ = false;
  std::vector<WaitTicket> waiting_;
};

template <class Work>
requires std::is_base_of_v<Operation, Work>
auto operator co_await(std::shared_ptr<Work> operation) {
  struct Waiting {
    std::shared_ptr<Work> operation;
    bool await_ready() { return !operation || operation->await_ready(); }
    void await_suspend(Routine::Frame frame) { operation->await_suspend(frame); }
    void await_resume() noexcept {}
  };
  return Waiting{std::move(operation)};
}

}  // namespace tansy
