/*
 * Plays curve-driven movements on a separate node, `moved`, and records where it is after each
 * time step. Make supplies a template with a short movement along x and notes for its end and its
 * interruption; the tests then change its info before SetIsExecute(true) starts the run. Places
 * returns the path as text, while `happened` tells how the run ended. The node outlives runs that
 * destroy their own object, so its place can still be read.
 */
#include "game/widgets/effects/CurveTemplateTest.h"

#include "base/Numbers.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

class CurveTemplateTests : public EngineTest {
 protected:
  /// Makes a template that moves its target by 4 along the x axis in half a second.
  Ref<CurveTemplate> Make() {
    const Ref<CurveTemplate> made = Scene::Create("template")->Add<CurveTemplate>();
    made->target = moved;
    // The curve gives the share of the distance: at 0.25 seconds it is 0.5, which makes 2 of the 4
    // units.
    made->animX = Curve({{0, 0}, {0.5f, 1}});
    made->info.distanceX = 4;
    made->endCallBack = {this, [this] { Note("end"); }};
    made->interruptCallBack = {this, [this] { Note("interrupted"); }};
    return made;
  }
  // The list begins with the place before the first step, so it has one entry more than `frames`.
  Lines Places(int frames, float seconds) {
    Lines places{Place()};
    for (int i = 0; i < frames; ++i) {
      Engine::Step(seconds);
      places.push_back(Place());
    }
    return places;
  }
  // Rounding to hundredths hides float errors that would otherwise spoil the comparison of texts.
  std::string Place() const {
    const Vec3 place = moved->LocalPosition();
    return NumberText(std::round(place.x * 100) / 100) + "," + NumberText(std::round(place.y * 100) / 100);
  }

  Ref<Node> moved = Scene::Create("moved")->GetNode();
};

TEST_F(CurveTemplateTests, FinishedRunDestroysItsObject) {
  moved->SetLocalPosition({1, 1, 0});
  const Ref<CurveTemplate> run = Make();
  run->info.delay = 0.25f;
  run->SetIsExecute(true);
  // The first step is used up by the delay. Then the start at 1 gains 4 * 0.5 and 4 * 1, giving 3
  // and 5, and the last step finds the run over.
  EXPECT_EQ(Places(4, 0.25f), (Lines{"1,1", "1,1", "3,1", "5,1", "5,1"}));
  EXPECT_EQ(happened, Lines{"end"});
  EXPECT_FALSE(run);
}

TEST_F(CurveTemplateTests, DurationStretchesTheCurvesAndALoopRunsUntilStopped) {
  const Ref<CurveTemplate> run = Make();
  run->info.duration = 2;
  run->info.loop = true;
  run->info.autoDestroy = false;
  for (const float at : {0.0f, 0.5f, 0.9f})
    run->progressCallBacks.push_back({at, {this, [this, at] { Note(NumberText(at)); }}});
  run->SetIsExecute(true);
  // The curve of 0.5 seconds is stretched to 2. The third step ends at 2.25 seconds, which is 0.25
  // into the second round: 4 * 0.25 / 2 = 0.5.
  EXPECT_EQ(Places(5, 0.75f), (Lines{"0,0", "1.5,0", "3,0", "0.5,0", "2,0", "3.5,0"}));
  EXPECT_FLOAT_EQ(run->Length(), 2);
  run->SetIsExecute(false);
  // The step from 1.5 to 2.25 seconds passes 0.9 of the first round, at 1.8, and the start of the
  // second. Both are noted, the 0 first. Stopping by hand counts as an interruption, not as an
  // end.
  EXPECT_EQ(happened, (Lines{"0", "0.5", "0", "0.9", "0.5", "interrupted"}));
  EXPECT_TRUE(run);
}

TEST_F(CurveTemplateTests, TwoRelativeRunsAddTheirMovements) {
  const Ref<CurveTemplate> right = Make(), path = Make();
  // Without moveTo, a run adds its movement instead of setting a place, so two runs can share one
  // target.
  for (const Ref<CurveTemplate>& run : {right, path}) run->info.moveTo = false;
  path->info.path = 0;
  path->path = Curve({{0, 0}, {0.25f, 1}, {0.5f, 0}});
  path->dir = path->animX;
  right->SetIsExecute(true);
  path->SetIsExecute(true);
  // Halfway each run adds 2 in x, and the peak of the path curve adds 4 in y. At the end x is 4 +
  // 4, and y is back at 0.
  EXPECT_EQ(Places(2, 0.25f), (Lines{"0,0", "4,4", "8,0"}));
}

TEST_F(CurveTemplateTests, RunIsInterruptedWhenItsTargetIsDestroyed) {
  const Ref<CurveTemplate> run = Make();
  run->SetIsExecute(true);
  moved->Object().DestroyNow();
  // The loss of the target is noticed in the next frame and ends the run as interrupted.
  Frame();
  EXPECT_EQ(happened, Lines{"interrupted"});
}

TEST_F(CurveTemplateTests, InfoIsPrintedAsText) {
  CurveTemplateInfo info, other;
  info.distanceX = 1.5f;
  info.pathRate = 7;
  other.SetInfo(info);
  // SetInfo leaves pathRate alone, so the 7 is not taken over; the text below doesn't mention it
  // either.
  EXPECT_EQ(other.pathRate, 1);
  EXPECT_EQ(other.ToText(),
            "[CurveTemplateInfo] scale = 1 moveTo = True path = -1 delay = 0 duration = -1 distanceX = 1.5 "
            "distanceY = 0 distanceZ = 0 "
            "scaleX = 1 scaleY = 1 rotationZ = 0 loop = False autoDestroy = True");
}

TEST_F(CurveTemplateTests, DesignTestMovesTheObjectThatItIsOn) {
  const Ref<CurveTemplate> act = Scene::Create("template", moved)->Add<CurveTemplate>();
  moved->Object().Add<CurveTemplateTest>();
  Frame();
  EXPECT_EQ(act->target, moved);
  act->SetIsExecute(true);
  Run(1);
  // By default a run destroys its object, as autoDestroy = True above shows. That this one
  // survives means the component on `moved` changes more than the target.
  EXPECT_TRUE(act);
}

TEST_F(CurveTemplateTests, RunRestartedByItsLastCallbackPlaysWhole) {
  const Ref<CurveTemplate> run = Make();
  run->info.autoDestroy = false;
  run->progressCallBacks = {{1, {this, [this, run] {
                                   Note("there");
                                   // The size is 1 in the first run and 3 in the second, so this
                                   // restarts the movement once and not forever.
                                   if (happened.size() > 1) return;
                                   run->SetIsExecute(false);
                                   run->SetIsExecute(true);
                                 }}}};
  run->SetIsExecute(true);
  // The second run starts from 4, where the first one ended, and covers its full distance up to 8.
  EXPECT_EQ(Places(4, 0.25f), (Lines{"0,0", "2,0", "4,0", "6,0", "8,0"}));
  EXPECT_EQ(happened, (Lines{"there", "end", "there", "end"}));
}

TEST_F(CurveTemplateTests, CallbackCanStopItsRunAndAnEmptyRunEndsAtOnce) {
  const Ref<CurveTemplate> run = Make();
  run->progressCallBacks.push_back({0.5f, {this, [run] { run->SetIsExecute(false); }}});
  // Both callbacks are due at the same progress. Once the first has stopped the run, this one must
  // not be called any more.
  run->progressCallBacks.push_back({0.5f, {this, [this] { Note("after the stop"); }}});
  run->SetIsExecute(true);
  Frame();
  Engine::Step(0.3f);
  const Ref<CurveTemplate> empty = Make();
  empty->animX = Curve();
  // A loop without length would have no end, so an empty curve has to finish with "end" even
  // though looping is on.
  empty->info.loop = true;
  empty->SetIsExecute(true);
  EXPECT_EQ(happened, (Lines{"interrupted", "end"}));
}

}  // namespace
}  // namespace tansy
