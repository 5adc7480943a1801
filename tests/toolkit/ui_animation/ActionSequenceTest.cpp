/*
 * Checks animation sequences that are read from JSON and run on one scene object. A sequence turns
 * its list of steps into a tween, and the tests advance the engine in quarter seconds and compare
 * the object's place and scale after each frame. They cover serial and parallel steps, relative
 * and absolute targets, loops, steps that act at a single moment, and copies. Durations are
 * checked on the returned tween before time passes.
 */
#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/core/Clock.h"
#include "engine/ui/Canvas.h"
#include "support/EngineTest.h"
#include "toolkit/ui_animation/ActionSequence.h"
#include "toolkit/ui_animation/ActionSteps.h"
#include "toolkit/ui_animation/UI_Registers.h"

namespace tansy::OspreyCore {
namespace {

using Lines = std::vector<std::string>;

class ActionSequenceTest : public EngineTest {
 protected:
  static ActionSequence Read(std::string_view steps) {
    // `steps` holds the JSON objects of the steps, separated by commas, without the surrounding
    // list.
    return ReadRecord<ActionSequence>(Json::Parse("{\"tweenList\": [" + std::string(steps) + "]}"));
  }
  /// Runs `count` frames of 0.25 s each. Returns the object's position and scale after each frame.
  Lines Quarters(int count) {
    Lines lines;
    for (int i = 0; i < count; ++i) {
      // 0.25 is exact in binary, so the frame times add up without rounding and the places can be
      // compared as text.
      Engine::Step(0.25f);
      lines.push_back(Place());
    }
    return lines;
  }
  // Gives x, y and the x scale, for example "4,0 x1.5".
  std::string Place() const {
    const Vec3 place = object->GetNode().LocalPosition();
    return NumberText(place.x) + "," + NumberText(place.y) + " x" +
           NumberText(object->GetNode().LocalScale().x);
  }

  Ref<SceneObject> object = Scene::Create("object");
};

// Ends in a comma so that further steps can be appended. `Read(Move)` relies on the parser
// accepting that comma before the closing bracket.
constexpr const char* Move =
    R"({"type": "Action_Transform_Move", "position": [4, 0, 0], "duration": 1, "easeType": "Linear"},)";

TEST_F(ActionSequenceTest, StepsRunInSequenceOrInParallel) {
  const std::string scale =
      R"("type": "ActionScale", "scale": [3, 3, 3], "relative": false, "duration": 1, "easeType": "Linear")";
  const std::string wait = R"({"type": "Action_Common_DelayTime", "delayTime": 0.5},)";
  // In sequence the durations add up: 1 + 0.5 + 1 = 2.5 s, which the ten frames below cover.
  EXPECT_FLOAT_EQ(Read(Move + wait + "{" + scale + "}").Run(object).LoopDuration(), 2.5f);
  EXPECT_EQ(Quarters(10), (Lines{"1,0 x1", "2,0 x1", "3,0 x1", "4,0 x1", "4,0 x1", "4,0 x1", "4,0 x1.5",
                                 "4,0 x2", "4,0 x2.5", "4,0 x3"}));
  object->GetNode().SetLocalScale(1);
  // The parallel step starts at 0 and ends after 1 s, within the 1.5 s of the other two. The
  // object is still at x = 4 from the first run, so the relative move now ends at 8.
  EXPECT_FLOAT_EQ(Read(Move + wait + "{" + scale + R"(, "isParallel": true, "parallelTime": 0})")
                      .Run(object)
                      .LoopDuration(),
                  1.5f);
  EXPECT_EQ(Quarters(4), (Lines{"5,0 x1.5", "6,0 x2", "7,0 x2.5", "8,0 x3"}));
}

TEST_F(ActionSequenceTest, TweensRunToAValueOrFromIt) {
  // Each case starts at (2,3) with the position (0,4) and lasts 0.5 s. A relative move ends at
  // (2,7), an absolute one passes (1,3.5) on its way to (0,4), and "from" swaps start and end. The
  // first place is taken right after the start, which shows that "from" jumps at once. The
  // constant curve in the last case puts the object at its end in the first frame.
  const struct {
    const char* fields;
    Lines places;
  } cases[] = {
      {R"("relative": true)", {"2,3 x1", "2,5 x1", "2,7 x1"}},
      {R"("relative": false)", {"2,3 x1", "1,3.5 x1", "0,4 x1"}},
      {R"("relative": true, "from": true)", {"2,7 x1", "2,5 x1", "2,3 x1"}},
      {R"("relative": false, "from": true)", {"0,4 x1", "1,3.5 x1", "2,3 x1"}},
      {R"("relative": false, "separateCoordinateAxis": true, "axisType": "Y", "separateAxisValue": 5)",
       {"2,3 x1", "2,4 x1", "2,5 x1"}},
      {R"("relative": true, "delayTime": 0.25)", {"2,3 x1", "2,3 x1", "2,5 x1"}},
      {R"("relative": true, "actionEaseType": "eAnimationCurve", "easeAnimationCurve": [[0, 1], [1, 1]])",
       {"2,3 x1", "2,7 x1", "2,7 x1"}},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.fields);
    object->GetNode().SetLocalPosition({2, 3, 0});
    const ActionSequence sequence = Read(
        std::string(
            R"({"type": "Action_Transform_Move", "position": [0, 4, 0], "duration": 0.5, "easeType": "Linear", )") +
        one.fields + "}");
    const Tween running = sequence.Clone()->Run(object);
    Lines places{Place()};
    for (const std::string& place : Quarters(2)) places.push_back(place);
    EXPECT_EQ(places, one.places);
    // The delayed case has 0.25 s left here and would otherwise move the object during the next
    // case.
    running.Stop();
  }
}

TEST_F(ActionSequenceTest, LoopsFinishBeforeTheNextStep) {
  ActionSequence sequence = Read(Move);
  sequence.loopTime_ = 3;
  // The duration is that of one loop, not 3 s for the three of them.
  EXPECT_FLOAT_EQ(sequence.Run(object).LoopDuration(), 1);
  // After 1.25 s the second loop is a quarter done. Each loop starts from x = 0 again, so the
  // place is 1 and not 5.
  EXPECT_EQ(Quarters(5).back(), "1,0 x1");
  Run(2);
  // The following tween may start only when the three loops are over, after 12 quarters. It lasts
  // one quarter itself, so its note appears within the next two.
  sequence.Run(object, Tween::Value(0, 1, 0.25f, [](float) {}).OnComplete(this, [this] { Note("follows"); }));
  Quarters(12);
  EXPECT_EQ(happened, Lines());
  Quarters(2);
  EXPECT_EQ(happened, Lines{"follows"});
}

TEST_F(ActionSequenceTest, EmptySequenceIsAShortPauseAndAddsNoTime) {
  // Run on its own, an empty sequence lasts 0.1 s. Inside another sequence it adds nothing, so the
  // total below is just the delay of 1 s.
  EXPECT_FLOAT_EQ(ActionSequence().Run(object).LoopDuration(), 0.1f);
  EXPECT_FLOAT_EQ(
      Read(
          R"({"type": "ActionSequence"}, {"type": "Action_Common_DelayTime", "delayTime": 1}, {"type": "ActionBase"})")
          .Run(object)
          .LoopDuration(),
      1);
  EXPECT_FALSE(ActionSequence().Run(nullptr));
}

TEST_F(ActionSequenceTest, InstantStepsActAtTheirTime) {
  const Ref<SceneObject> other = Scene::Create("other");
  ActionSequence sequence = Read(R"({"type": "Action_Common_DelayTime", "delayTime": 0.5},
      {"type": "Action_SceneObject_ActivateOrDeActivate", "reverseSet": true},
      {"type": "Action_Common_CustomLog", "logInfo": "late"},
      {"type": "Action_Common_CustomLog", "logInfo": "early", "isParallel": true, "parallelTime": 0.25})");
  const auto destroys = Action_SceneObject_Destory::Create();
  destroys->WillDestorySceneObject_ = other;
  // Its delay begins after the 0.5 s of the first step, so the object is destroyed at 1 s: it
  // still exists after three quarters and is gone after five.
  destroys->delayTime_ = 0.5f;
  sequence.tweenList_.push_back(destroys);
  // The notes carry the time, which shows that the parallel step, last in the JSON, acts before
  // the others.
  const Log::Listener before = Log::SetListener(
      [this](LogLevel, std::string_view text) { Note(NumberText(Clock::Time()) + " " + std::string(text)); });
  sequence.Run(object);
  Quarters(3);
  EXPECT_FALSE(object->ActiveSelf());
  EXPECT_TRUE(other);
  Quarters(2);
  EXPECT_FALSE(other);
  // The listener refers to this test and must be taken out before the test ends.
  Log::SetListener(before);
  EXPECT_EQ(happened, (Lines{"0.25 early", "0.5 late"}));
}

TEST_F(ActionSequenceTest, FadeAppliesOnlyWithACanvasGroup) {
  const ActionSequence fade = Read(
      R"({"type": "Action_CanvasGroup_Fade", "opacity": 0, "relative": false, "duration": 0.5, "easeType": "Linear",
      "actionEaseType": "eAnimationCurve", "easeAnimationCurve": [[0, 1], [1, 1]]})");
  std::string info;
  EXPECT_FALSE(fade.IsApplyToCreate(object));
  // `GetDebugInfo` appends a line to `info`: red while the object lacks a `CanvasGroup`, green
  // once it has one.
  fade.tweenList_[0]->GetDebugInfo(info, object);
  const Ref<CanvasGroup> group = object->Add<CanvasGroup>();
  EXPECT_TRUE(fade.IsApplyToCreate(object));
  fade.tweenList_[0]->GetDebugInfo(info, object);
  EXPECT_EQ(info,
            "<color=#ff0000>OspreyCore::Action_CanvasGroup_Fade(CanvasGroup/透明度)</color>\n"
            "<color=#00ff00>OspreyCore::Action_CanvasGroup_Fade(CanvasGroup/透明度)</color>\n");
  fade.Clone()->Run(object);
  Quarters(1);
  // Half of the 0.5 s has passed, so the opacity is halfway from 1 to 0. The constant curve would
  // have given 0 already, so the fade takes no account of it.
  EXPECT_FLOAT_EQ(group->Alpha(), 0.5f);
}

TEST_F(ActionSequenceTest, CloneIsIndependentOfItsOriginal) {
  ActionSequence sequence = Read(
      R"({"type": "Action_Common_RemoveWindow", "layerName": "Popup", "windowName": "Shop", "isParallel": true, "parallelTime": 2},
      {"type": "ActionSequence", "loopTime": -1, "loopType": "BackAndForth", "tweenList": [{"type": "Action_Common_DelayTime", "delayTime": 3}]})");
  static_cast<ActionWindow&>(*sequence.tweenList_[0]).UIWindowNameList_ = {"Shop", "Mail"};
  const std::shared_ptr<ActionBase> clone = sequence.Clone();
  // Kept as a snapshot, to show below that a change to the original doesn't reach the clone.
  const Json json = WriteRecord(clone);
  EXPECT_EQ(json,
            WriteRecord(std::static_pointer_cast<ActionBase>(std::make_shared<ActionSequence>(sequence))));
  sequence.tweenList_[0]->parallelTime_ = 5;
  EXPECT_EQ(json, WriteRecord(clone));
  const auto& steps = static_cast<const ActionSequence&>(*clone).tweenList_;
  // The step must keep its derived type and that type's own fields, here the list of names,
  // although it is copied through its base class.
  EXPECT_EQ(static_cast<const ActionWindow&>(*steps[0]).UIWindowNameList_, (Lines{"Shop", "Mail"}));
  EXPECT_EQ(json["tweenList"][1]["tweenList"][0]["delayTime"].ToText(), "3");
}

}  // namespace
}  // namespace tansy::OspreyCore
