/*
 * Runs actions on scene objects frame by frame and compares what they told with an expected
 * string. `Told`, `Call` and `Tell` feed one shared record; `Frames` advances a number of frames
 * and returns the record, with a `|` closing each frame. A run's first update is at time 0, and
 * later frames add a quarter of a second unless another step is given. Several tests end by
 * checking that no run is left on the object, since a leftover would go on telling in later
 * frames.
 */
#include "support/Allocations.h"
#include "toolkit/actions/ActionsTest.h"
#include "toolkit/actions/EaseActions.h"
#include "toolkit/actions/IntervalActions.h"

namespace tansy::Tamsinkit::Actions {

using Extension = CustomActionExtension;

TEST_F(ActionsTest, EachRunGoesFrom0ToExactly1) {
  // One action can be in two runs at once, because each run keeps its own time. The second run
  // starts a frame later and so trails by 0.25: when the first tells 0.5, the second tells 0.25.
  // `a!` follows the final 1 when the action stops.
  const FiniteAction action = Told("a", 1);
  Extension::RunAction(object, action);
  EXPECT_EQ(Frames(1), "a0 |");
  Extension::RunAction(object, action);
  EXPECT_EQ(Frames(5), "a0.25 a0 | a0.5 a0.25 | a0.75 a0.5 | a1 a! a0.75 | a1 a! |");
  EXPECT_EQ(Running(object), 0);

  // An action that takes 0 seconds is still updated at its beginning and at its end.
  Extension::RunAction(object, Told("b", 0));
  // With a step of 0 no time passes, so the run stays at its beginning for both frames. A step of
  // just 0.01 then takes it to 1 and ends it.
  EXPECT_EQ(Frames(2, 0), "b0 | b0 |");
  EXPECT_EQ(Frames(2, 0.01f), "b1 b! | |");
}

TEST_F(ActionsTest, CallbacksMayStartAndStopActions) {
  State first;
  // `first` is captured by reference because it is assigned only when `RunAction` returns. The
  // callback runs later, within a frame, and finds the state there.
  first = Extension::RunAction(object, Make<TamsinCallFunc>(this, [&] {
                                 Tell("removed itself");
                                 CustomActionManager::StopAction(first);
                               }));
  // A run started by a callback joins the end of the current frame, after the runs that were
  // already waiting. That is why "not skipped" comes before "in the same frame".
  Extension::RunAction(object, Make<TamsinCallFunc>(this, [this] {
                         Tell("added");
                         Extension::RunAction(object, Call("in the same frame"));
                       }));
  Extension::RunAction(object, Call("not skipped"));
  EXPECT_EQ(Frames(2), "removed itself added not skipped in the same frame | |");

  // Stopping everything changes this: the run that the callback starts afterwards waits for the
  // next frame, and "never called", which was queued behind, is dropped.
  Extension::RunAction(object, Make<TamsinCallFunc>(this, [this] {
                         Tell("stopped all");
                         Extension::StopAllActions(object);
                         Extension::RunAction(object, Call("anew"));
                       }));
  Extension::RunAction(object, Call("never called"));
  EXPECT_EQ(Frames(3), "stopped all | anew | |");
}

TEST_F(ActionsTest, ActionStoppedByACallbackRunsNoFurther) {
  const auto stop = [this] {
    return Make<TamsinCallFunc>(this, [this] {
      Tell("stop");
      Extension::StopAllActions(object);
    });
  };
  int passes = 0;
  const FiniteAction stopInSecondPass = Make<TamsinCallFunc>(this, [this, &passes] {
    if (++passes == 2) Extension::StopAllActions(object);
  });
  // In the last case 0.25 of 0.4 seconds is 0.625, told as 0.63. The third frame, at 0.5 seconds,
  // passes the end: it tells 1, begins the second pass with 0, and there the counter reaches 2 and
  // stops the run.
  const std::pair<std::shared_ptr<CustomAction>, const char*> cases[] = {
      {Make<PymSequence>({Told("a", 0.25f), stop(), Call("never"), Told("never", 1)}), "a0 | a1 a! stop | |"},
      {Make<PymSpawn>({stop(), Call("never")}), "stop | | |"},
      {Make<PymRepeat>(Make<PymSequence>({Told("a", 0.25f), stop()}), 3), "a0 | a1 a! stop | |"},
      {Make<PymRepeatForever>({Told("a", 0.25f), stop()}), "a0 | a1 a! stop | |"},
      {Make<PymRepeatForever>(Make<PymSpawn>(Told("a", 0.4f), stopInSecondPass)), "a0 | a0.63 | a1 a0 |"},
  };
  for (const auto& [action, frames] : cases) {
    Extension::RunAction(object, action);
    EXPECT_EQ(Frames(3), frames);
    EXPECT_EQ(Running(object), 0);
  }
}

TEST_F(ActionsTest, CallsAreSkippedOnceTheirOwnerIsGone) {
  struct Panel : Component {};
  const Ref<Panel> panel = Scene::Create("panel")->Add<Panel>();
  // Tells how many arguments it received, so one generic lambda shows what each of the four kinds
  // of call passes on: none, one, two and one.
  const auto tell = [this](const auto&... arguments) {
    Tell("called" + std::to_string(sizeof...(arguments)));
  };
  Panel* const owner = panel.Get();
  const FiniteAction calls =
      Make<PymParallel>({Make<TamsinCallFunc>(owner, tell), Make<TamsinCallFuncN>(owner, tell),
                         Make<TamsinCallFuncND>(owner, tell, "data"), Make<TamsinCallFuncO>(owner, tell, 5)});
  Extension::RunAction(object, calls);
  EXPECT_EQ(Frames(1), "called0 called1 called2 called1 |");
  // The target lives on and only the owner of the callbacks is destroyed, so the run still starts
  // but tells nothing.
  Extension::RunAction(object, calls);
  panel->Object().DestroyNow();
  EXPECT_EQ(Frames(1), "|");
}

TEST_F(ActionsTest, MissingActionsAreRefusedAtOnce) {
  const FiniteAction none;
  EXPECT_THROW(Extension::RunActions(object, {}), ArgumentError);
  EXPECT_THROW(Extension::RunActions(object, {none}), ArgumentError);
  // A valid first action doesn't help: the whole list is refused before anything starts, as the
  // count of 0 at the end shows.
  EXPECT_THROW(Extension::RunActions(object, {Told("a", 1), none}), ArgumentError);
  EXPECT_THROW(Make<PymSpawn>({none, none}), ArgumentError);
  EXPECT_THROW(Make<PymRepeat>(none, 2), ArgumentError);
  EXPECT_EQ(Running(object), 0);
}

TEST_F(ActionsTest, ErrorEndsOnlyItsOwnRun) {
  ExpectError("no such bee");
  Extension::RunActions(object, {Make<TamsinCallFunc>(this,
                                                      [this] {
                                                        Tell("fails");
                                                        throw UsageError("no such bee");
                                                      }),
                                 Call("never reached")});
  // Shares its target with the failing sequence, and the next run has another target. Both advance
  // in the very frame of the error.
  Extension::RunAction(object, Told("a", 0.25f));
  Extension::RunAction(Scene::Create("other"), Call("other"));
  EXPECT_EQ(Frames(2), "fails a0 other | a1 a! |");
  EXPECT_EQ(Running(object), 0);
}

TEST_F(ActionsTest, PausedTargetsWaitAndDestroyedOnesAreDropped) {
  const Ref<SceneObject> other = Scene::Create("other");
  Extension::RunAction(object, Told("a", 1));
  Extension::RunAction(other, Told("b", 1));
  manager->PauseTarget(other);
  EXPECT_EQ(Frames(1), "a0 |");
  // Returns just the targets that this call paused. `other` was paused before, so resuming the
  // list leaves it waiting and "b" is never told. The paused frame doesn't count as time either:
  // "a" goes on at 0.25.
  const auto paused = manager->PauseAllRunningActions();
  EXPECT_EQ(paused.size(), 1u);
  EXPECT_EQ(Frames(1), "|");
  manager->ResumeTargets(paused);
  EXPECT_EQ(Frames(1), "a0.25 |");

  object->Destroy();
  other->Destroy();
  Engine::Step(0);
  const Ref<SceneObject> gone = Scene::Create("gone");
  gone->DestroyNow();
  Extension::RunAction(gone, Call("never called"));
  // After its target was destroyed, an action is updated once more. It is then removed without being stopped.
  EXPECT_EQ(Frames(2), "a0.5 | |");
  EXPECT_EQ(Running(object) + Running(other) + Running(gone), 0);
}

TEST_F(ActionsTest, RunsAreFoundByTheirTag) {
  const auto tagged = [this](int tag) {
    const FiniteAction action = Told("a", 1);
    action->Tag = tag;
    return action;
  };
  const State seven = Extension::RunAction(object, tagged(7));
  // The tag is set on the inner action, yet the endless run around it is found and stopped by 8.
  Extension::RepeatForever(object, tagged(8));
  EXPECT_EQ(Extension::GetActionState(object, 7), seven);
  EXPECT_EQ(Extension::GetAction(object, 7), seven->Action);
  EXPECT_TRUE(Extension::GetAction(object, 8));
  Extension::StopAction(object, 8);
  EXPECT_FALSE(Extension::GetActionState(object, 8));
  Extension::StopAction(object, seven);
  EXPECT_EQ(Running(object), 0);
}

TEST_F(ActionsTest, RunningActionAllocatesNothing) {
  const FiniteAction move = Make<PymMoveBy>(9.0f, Vec3(9, 0, 0));
  // The long durations keep the measured frame in the middle of all these actions. The frames run
  // beforehand take the allocations made at the start out of the count.
  Extension::RunAction(object, Make<PymSpawn>(Make<PymEaseSineInOut>(move), Make<PymFadeOut>(9.0f)));
  Extension::Repeat(object, 3, Make<PymSequence>(Make<PymScaleTo>(9.0f, 2.0f), Make<PymDelayTime>(1.0f)));
  Run(0.1f);
  const std::optional<int> taken = CountAllocations([this] { manager->OnFrame(); });
  if (!taken) GTEST_SKIP() << "This program does not count.";
  EXPECT_EQ(taken, 0);
  // A string of 100 characters doesn't fit into the string object itself and must allocate. This
  // proves that the counter works, so the 0 above means something.
  EXPECT_GT(CountAllocations([this] { Note(std::string(100, 'x')); }), 0);
}

}  // namespace tansy::Tamsinkit::Actions
