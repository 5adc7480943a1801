/*
 * Checks in which frame coroutines, waits and delayed calls go on, and what ends them. The
 * routines of `Host` write lines through `Say`, which puts the frame number first, so the expected
 * lists fix both the order and the frame. A `Local` inside a routine notes when the routine's
 * variables are destroyed, which shows that a stopped routine is really released. Tests start
 * routines on a host, step the engine and compare `happened`.
 */
#include "base/Errors.h"
#include "engine/core/Clock.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;
// `Say` uses this pointer without a check, so the fixture has to set it before the first routine
// starts.
Lines* Events = nullptr;
void Say(const std::string& what) { Events->push_back(std::to_string(Clock::Frame()) + " " + what); }

// Notes its destruction. That happens when a routine reaches its end, but also when it is stopped
// in the middle of a wait.
struct Local {
  std::string name;
  ~Local() { Say(name + " freed"); }
};

// Makes `Finish` callable from a test, which thereby decides when the operation ends.
struct Work final : Operation {
  using Operation::Finish;
};

struct Host : Component {
  // Where `Downloads` stores its operation for the test. It must be set before that routine
  // starts.
  std::shared_ptr<Work>* download = nullptr;
  bool ready = false;
  // Takes the name by value, because a coroutine keeps its parameters across waits while a
  // reference could outlive the caller's string.
  Routine Part(std::string name, int frames) {
    const Local local{name};
    for (int i = 0; i < frames; ++i) co_await NextFrame();
    Say(name + " done");
  }
  Routine Whole() {
    Say("begin");
    co_await Part("part", 2);
    co_await EndOfFrame();
    Say("drawn");
    co_await Until([this] { return ready; });
    Say("ready");
    co_await Seconds(1);
    Say("end");
  }
  Routine Broken() {
    co_await NextFrame();
    throw UsageError("broken on purpose");
  }
  // Waits for a routine that was started separately. It goes on if that routine ends or fails, but
  // is freed without going on if that routine is stopped by `Stop`.
  Routine Joins(RoutineHandle other, std::string name) {
    const Local local{name};
    co_await other;
    Say(name + " goes on");
  }
  Routine Asks() {
    co_await Until([this] {
      Say("asked");
      return ready;
    });
    Say("never");
  }
  Routine Downloads() {
    const Local local{"download"};
    // The test holds a second reference to the operation, so it can finish it after this routine
    // is gone.
    const auto work = std::make_shared<Work>();
    *download = work;
    co_await work;
    Say("never");
  }
  Routine Shows(Ref<Host> panel) {
    co_await panel->Downloads();
    Say("shown");
    co_await Seconds(9);
    Say("too early");
  }
  Routine SwitchesOff() {
    co_await NextFrame();
    Object().SetActive(false);
  }
  // Destroys its own object while it runs. The body continues up to the next wait and is freed
  // there, so "never" isn't noted.
  Routine EndsItself() {
    const Local local{"self"};
    Object().DestroyNow();
    Say("still here");
    co_await NextFrame();
    Say("never");
  }
};

class RoutinesTest : public EngineTest {
 protected:
  RoutinesTest() { Events = &happened; }
  Ref<Host> host = Scene::Create("host")->Add<Host>();
};

TEST_F(RoutinesTest, EachKindOfWaitEndsOnTime) {
  // `Start` runs the routine up to its first wait before it returns, hence the line for frame 0.
  const RoutineHandle routine = host->Start(host->Whole());
  EXPECT_EQ(happened, Lines{"0 begin"});
  for (int i = 0; i < 4; ++i) Engine::Step(0.5f);
  host->ready = true;
  for (int i = 0; i < 4; ++i) Engine::Step(0.5f);
  // The part takes two frames, and the end of frame 2 follows in the same frame. `ready` is set
  // after frame 4 and noticed in frame 5. One second is two steps of 0.5, so the end comes in
  // frame 7.
  EXPECT_EQ(happened, (Lines{"0 begin", "2 part done", "2 part freed", "2 drawn", "5 ready", "7 end"}));
  EXPECT_FALSE(routine.IsRunning());
}

TEST_F(RoutinesTest, StoppingARoutineStopsItsWaiters) {
  RoutineHandle first = host->Start(host->Part("first", 5));
  const RoutineHandle second = host->Start(host->Joins(first, "second"));
  const RoutineHandle third = host->Start(host->Joins(second, "third"));
  Frame();
  // The whole chain of waiters is freed within this call, without another frame, and none of them
  // goes on.
  host->Stop(first);
  EXPECT_EQ(happened, (Lines{"1 first freed", "1 second freed", "1 third freed"}));
  EXPECT_FALSE(third.IsRunning());
}

TEST_F(RoutinesTest, FailedRoutineEndsAndItsWaiterGoesOn) {
  const RoutineHandle broken = host->Start(host->Broken());
  host->Start(host->Joins(broken, "waiter"));
  ExpectError("broken on purpose");
  Frame();
  EXPECT_EQ(happened, (Lines{"1 waiter goes on", "1 waiter freed"}));
}

TEST_F(RoutinesTest, DeactivatingOrDestroyingTheHostStopsItsRoutines) {
  host->Start(host->Part("a", 9));
  // Disabling only the component doesn't stop its routines; deactivating the object below does,
  // and at once.
  host->SetEnabled(false);
  Frame();
  EXPECT_EQ(happened, Lines());
  host->Object().SetActive(false);
  EXPECT_EQ(happened, Lines{"1 a freed"});
  // A component can also start a routine while its object is inactive.
  host->Start(host->Part("b", 1));
  Frame();
  EXPECT_EQ(happened.back(), "2 b freed");
  host->Start(host->EndsItself());
  EXPECT_EQ(happened.back(), "2 self freed");
  EXPECT_EQ(happened[happened.size() - 2], "2 still here");
}

TEST_F(RoutinesTest, RoutineOfADestroyedObjectEndsOnAnotherHost) {
  const Ref<Host> other = Scene::Create("other")->Add<Host>();
  const RoutineHandle routine = host->Start(other->Part("other", 3));
  host->Start(host->Joins(routine, "waiter"));
  Frame();
  other->Object().DestroyNow();
  Frame();
  // The routine belongs to `other` but runs on `host`, so it is freed only when `host` next
  // handles it, in frame 2.
  EXPECT_EQ(happened, (Lines{"2 other freed", "2 waiter goes on", "2 waiter freed"}));
}

TEST_F(RoutinesTest, ConditionOfADestroyedObjectIsNotEvaluated) {
  const Ref<Host> panel = Scene::Create("panel")->Add<Host>();
  host->Start(panel->Asks());
  Frame();
  panel->Object().DestroyNow();
  Frame();
  Frame();
  // The condition is asked once at the start and once per frame. After the object is destroyed it
  // must not be called, because its captured `this` no longer exists.
  EXPECT_EQ(happened, (Lines{"0 asked", "1 asked"}));
}

TEST_F(RoutinesTest, WaitForAnOperationEndsWithItsObject) {
  std::shared_ptr<Work> download;
  const Ref<Host> panel = Scene::Create("panel")->Add<Host>();
  panel->download = &download;
  host->Start(host->Shows(panel));
  Frame();
  panel->Object().DestroyNow();
  Frame();
  EXPECT_EQ(happened, (Lines{"2 download freed", "2 shown"}));
  // The routine no longer waits for the download, so the end of the download has no effect.
  download->Finish();
  Frame();
  EXPECT_EQ(happened.size(), 2u);
}

TEST_F(RoutinesTest, WaiterElsewhereGoesOnWhenTheAwaitedHostEnds) {
  const Ref<Host> panel = Scene::Create("panel")->Add<Host>();
  const Ref<Host> part = Scene::Create("part", panel->GetNode())->Add<Host>();
  // A host can end in three ways: it deactivates itself, another object deactivates it, or it is destroyed.
  host->Start(host->Joins(panel->Start(panel->SwitchesOff()), "first"));
  Frame();
  panel->Object().SetActive(true);
  const RoutineHandle second = panel->Start(panel->Part("fade", 9));
  host->Start(host->Joins(second, "second"));
  part->Start(part->Joins(second, "part"));
  // Also deactivates the child `part`, whose routine is therefore freed without going on, although
  // it waits for the same routine as "second".
  panel->Object().SetActive(false);
  Frame();
  panel->Object().SetActive(true);
  host->Start(host->Joins(panel->Start(panel->Part("show", 9)), "third"));
  panel->Object().Destroy();
  Frame();
  // "first" goes on in the same frame, since its awaited routine ended its host during the frame's
  // update. The other two hosts end between frames, so their waiters go on in the next one.
  EXPECT_EQ(happened,
            (Lines{"1 first goes on", "1 first freed", "1 fade freed", "1 part freed", "2 second goes on",
                   "2 second freed", "2 show freed", "3 third goes on", "3 third freed"}));
}

TEST_F(RoutinesTest, HandleOfAnEndedRunRefersToNoRoutine) {
  const RoutineHandle old = host->Start(host->Part("old", 9));
  Restart();
  host = Scene::Create("host")->Add<Host>();
  // Like the old routine, this is the first one of its run, so the old handle must not be mistaken
  // for it.
  host->Start(host->Part("new", 9));
  EXPECT_FALSE(old.IsRunning());
}

TEST_F(RoutinesTest, DelayedCallsRunWhileInactiveButEndWithTheirOwner) {
  host->CallLater(0.5f, [] { Say("later"); });
  host->CallEvery(0.25f, 0.5f, [] { Say("every"); });
  host->Object().SetActive(false);
  for (int i = 0; i < 3; ++i) Engine::Step(0.25f);
  // The repeated call comes first after 0.25 seconds and then every 0.5, so it runs at 0.25 and
  // 0.75, in frames 1 and 3.
  EXPECT_EQ(happened, (Lines{"1 every", "2 later", "3 every"}));
  host->Object().DestroyNow();
  Engine::Step(5);
  EXPECT_EQ(happened.size(), 3u);
}

TEST_F(RoutinesTest, NanDelayCountsAsZero) {
  // Comparisons with NaN are false, which could upset a list sorted by time. The calls scheduled
  // behind it must still keep their order.
  const float nothing = std::nanf("");
  host->CallLater(nothing, [] { Say("call"); });
  host->CallLater(0, [] { Say("call behind it"); });
  After(nothing, [] { Say("appointment"); });
  After(0, [] { Say("appointment behind it"); });
  Frame();
  EXPECT_EQ(happened, (Lines{"1 appointment", "1 appointment behind it", "1 call", "1 call behind it"}));
}

TEST_F(RoutinesTest, AfterCallsRunInOrderOfTimeThenScheduling) {
  After(200, [] { Say("b"); });
  After(100, [] { Say("a"); });
  After(200, [] {
    Say("c");
    After(0, [] { Say("d"); });
  });
  // The delays of `After` are milliseconds that pass even while the game's time stands still: 200
  // are reached in the second step of 0.1 seconds.
  Clock::SetTimeScale(0);
  for (int i = 0; i < 4; ++i) Engine::Step(0.1f);
  // "d" is scheduled during frame 2 with no delay and still waits for frame 3.
  EXPECT_EQ(happened, (Lines{"1 a", "2 b", "2 c", "3 d"}));
}

}  // namespace
}  // namespace tansy
