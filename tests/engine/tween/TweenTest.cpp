/*
 * Checks single tweens: their timing, options, callbacks, and what happens when they are stopped,
 * completed or lose their target. A tween is set up through chained calls and first advances in
 * the next `Engine::Step`, so each test starts its tweens, runs frames of known length and then
 * compares positions and notes. The handle turns false once its tween has ended, unless the tween
 * was told to stay. Later tests let callbacks interfere with running tweens, and check that
 * punches, shakes and arcs end exactly on their final values.
 */
#include "base/Errors.h"
#include "base/Numbers.h"
#include "engine/core/Clock.h"
#include "engine/tween/Sequence.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

class TweenTest : public EngineTest {
 protected:
  /// Runs `count` frames of 0.25 s each. Returns the node's x after each frame.
  Lines Quarters(int count) {
    Lines lines;
    for (int i = 0; i < count; ++i) {
      Engine::Step(0.25f);
      lines.push_back(NumberText(std::round(node->LocalPosition().x * 100) / 100));
    }
    return lines;
  }
  Delegate<> Notes(std::string what) {
    return {this, [this, what] { Note(NumberText(static_cast<float>(Clock::Time())) + " " + what); }};
  }

  Ref<SceneObject> object = Scene::Create("object");
  Ref<Node> node = object->GetNode();
};

TEST_F(TweenTest, RunsFromTheNextFrameToItsExactEndAndFreesItself) {
  // Tweens also run on an object that is inactive.
  object->SetActive(false);
  const Tween tween = Tween::Value(0, 1, 0.5f, {this, [this](float value) { Note(NumberText(value)); }})
                          .Ease(Ease::Linear)
                          .OnComplete(this, [this] { Note("complete"); })
                          .OnStopped(this, [this] { Note("stopped"); });
  // Even a tween of 0 s waits for the next frame, which leaves time to chain options and callbacks
  // after its creation.
  const Tween atOnce = Tween::LocalX(node, 7, 0).OnComplete(this, [this] { Note("at once"); });
  EXPECT_TRUE(tween.IsPlaying() && atOnce.IsPlaying());
  EXPECT_EQ(node->LocalPosition().x, 0);
  // The third frame reaches 0.6 s, past the end at 0.5 s, yet the callback gets exactly 1 rather
  // than 1.2. The fourth frame must add nothing.
  for (int i = 0; i < 4; ++i) Engine::Step(0.2f);
  EXPECT_EQ(happened, (Lines{"0.4", "at once", "0.8", "1", "complete", "stopped"}));
  EXPECT_EQ(node->LocalPosition().x, 7);
  EXPECT_FALSE(tween || tween.IsPlaying() || tween.IsComplete() || atOnce);
  // Calls on a tween that has ended have no effect.
  tween.Loops(3).Delay(1).Complete();
}

TEST_F(TweenTest, EachOptionShapesTheMotion) {
  const struct {
    const char* what;
    std::function<Tween()> start;
    Lines quarters;
  } cases[] = {
      {"out quad unless told", [&] { return Tween::LocalX(node, 16, 1); }, {"7", "12", "15", "16", "16"}},
      {"delay",
       [&] { return Tween::LocalX(node, 8, 0.5f).Delay(0.5f).Ease(Ease::Linear); },
       {"0", "0", "4", "8"}},
      {"relative", [&] { return Tween::LocalX(node, 8, 0.5f).Relative().Ease(Ease::Linear); }, {"14", "18"}},
      {"from", [&] { return Tween::LocalX(node, 2, 0.5f).From().Ease(Ease::Linear); }, {"6", "10"}},
      {"from, relative",
       [&] { return Tween::LocalX(node, 2, 0.5f).From().Relative().Ease(Ease::Linear); },
       {"11", "10"}},
      {"restart, after one delay",
       [&] { return Tween::LocalX(node, 8, 0.5f).Loops(2).Delay(0.25f).Ease(Ease::Linear); },
       {"0", "4", "8", "4", "8"}},
      {"back and forth",
       [&] { return Tween::LocalX(node, 8, 0.5f).Loops(3, Loop::BackAndForth).Ease(Ease::InQuad); },
       {"2", "8", "2", "0", "2", "8"}},
      {"an even number ends at the start",
       [&] { return Tween::LocalX(node, 8, 0.5f).Loops(2, Loop::BackAndForth); },
       {"6", "8", "6", "0", "0"}},
      {"incremental",
       [&] { return Tween::LocalX(node, 8, 0.5f).Loops(2, Loop::Incremental).Ease(Ease::Linear); },
       {"4", "8", "12", "16", "16"}},
      {"a curve",
       [&] {
         // The curve's values are shares of the way and may exceed 1: the key with value 2 takes
         // the node to 16 before it ends at 8.
         return Tween::LocalX(node, 8, 1).Ease(Curve({{0, 0}, {0.5f, 2}, {1, 1}}));
       },
       {"10", "16", "13", "8"}},
  };
  for (const auto& one : cases) {
    // The label decides where the node starts, so rewording one can change its case. From 10,
    // "relative" ends at 10 + 8 = 18, "from" runs from 2 to 10, and "from, relative" runs from 10
    // + 2 = 12 to 10.
    const bool startsAtTen = std::string_view(one.what).find("elative") != std::string_view::npos ||
                             std::string_view(one.what).starts_with("from");
    node->SetLocalPosition({startsAtTen ? 10.0f : 0.0f, 3, 0});
    const Tween tween = one.start();
    // The number of listed positions is also the number of frames, so a list must be long enough
    // for its tween to end, or the next check fails. On the way back, the ease is mirrored: with
    // `Ease::InQuad`, the node is at 8 * 0.25 = 2 halfway through either direction.
    EXPECT_EQ(Quarters(static_cast<int>(one.quarters.size())), one.quarters) << one.what;
    EXPECT_FALSE(tween) << one.what;
  }
  EXPECT_EQ(node->LocalPosition().y, 3) << "A tween of one axis has changed another axis.";
}

TEST_F(TweenTest, RotationsTakeTheShortWayUnlessRelative) {
  node->SetLocalEuler({0, 0, 350});
  Tween::LocalRotation(node, {0, 0, 30}, 1).Ease(Ease::Linear);
  // The short way from 350 to 30 is 40 degrees through 0, so half of it ends at 10. The long way
  // would pass 190.
  Engine::Step(0.5f);
  EXPECT_NEAR(node->LocalEuler().z, 10, 0.01f);
  Engine::Step(0.5f);
  EXPECT_NEAR(node->LocalEuler().z, 30, 0.01f);
  // A relative turn keeps its full angle. A quarter of 720 is 180, so the node gets from 30 to
  // 210; by the short way, two whole turns would be no motion at all.
  Tween::Rotation(node, {0, 0, 720}, 1).Relative().Ease(Ease::Linear);
  Engine::Step(0.25f);
  EXPECT_NEAR(node->LocalEuler().z, 210, 0.01f);
}

TEST_F(TweenTest, StopCompleteAndDestroyRaiseTheRightCallbacks) {
  const auto start = [this](std::string name) {
    return Tween::LocalX(node, 8, 1)
        .OnComplete(Notes(name + " complete"))
        .OnStopped(Notes(name + " stopped"));
  };
  // `Stop` leaves the node where it is and raises only `OnStopped`. `Complete` below jumps to the
  // end and raises `OnComplete` first, then `OnStopped`. Both act at once, without a frame, so
  // their notes show time 0.
  start("stopped").Stop();
  EXPECT_EQ(node->LocalPosition().x, 0);
  // An odd number of loops back and forth ends at the target, so the jump goes to 8.
  start("completed").Loops(3, Loop::BackAndForth).Complete();
  EXPECT_EQ(node->LocalPosition().x, 8);
  // An endless tween has no end to complete, so only `OnStopped` is raised.
  start("endless").Loops(-1).Complete();
  node->SetLocalPosition({0, 0, 0});
  // `From` puts the node at 8 right away rather than in the next frame, so the old position isn't
  // shown for one frame.
  const Tween kept = start("kept").From().KeepAfterEnd();
  EXPECT_EQ(node->LocalPosition().x, 8);
  Engine::Step(2);
  EXPECT_TRUE(kept.IsComplete() && !kept.IsPlaying());
  // `Rewind` doesn't start the tween again. The next second passes without a note, and only `Play`
  // lets it complete a second time, at 4 s.
  kept.Rewind();
  EXPECT_FALSE(kept.IsComplete());
  Engine::Step(1);
  kept.Play();
  Engine::Step(1);
  const Tween orphan = start("orphan");
  // Destroying the target ends both tweens without any callback, even the one kept after its end.
  object->Destroy();
  Engine::Step(0.25f);
  Engine::Step(2);
  EXPECT_FALSE(orphan || kept);
  EXPECT_EQ(happened, (Lines{"0 stopped stopped", "0 completed complete", "0 completed stopped",
                             "0 endless stopped", "2 kept complete", "4 kept complete"}));
}

TEST_F(TweenTest, PausedAndUnscaledTweensKeepTheirOwnTime) {
  const Tween paused = Tween::LocalX(node, 8, 1).Ease(Ease::Linear);
  const Tween real = Tween::LocalY(node, 8, 1).Ease(Ease::Linear).Unscaled();
  // At half speed, a frame of 0.5 s moves `paused` by 0.25 s, to x = 2, and `real` by the full 0.5
  // s, to y = 4. While `paused` stands still, `real` goes on. The last frame adds 0.125 s to the
  // first and completes the second.
  Clock::SetTimeScale(0.5f);
  Engine::Step(0.5f);
  EXPECT_EQ(node->LocalPosition(), Vec3(2, 4, 0));
  paused.Pause();
  Engine::Step(0.25f);
  paused.Play();
  Engine::Step(0.25f);
  EXPECT_EQ(node->LocalPosition(), Vec3(3, 8, 0));
  EXPECT_TRUE(paused.IsPlaying() && !real);
}

TEST_F(TweenTest, StopAllStopsOnlyTweensOfThatComponent) {
  const Ref<CanvasGroup> group = object->Add<CanvasGroup>();
  const Tween moves = Tween::LocalX(node, 8, 1);
  const Tween fades = Tween::Alpha(group, 0, 1).OnStopped(Notes("fade stopped"));
  // A value tween has no target of its own. The component passed as its owner makes `StopAll` find
  // it.
  const Tween steps = Tween::Value(0, 1, 1, group.Get(), [](float) {}).OnStopped(Notes("value stopped"));
  const Tween named = Tween::Scale(node, 2, 1).Id("star");
  // Only the fading step belongs to the group. It stops, while the sequence goes on with its other
  // step and completes at 1 s.
  const Tween mixed = Sequence()
                          .Append(Tween::LocalY(node, 8, 1).OnComplete(Notes("moved")))
                          .Join(Tween::Alpha(group, 0.5f, 1).OnStopped(Notes("step stopped")))
                          .OnComplete(Notes("mixed complete"));
  // The group is the only target here, so stopping the one step also stops the sequence, despite
  // its endless loops. Unlike the loss of a destroyed target, this raises `OnStopped`.
  const Tween endless =
      Sequence().Append(Tween::Alpha(group, 0, 1)).Loops(-1).OnStopped(Notes("endless stopped"));
  Engine::Step(0.5f);
  const float alpha = group->Alpha();
  Tween::StopAll(group);
  Tween::StopById("star");
  EXPECT_TRUE(moves && mixed && !fades && !steps && !named && !endless);
  Engine::Step(0.5f);
  EXPECT_EQ(group->Alpha(), alpha);
  EXPECT_EQ(happened, (Lines{"0.5 fade stopped", "0.5 value stopped", "0.5 step stopped",
                             "0.5 endless stopped", "1 moved", "1 mixed complete"}));
}

TEST_F(TweenTest, CallbacksMayStopStartAndDestroyTweens) {
  const Ref<SceneObject> other = Scene::Create("other");
  const Tween later = Tween::LocalX(other->GetNode(), 8, 1).OnComplete(Notes("never: its target is gone"));
  Tween::Value(0, 1, 1,
               {this,
                [other](float) {
                  // The callback runs in every frame, but the object exists only in the first of
                  // them.
                  if (other) other->DestroyNow();
                }})
      .OnComplete(this, [this] {
        // These tweens are added while the engine is still running the tweens of this frame. They
        // must not disturb that, and they run in the next frame, at 1.25 s.
        for (int i = 0; i < 1000; ++i) Tween::LocalY(node, 5, 0);
        Tween::LocalX(node, 8, 0).OnComplete(Notes("started by another"));
      });
  // The tween itself ends normally, as its node still exists. Only the callback is dropped, since
  // its owner was destroyed.
  Tween::LocalX(node, 0, 1).OnComplete(&other->GetNode(), Notes("never: its owner is gone"));
  // The handle is declared first so that the callback can refer to it. The callback runs no
  // earlier than the next frame, when the handle has been assigned.
  Tween self;
  self = Tween::Value(0, 1, 1, {this, [&self](float) { self.Stop(); }})
             .OnComplete(Notes("never: stopped by its own step"));
  Tween eager;
  eager = Tween::Value(0, 1, 1, {this, [&eager](float) { eager.Complete(); }})
              .OnComplete(Notes("completed by its own step"));
  Tween whole;
  // The call is due at the very start, so the sequence completes itself in its first frame. The
  // step that is jumped over doesn't raise its own `OnComplete`.
  whole = Sequence()
              .Call(this, [&whole] { whole.Complete(); })
              .Append(Tween::LocalZ(node, 3, 5).OnComplete(Notes("never: jumped over")))
              .OnComplete(Notes("completed from within"));
  // An exception from a callback is reported but doesn't hold up the tween, which still completes
  // after 0.5 s. In the same way, a failing `OnComplete` below doesn't keep `OnStopped` from being
  // raised.
  ExpectError("broken step");
  Tween::Value(0, 1, 0.5f, [](float) {
    throw UsageError("broken step");
  }).OnComplete(Notes("its time went on"));
  ExpectError("broken handler");
  Tween::LocalZ(node, 1, 0)
      .OnComplete([] { throw UsageError("broken handler"); })
      .OnStopped(Notes("the rest goes on"));
  for (int i = 0; i < 5; ++i) Engine::Step(0.25f);
  EXPECT_FALSE(later || self || eager || whole);
  EXPECT_EQ(happened, (Lines{"0.25 completed by its own step", "0.25 completed from within",
                             "0.25 the rest goes on", "0.5 its time went on", "1.25 started by another"}));
}

TEST_F(TweenTest, PunchesShakesAndArcsEndAtTheirTarget) {
  node->SetLocalScale(2);
  Tween::Punch(node, {1, 1, 0}, 1, "tap");
  Engine::Step(1.0f / 16);
  EXPECT_NEAR(node->LocalScale().x, 3, 0.01f);
  // `Punch` changes the node's scale for a moment. If a second punch starts during the first one, the node
  // must still return to its original scale.
  Tween::Punch(node, {1, 1, 0}, 1, "tap");
  const Tween shake = Tween::ShakePosition(node, 1, {.strength = {5, 5, 0}, .vibrato = 20, .fades = false});
  // The middle point pulls the arc without lying on it. Halfway, the flier is at 0.5 * (4, 8) +
  // 0.25 * (8, 0) = (4, 4).
  const Tween arc = Tween::Arc(Scene::Create("flier")->GetNode(), {4, 8, 0}, {8, 0, 0}, 1).Ease(Ease::Linear);
  float farthest = 0;
  for (int i = 0; i < 30; ++i) {
    Engine::Step(1.0f / 60);
    farthest = std::max(farthest, glm::length(node->LocalPosition()));
  }
  EXPECT_GT(farthest, 3);
  // The strength limits the distance, not each axis by itself: 5 on both axes would be about 7.07
  // away.
  EXPECT_LE(farthest, 5.001f);
  EXPECT_NEAR(Object("flier")->GetNode().Position().x, 4, 0.01f);
  EXPECT_NEAR(Object("flier")->GetNode().Position().y, 4, 0.01f);
  // Together with the 30 frames, this takes all remaining tweens just past 1 s. They must land
  // exactly on their end values, so the checks allow no tolerance.
  Engine::Step(0.51f);
  EXPECT_EQ(node->LocalScale(), Vec3(2, 2, 2));
  EXPECT_EQ(node->LocalPosition(), Vec3(0, 0, 0));
  EXPECT_EQ(Object("flier")->GetNode().Position(), Vec3(8, 0, 0));
  EXPECT_FALSE(shake || arc);
}

}  // namespace
}  // namespace tansy
