/*
 * Checks how a sequence places its steps, pauses and calls on one timeline and runs them frame by
 * frame. The tests build a sequence, advance the engine, and compare the node's rounded positions
 * and the notes left by callbacks with lists worked out by hand. A sequence needs no start call
 * and goes on running even if nobody keeps its handle. The notes carry the clock's time, so they
 * show in which frame a callback ran as well as the order.
 */
#include "base/Errors.h"
#include "base/Numbers.h"
#include "engine/core/Clock.h"
#include "engine/tween/Sequence.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

class SequenceTest : public EngineTest {
 protected:
  /// Runs `count` frames of 0.1 s each. Returns the node's position after each frame.
  Lines Tenths(int count) {
    Lines lines;
    for (int i = 0; i < count; ++i) {
      Engine::Step(0.1f);
      const Vec3 place = node->LocalPosition();
      // Rounding to tenths keeps small float errors out of the text that the tests compare.
      lines.push_back(NumberText(std::round(place.x * 10) / 10) + "," +
                      NumberText(std::round(place.y * 10) / 10));
    }
    return lines;
  }
  Delegate<> Notes(std::string what) {
    return {this, [this, what] { Note(NumberText(static_cast<float>(Clock::Time())) + " " + what); }};
  }
  // Linear steps cover equal distances in equal times, so the expected positions can be worked out
  // in the head.
  Tween X(float to, float seconds) { return Tween::LocalX(node, to, seconds).Ease(Ease::Linear); }
  Tween Y(float to, float seconds) { return Tween::LocalY(node, to, seconds).Ease(Ease::Linear); }

  Ref<Node> node = Scene::Create("object")->GetNode();
};

TEST_F(SequenceTest, StepsAndCallsRunAtTheirTimes) {
  const Tween whole = Sequence()
                          .Append(X(2, 0.2f).OnComplete(Notes("first")))
                          .Join(Y(1, 0.1f))
                          .AppendPause(0.1f)
                          .Call(Notes("called"))
                          .Append(X(2, 0.2f).Relative().Delay(0.1f))
                          .Insert(0.3f, Y(5, 0.4f))
                          .CallAt(0.1f, Notes("called early"))
                          .Delay(0.1f)
                          .OnComplete(Notes("complete"));
  EXPECT_FLOAT_EQ(whole.LoopDuration(), 0.7f);
  // The first frame only uses up the delay, which `LoopDuration` leaves out. In the fifth frame,
  // the sequence is at 0.4 s: the relative step on x is still in its own delay, and the inserted
  // step on y has done a quarter of its way from 1 to 5, so the node is at "2,2". That step starts
  // from 1, where the joined one ended.
  EXPECT_EQ(Tenths(8), (Lines{"0,0", "1,1", "2,1", "2,1", "2,2", "3,3", "4,4", "4,5"}));
  EXPECT_EQ(happened, (Lines{"0.2 called early", "0.3 first", "0.4 called", "0.8 complete"}));
  EXPECT_FALSE(whole);
}

TEST_F(SequenceTest, LoopsRestartReverseOrContinue) {
  const struct {
    Loop loop;
    Lines places;
    // Calls run only on the way forward, so `Loop::BackAndForth` notes each of them once in two
    // loops. The other kinds of loop play forward twice and repeat them.
    Lines calls;
  } cases[] = {
      {Loop::Restart, {"1,0", "2,0", "2,1", "1,0", "2,0", "2,1"}, {"begin", "turn", "begin", "turn"}},
      {Loop::BackAndForth, {"1,0", "2,0", "2,1", "2,0", "1,0", "0,0"}, {"begin", "turn"}},
      {Loop::Incremental, {"1,0", "2,0", "2,1", "3,1", "4,1", "4,2"}, {"begin", "turn", "begin", "turn"}},
  };
  for (const auto& one : cases) {
    happened.clear();
    node->SetLocalPosition({0, 0, 0});
    const Tween whole = Sequence()
                            .Call(this, [this] { Note("begin"); })
                            .Append(X(2, 0.2f))
                            .Call(this, [this] { Note("turn"); })
                            .Append(Y(1, 0.1f))
                            .Loops(2, one.loop);
    EXPECT_EQ(Tenths(6), one.places) << EnumText(one.loop);
    EXPECT_EQ(happened, one.calls) << EnumText(one.loop);
    EXPECT_FALSE(whole) << EnumText(one.loop);
  }
}

TEST_F(SequenceTest, LongFrameRunsAllStepsAndCallsInOrder) {
  Sequence()
      .Append(X(2, 0.2f))
      .Call(Notes("a"))
      .Append(X(0, 0.2f))
      .Call(Notes("b"))
      .Loops(3)
      .OnComplete(Notes("complete"));
  Engine::Step(1.1f);
  // One loop lasts 0.4 s, so 1.1 s are two whole loops and 0.3 s of the third. That is past "a"
  // and halfway from 2 back to 0. All notes show 1.1, the time of the frame, not the moment at
  // which each call was due.
  EXPECT_EQ(happened, (Lines{"1.1 a", "1.1 b", "1.1 a", "1.1 b", "1.1 a"}));
  EXPECT_NEAR(node->LocalPosition().x, 1, 0.001f);
  Engine::Step(9);
  EXPECT_EQ(happened.size(), 7u);
  EXPECT_EQ(happened.back(), "10.1 complete");
}

TEST_F(SequenceTest, EaseOfASequenceAlsoShiftsItsCalls) {
  // The ease applies to the time of the whole sequence. After 0.5 s, `Ease::OutQuad` has moved the sequence
  // on to 0.75 s, so the call is due.
  Sequence().Append(X(10, 1)).CallAt(0.75f, Notes("called")).Ease(Ease::OutQuad);
  EXPECT_EQ(Tenths(5), (Lines{"1.9,0", "3.6,0", "5.1,0", "6.4,0", "7.5,0"}));
  EXPECT_EQ(happened, Lines{"0.5 called"});
}

TEST_F(SequenceTest, NestedSequencesLoopAndRunBackwards) {
  // Inside another sequence, an endless one counts as a single loop. One pass of `whole` therefore
  // lasts 0.2 s for `inner` and 2 * 0.2 s for `twice`, and both passes fill the 12 frames.
  const Tween inner = Sequence().Append(X(1, 0.1f)).Append(X(0, 0.1f)).Loops(-1);
  const Tween twice = Sequence().Append(Y(1, 0.1f)).Append(Y(2, 0.1f)).Loops(2).OnComplete(Notes("inner"));
  const Tween whole = Sequence().Append(inner).Append(twice).Loops(2, Loop::BackAndForth);
  EXPECT_EQ(Tenths(12),
            (Lines{"1,0", "0,0", "0,1", "0,2", "0,1", "0,2", "0,1", "0,2", "0,1", "0,0", "1,0", "0,0"}));
  // `twice` completes at 0.6 s, on the way forward. Running it backwards doesn't raise the
  // callback again.
  EXPECT_EQ(happened, Lines{"0.6 inner"});
  EXPECT_FALSE(whole || inner || twice);
}

TEST_F(SequenceTest, SequenceStopsWhenAllItsTargetsAreGone) {
  const Ref<SceneObject> other = Scene::Create("other");
  const auto start = [&](const std::string& name) {
    return Sequence()
        .Append(Tween::LocalX(other->GetNode(), 1, 0.1f).OnComplete(Notes(name + " step")))
        .AppendPause(0.1f)
        .Call(Notes(name + " called"))
        .OnStopped(Notes(name + " stopped"));
  };
  const Tween both = Sequence().Append(start("both")).Join(X(1, 0.1f)).OnComplete(Notes("both complete"));
  const Tween one = start("one");
  // This sequence has no target at all, so it can't lose its last one and must run to its end.
  const Tween none = Sequence().AppendPause(0.2f).Call(Notes("none called"));
  Engine::Step(0.05f);
  other->DestroyNow();
  Engine::Step(0.05f);
  EXPECT_TRUE(both && none && !one);
  Engine::Step(0.2f);
  // `both` lives on because its joined step moves `node`. The nested sequence has lost its only
  // target, so its call no longer runs, but its 0.2 s still count. No "stopped" note appears,
  // since `OnStopped` isn't raised when targets are destroyed.
  EXPECT_EQ(happened, (Lines{"0.3 both complete", "0.3 none called"}));
}

TEST_F(SequenceTest, StepBelongsToOnlyOneSequence) {
  const Tween step = X(1, 1);
  const Sequence whole = Sequence().Append(step);
  EXPECT_THROW(Sequence().Append(step), UsageError);
  // Once a step is in a sequence, its timing is fixed. A later delay would shift it on a timeline
  // that is already laid out.
  EXPECT_THROW(step.Delay(1), UsageError);
  EXPECT_THROW(whole.Append(whole), UsageError);
  // Stopping a sequence also frees its steps.
  whole.Append(Y(1, 1)).Stop();
  EXPECT_FALSE(step || whole);
  Engine::Step(2);
  EXPECT_EQ(node->LocalPosition(), Vec3(0, 0, 0));
}

}  // namespace
}  // namespace tansy
