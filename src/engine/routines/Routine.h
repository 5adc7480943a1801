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

/// The condition that a suspended routine waits for, checked once per frame. Usually lives in the coroutine
/// frame of the waiting routine.
class Wait {
 public:
  /// Returns whether the routine can continue. First called in the
  /// frame after the one in which the wait began.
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
/// The routine runs only after it is passed to Component::Start or awaited by another routine. It
/// must take its parameters by value and can't be a lambda with captures, since references and
/// captures may be gone after the first wait. A member routine ends when its object is destroyed.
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

  /// Lets another routine await this one: `co_await` runs this routine to its end, and then the awaiting
  /// routine continues.
  auto operator co_await() const noexcept;

 private:
  friend class Routines;
  Frame frame_;
};

/// Refers to a started routine. Converts to false once the routine has ended or was stopped.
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

/// Whether a coroutine is a lambda with captures. `Self` is the type of the object on which it is called.
template <class Self, class Type = std::remove_cvref_t<Self>>
concept CapturingLambda = (std::is_reference_v<Self> || std::is_const_v<Self>)&&!std::is_empty_v<Type> &&
                          !std::is_copy_assignable_v<Type> && requires {
  &Type::operator();
};

/// Identifies one wait of a routine, so that other code can end this wait. Has no effect if the routine has
/// already continued.
struct WaitTicket {
  uint32_t slot = 0;
  uint64_t number = 0;
};

struct Routine::promise_type {
  promise_type() = default;
  /// Remembers the object of a member routine, so that the routine never continues on a destroyed object.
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
  /// Called when an exception leaves the routine. Logs the exception; routines that wait for this one
  /// continue.
  void unhandled_exception();

  /// The routine that awaits this one.
  Frame parent;
  /// Index in the list of started routines. A routine that was not started itself, but is awaited by another
  /// one, has the index of that other routine.
  uint32_t run = 0;
  Ref<const Referable> owner;
  bool owned = false;
};

/// Runs the started routines. The engine continues them in every frame; components start and stop their
/// routines through this class.
class Routines {
 public:
  static RoutineHandle Start(Component& host, Routine routine);
  /// Ends the routine and all routines that wait for it.
  static void Stop(RoutineHandle routine);
  /// Ends all routines of a component when its object is deactivated or
  /// destroyed. Routines of other components that wait for them continue.
  static void StopAllOf(Component& host);
  static bool IsRunning(RoutineHandle routine);

  /// Continues every routine whose wait is over.
  static void RunFrame();
  static void RunEndOfFrame();
  static void StopAll();

  // Called by waits to suspend the running routine until the wait is over.
  static void WaitFor(Routine::Frame frame, Wait& wait);
  static void WaitForEndOfFrame(Routine::Frame frame);
  static void WaitForRoutine(Routine::Frame frame, RoutineHandle other);
  /// Suspends the routine until ContinueRoutine is called with the returned ticket.
  static WaitTicket SuspendUntilContinued(Routine::Frame frame);
  static void ContinueRoutine(WaitTicket waiting);
  /// Called when `parent` awaits `child`: from now on, `child` runs instead. ReturnToParent is called when
  /// `child` has ended, so that `parent` continues.
  static void RunChild(Routine::Frame parent, Routine::Frame child);
  static void ReturnToParent(Routine::Frame frame) noexcept;

 private:
  friend class RoutineRuns;
  static uint32_t& FirstOf(Component& host);
};

inline auto Routine::promise_type::final_suspend() noexcept {
  struct Leaving {
    bool await_ready() noexcept { return false; }
    void await_suspend(Frame frame) noexcept { Routines::ReturnToParent(frame); }
    void await_resume() noexcept {}
  };
  return Leaving{};
}

inline auto Routine::operator co_await() const noexcept {
  struct Entering {
    Frame child;
    bool await_ready() noexcept { return !child || child.done(); }
    void await_suspend(Frame parent) { Routines::RunChild(parent, child); }
    void await_resume() noexcept {}
  };
  return Entering{frame_};
}

/// Base of the waits that always suspend the routine and are checked once per frame.
struct FrameWait : Wait {
  bool await_ready() noexcept { return false; }
  void await_suspend(Routine::Frame frame) { Routines::WaitFor(frame, *this); }
  void await_resume() noexcept {}
};

/// Waits until the engine continues the routines in the next frame.
struct NextFrame final : FrameWait {
  bool IsOver() override { return true; }
};

/// Waits until the current frame is drawn.
struct EndOfFrame {
  bool await_ready() noexcept { return false; }
  void await_suspend(Routine::Frame frame) { Routines::WaitForEndOfFrame(frame); }
  void await_resume() noexcept {}
};

/// Waits for this many seconds of game time, at least until the next frame.
class Seconds final : public FrameWait {
 public:
  explicit Seconds(float seconds);
  bool IsOver() override;

 private:
  double end_;
};

/// Waits for this many seconds whatever the time scale, at least until the next frame.
class RealSeconds final : public FrameWait {
 public:
  explicit RealSeconds(float seconds);
  bool IsOver() override;

 private:
  double end_;
};

/// Waits until the test returns true. The test is called immediately, then once per frame. If it throws, the
/// exception is rethrown in the waiting routine.
class Until final : public Wait {
 public:
  template <std::predicate Test>
  explicit Until(Test&& test) : test_(std::forward<Test>(test)) {
    // In GCC 12, a lambda that is written inside the `co_await` has its captures destroyed twice. So only
    // lambdas whose captures need no destructor may be written there.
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

/// Waits for a started routine to end. When it has finished, the waiting routine continues immediately, not
/// in the next frame.
inline auto operator co_await(RoutineHandle routine) noexcept {
  struct Joining {
    RoutineHandle routine;
    bool await_ready() { return !routine.IsRunning(); }
    void await_suspend(Routine::Frame frame) { Routines::WaitForRoutine(frame, routine); }
    void await_resume() noexcept {}
  };
  return Joining{routine};
}

/// Work that routines can wait for, but that is not a routine itself, such as a download. Shared between the
/// code that does the work and the waiting routines, which continue as soon as it is done.
class Operation {
 public:
  virtual ~Operation() = default;
  bool IsDone() const { return done_; }

  bool await_ready() const noexcept { return done_; }
  void await_suspend(Routine::Frame frame) { waiting_.push_back(Routines::SuspendUntilContinued(frame)); }
  void await_resume() noexcept {}

 protected:
  /// Marks the operation as done. All waiting routines continue before the function returns.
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
