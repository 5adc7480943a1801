/*
 * Tests how an animator moves through the states of its data, applies poses to the parts below it
 * and reports the motion of its root. The fixture's constructor holds the data and templates as
 * JSON, and `Make` creates an object from one of them. `Watch` notes changes of state in
 * `happened`, and the tests compare these notes with the expected order and times.
 */
#include <cmath>
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/effects/Animator.h"
#include "engine/ui/Canvas.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

class AnimatorTest : public ContentTest {
 protected:
  // Curves are lists of pairs of time and value. The body of `Walker` doesn't start with neutral
  // values, so tests can tell that poses build on them: halfway through `Bow`, y is 5 - 1 = 4 and
  // alpha is 0.5 * 0.5 = 0.25.
  AnimatorTest()
      : ContentTest({{"data/Walker.json", R"({"states": {
                         "Stand": {"loop": true, "parts": {"Body": {"scaleY": [[0, 1], [1, 1.5], [2, 1]]}}},
                         "Sit": {"loop": true},
                         "StandUp": {"length": 0.5, "next": "Stand"},
                         "Bow": {"parts": {"Body": {"y": [[0, 0], [1, -2]], "alpha": [[0, 1], [1, 0]]}}},
                         "Walk": {"loop": true, "length": 1, "parts": {"": {"z": [[0, 0], [1, 3]]}}}}})"},
                     {"templates/Walker.json", R"({"Animator": "Walker", "children": {
                         "Body": {"position": [5, 5, 0], "scale": 2, "CanvasGroup": {"alpha": 0.5}}}})"},
                     {"templates/Slow.json",
                      R"({"Animator": {"data": "Walker", "start": "Bow", "framesPerSecond": 15},
                         "children": {"Body": {}}})"},
                     {"templates/Blank.json", R"({"Animator": {}})"}}) {}

  Ref<Animator> Make(const char* key) { return Assets::Instantiate(key)->Get<Animator>(); }

  /// Runs for `seconds` and notes each new state, with the time since the call in tenths of a second.
  void Watch(const Ref<Animator>& animator, float seconds) {
    std::string last;
    for (int i = 0; i < std::lround(seconds * 10); ++i) {
      const std::string next = animator->NextState().name;
      const std::string now = animator->CurrentState().name + (next.empty() ? "" : " to " + next);
      // A cross-fade counts as a state of its own, such as "Stand to Bow", until there is no next
      // state. The state is read before each step, so a change shows up at the first look after
      // it.
      if (std::exchange(last, now) != now) Note(std::to_string(i) + " " + now);
      Run(0.1f);
    }
  }
};

TEST_F(AnimatorTest, StatesFollowTheirDataAndFlags) {
  const Ref<Animator> walker = Make("Walker");
  walker->Play("StandUp");
  Watch(walker, 1);
  walker->CrossFade("Bow", 0.3f);
  Watch(walker, 3);
  // The animator's data has no state of this name.
  walker->Play("Sneeze");
  // The unknown state lasts one second and then gives way to `Stand`, hence "10 Stand".
  Watch(walker, 2);
  // A flag with the name of a state fades to this state, and back to `Stand` when it is cleared.
  // `Hungry` isn't a state in the data, so it changes nothing.
  walker->SetBool("Walk", true);
  walker->SetBool("Hungry", true);
  Watch(walker, 2);
  walker->SetBool("Walk", false);
  Watch(walker, 1);
  EXPECT_THAT(happened, ElementsAre("0 StandUp", "5 Stand", "0 Stand to Bow", "3 Bow", "0 Sneeze", "10 Stand",
                                    "0 Stand to Walk", "1 Walk", "0 Walk to Stand", "1 Stand"));
}

TEST_F(AnimatorTest, WithoutDataEveryStateLastsASecond) {
  const Ref<Animator> blank = Make("Blank");
  EXPECT_EQ(blank->CurrentState().name, "");
  blank->Play("Stand");
  blank->Play("Celebrate", 0);
  Run(0.5f);
  EXPECT_NEAR(blank->CurrentState().normalizedTime, 0.5, 0.02);
  // The map pauses a character by deactivating it. Later it resumes the character's animation by the hash of
  // its state.
  const int32_t hash = blank->CurrentState().hash;
  blank->Object().SetActive(false);
  Run(2);
  blank->Object().SetActive(true);
  blank->Play(hash);
  // A number that isn't the hash of a known state is ignored, and `Celebrate` goes on. It still
  // lasts a whole second, so the call before has started it from the beginning.
  blank->Play(12345);
  Watch(blank, 2);
  EXPECT_THAT(happened, ElementsAre("0 Celebrate", "10 Stand"));
}

TEST_F(AnimatorTest, PosesChangeOnlyTheirOwnProperties) {
  const Ref<Animator> walker = Make("Walker");
  const Ref<Node> body = walker->GetNode().FindChild("Body");
  const Ref<CanvasGroup> group = body->Get<CanvasGroup>();
  // With speed 0 the animation stays at the point that is passed to `Play`, so its values can be
  // compared exactly.
  walker->SetSpeed(0);
  walker->Play("Bow", -1, 0.5f);
  EXPECT_NEAR(body->LocalPosition().y, 4, 1e-4f)
      << "The pose isn't shown in the frame in which the animation starts.";
  EXPECT_NEAR(group->Alpha(), 0.25f, 1e-4f);
  body->SetLocalPosition({7, 4, 0});
  Run(1);
  EXPECT_NEAR(body->LocalPosition().y, 4, 1e-4f)
      << "An animation with speed 0 no longer sets its properties.";
  // Halfway through `Stand`, scaleY is 1.5, so the body's scale is 2 * 1.5 = 3. The y position and
  // alpha, which only `Bow` changes, return to 5 and 0.5, while x keeps the 7 that was set from
  // outside.
  walker->Play("Stand", -1, 0.5f);
  EXPECT_TRUE(Near(body->LocalPosition(), Vec3(7, 5, 0)));
  EXPECT_TRUE(Near(body->LocalScale(), Vec3(2, 3, 2)));
  EXPECT_EQ(group->Alpha(), 0.5f);
}

TEST_F(AnimatorTest, SlowAnimationsAdvanceInSomeFramesOnly) {
  const Ref<Node> body = Make("Slow")->GetNode().FindChild("Body");
  int changes = 0;
  // These 45 frames take 0.75 seconds. At 15 steps per second this makes about 11 changes, and y
  // gets to -2 * 0.75 = -1.5.
  for (int frame = 0; frame < 45; ++frame) {
    const float before = body->LocalPosition().y;
    Frame();
    changes += body->LocalPosition().y != before;
  }
  EXPECT_NEAR(changes, 11, 1);
  EXPECT_NEAR(body->LocalPosition().y, -1.5f, 0.15f) << "The animation doesn't run at its own speed.";
}

TEST_F(AnimatorTest, RootMotionIsReportedInsteadOfApplied) {
  const Ref<Animator> walker = Make("Walker");
  walker->GetNode().SetLocalEuler({0, 90, 0});
  Vec3 way(0, 0, 0);
  walker->RootMoved.Add(this, [&way](Vec3 step) { way += step; });
  walker->Play("Walk");
  Frame();
  Run(2.5f);
  // The animation moves forward by 3 units each time it plays, and has played two and a half times. The
  // walker is turned to the right, so forward is the direction of the x axis.
  EXPECT_NEAR(way.x, 7.5f, 0.1f);
  EXPECT_NEAR(way.z, 0, 1e-3f);
  // The listener gets the steps, and the node itself stays where it was.
  EXPECT_TRUE(Near(walker->GetNode().Position(), Vec3(0, 0, 0)));
  EXPECT_THAT(Warnings(), IsEmpty());
}

}  // namespace
}  // namespace tansy
