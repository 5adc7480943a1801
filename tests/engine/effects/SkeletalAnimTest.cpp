/*
 * Tests skeletal animations as `SkeletalGraphic` on a canvas and as `SkeletalAnim` in the world.
 * Most tests play the short animations of `Dummy` and compare what the handlers of `Completed`
 * wrote to `happened`; others look at the colours at points of the screen. Animations run on
 * numbered tracks, where `Play` replaces the current one and `Queue` adds one after it. The last
 * fixture creates figures from JSON content instead.
 */
#include <cmath>
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/core/Clock.h"
#include "engine/core/Screen.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/InterfaceTest.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ::testing::IsEmpty;

/// Returns a skeletal animation: a red body, 100 pixels wide and high, with a green hat on top that is 50
/// high.
std::shared_ptr<const SkeletalData> Dummy() {
  // The hat's middle is 75 above the body's: half of 100 plus half of 50, so the two touch. `roll`
  // gives no length and lasts until its last key, 0.3 seconds. `greet` has a single key at 0 and
  // so no duration.
  auto data = std::make_shared<SkeletalData>(ReadRecord<SkeletalData>(Json::Parse(R"({
      "limbs": {"Body": {}, "Hat": {"parent": "Body", "place": [0, 75]}},
      "animations": {
        "wave": {"length": 1, "parts": {"Hat": {"x": [[0, 0], [1, 100]]}}},
        "roll": {"parts": {"Body": {"angle": [[0, 0], [0.3, 90]]}}},
        "greet": {"parts": {"Hat": {"alpha": [[0, 0]]}}}}})")));
  const auto paint = [](int size, Pixel color) {
    return Sprite::Whole(std::make_shared<Texture>(size, size, color));
  };
  data->limbs["Body"].sprite = paint(100, {255, 0, 0, 255});
  data->limbs["Hat"].sprite = paint(50, {0, 255, 0, 255});
  data->skins["Royal"].Set("Hat", paint(50, {0, 0, 255, 255}));
  // Here the null sprite is a value of its own: with this skin, the hat isn't drawn.
  data->skins["Bare"].Set("Hat", nullptr);
  // This data isn't loaded as an asset, so the call is made by hand, after all limbs and skins are
  // complete.
  data->OnAfterLoad();
  return data;
}

class SkeletalAnimTest : public InterfaceTest {
 protected:
  SkeletalAnimTest() { figure->SetData(Dummy()); }

  /// Records each animation that completes from now on, with the time since the call in hundredths of a
  /// second.
  void Listen() {
    begin_ = Clock::Time();
    figure->Completed.Add(this, [this](const AnimationEntry& entry) { NoteTime(entry.name); });
  }
  void NoteTime(const std::string& what) {
    // Rounding hides that animations end on a frame: 0.3 seconds are noted as 30.
    Note(what + " " + std::to_string(std::lround((Clock::Time() - begin_) * 100)));
  }

  Ref<SceneObject> canvas = AddCanvas("Canvas");
  Ref<SkeletalGraphic> figure = Scene::Create("Figure", canvas->GetNode())->Add<SkeletalGraphic>();

 private:
  double begin_ = 0;
};

TEST_F(SkeletalAnimTest, CompletedIsRaisedAtTheEndOfEachAnimation) {
  Listen();
  // The callback of the animation itself comes before `Completed`, so "own 30" precedes "roll 30".
  figure->Play(0, "roll", false, {figure.Get(), [this] { NoteTime("own"); }});
  // A name that the data doesn't have still takes its turn and completes, at 90. Therefore the
  // loop of `wave` starts at 90 and completes at 190, 290 and 390.
  figure->Queue(0, "nowhere to be found", false, 0.1f);
  figure->Queue(0, "wave", true, 0);
  // This animation is replaced before any time passes, so it doesn't complete: "roll 30" is noted
  // only once.
  figure->Play(1, "roll", false);
  figure->Play(1, "", false);
  Run(3.05f);
  // A queued animation replaces a looped one when the loop has reached its end.
  figure->Queue(0, "roll", false, 0);
  // `roll` is queued at 305, but the loop that began at 290 lasts until 390. So `roll` completes
  // at 390 + 30 = 420.
  Run(1.5f);
  EXPECT_THAT(happened, ElementsAre("own 30", "roll 30", "nowhere to be found 90", "wave 190", "wave 290",
                                    "wave 390", "roll 420"));
  EXPECT_EQ(figure->CurrentAnimation(), "roll");
  EXPECT_FLOAT_EQ(figure->CurrentLength(), 0.3f);
}

TEST_F(SkeletalAnimTest, ReplacedHeldOrFrozenAnimationDoesntComplete) {
  Listen();
  figure->Play(0, "wave", false);
  // At 0.9 of its 1 second, `wave` is replaced just before it would complete.
  Run(0.9f);
  figure->Play(0, "wave", false);
  Run(0.9f);
  figure->ShowFirstPose(0, "wave");
  Run(2);
  figure->SetTimeScale(0);
  figure->Play(0, "wave", false);
  Run(2);
  EXPECT_THAT(happened, IsEmpty());
  // The animation started at speed 0 is still waiting. Now a single frame is longer than all of
  // it, and it must complete exactly once.
  figure->SetTimeScale(10000);
  Frame();
  EXPECT_THAT(happened, ElementsAre(HasSubstr("wave")));
}

TEST_F(SkeletalAnimTest, AnimationStopsWithItsObjectAndTheGamesClock) {
  Listen();
  figure->Play(0, "wave", false);
  figure->Object().SetActive(false);
  Run(2);
  figure->Object().SetActive(true);
  Clock::SetTimeScale(0);
  Run(2);
  EXPECT_THAT(happened, IsEmpty());
  figure->SetUnscaledTime(true);
  // This is just over the length of `wave`. The figure now runs although the game's clock still
  // stands.
  Run(1.05f);
  EXPECT_EQ(happened.size(), 1u);
  // The time scale belongs to the whole game and not to the figure, so it is set back.
  Clock::SetTimeScale(1);
}

TEST_F(SkeletalAnimTest, CompletedHandlersMayChangeOrDestroyTheFigure) {
  // Creates a figure whose handler for `Completed` notes the animation and then does something
  // drastic to the figure. The figure has no data, but its animations complete all the same.
  const auto play = [this](const char* name, std::function<void(SkeletalAnim&)> then) {
    const Ref<SkeletalAnim> other = Scene::Create(name)->Add<SkeletalAnim>();
    other->Completed.Add(this, [this, other, then](const AnimationEntry& entry) {
      Note(other->Name() + " " + entry.name);
      then(*other);
    });
    other->Play(0, "a", false);
    other->Queue(0, "b", false, 0);
    // Each handler ends this animation, in one way or another, when `a` completes. So `high` must
    // not show up in the notes.
    other->Play(1, "high", true);
  };
  play("Ends", [](SkeletalAnim& one) { one.Object().DestroyNow(); });
  play("Marks", [](SkeletalAnim& one) { one.Object().Destroy(); });
  play("Clears", [](SkeletalAnim& one) { one.ClearTracks(); });
  play("Changes", [](SkeletalAnim& one) { one.SetData(Dummy()); });
  play("Replaces", [](SkeletalAnim& one) {
    one.Play(1, "", false);
    // `roll` takes the place of the queued `b`, which is dropped. Without the condition, each end
    // of `roll` would start it again.
    if (one.CurrentAnimation() == "a") one.Play(0, "roll", false);
  });
  play("Throws", [](SkeletalAnim& one) {
    one.Play(1, "", false);
    // An error in a handler is reported but doesn't stop the figure: "Throws b" still follows.
    if (one.CurrentAnimation() == "a") throw std::runtime_error("dizzy");
  });
  ExpectError("dizzy");
  const Ref<SkeletalAnim> told = Scene::Create("Told")->Add<SkeletalAnim>();
  told->Completed.Add(this, [this](const AnimationEntry& entry) { Note("Told " + entry.name); });
  // Even if the callback of the animation throws, `Completed` is raised, which gives "Told a".
  told->Play(0, "a", false, [] { throw std::runtime_error("giddy"); });
  ExpectError("giddy");
  Run(2);
  EXPECT_THAT(happened, ElementsAre("Ends a", "Marks a", "Clears a", "Changes a", "Replaces a", "Throws a",
                                    "Told a", "Replaces roll", "Throws b"));
}

TEST_F(SkeletalAnimTest, LimbsFollowTheAnimationAndSkin) {
  // The picture is 150 high and its rectangle 300, so it is drawn at twice its size. The picture stands
  // on the lower edge of the rectangle.
  figure->GetRect()->SetSizeDelta({400, 300});
  // At twice its size, the body reaches from -150 to 50 and the hat from 50 to 150, so the first
  // two points are their middles. `wave` moves the hat by 100 * 2 = 200 to the right, where the
  // third point lies.
  const auto seen = [this] { return SeenAt({0, -50}) + ", " + SeenAt({0, 100}) + ", " + SeenAt({190, 100}); };
  EXPECT_EQ(seen(), "red, green, black");
  figure->SetSkin("Royal");
  EXPECT_EQ(seen(), "red, blue, black");
  figure->SetSkin("Bare");
  EXPECT_EQ(seen(), "red, black, black");
  // An unknown skin brings back the figure's normal look, with the green hat.
  figure->SetSkin("unheard of");
  figure->Play(0, "wave", false);
  EXPECT_EQ(seen(), "red, green, black") << "The first pose isn't shown when the animation starts.";
  figure->Advance(1);
  EXPECT_EQ(seen(), "red, black, green") << "The last pose isn't shown at the end.";
  figure->SetToSetupPose();
  EXPECT_EQ(seen(), "red, green, black");
  figure->Play(0, "greet", true);
  EXPECT_EQ(seen(), "red, black, black") << "The pose of an animation without a duration isn't shown.";

  // Without a canvas, the object's position is the origin of the picture, which is the middle of the body.
  const Ref<SkeletalAnim> other = Scene::Create("Other")->Add<SkeletalAnim>();
  other->SetData(Dummy());
  other->GetNode().SetPosition({0, 3, 0});
  // `UnitsPerWorld` turns the height 3 in the world into the units of `SeenAt`. The lower point
  // lies on the body and the upper one on the hat.
  EXPECT_EQ(SeenAt({0, 3 * Screen::UnitsPerWorld - 90}) + SeenAt({0, 3 * Screen::UnitsPerWorld + 100}),
            "redgreen");
}

class FigureAssetTest : public ContentTest {
 protected:
  // The limbs of `Cow` are each other's parents, so code that climbs to the root must not run in
  // circles. `Hen` names data of another type, and `Pig` gives a picture directly.
  FigureAssetTest()
      : ContentTest(
            {{"data/Cow.json", R"({"limbs": {"A": {"parent": "B", "sprite": "🐄"}, "B": {"parent": "A"}},
                                          "animations": {"moo": {"length": 2}, "nothing": {}}})"},
             {"data/Hen.json", R"({"type": "AnimatorData"})"},
             {"items/birds.json", R"({"Hen": "🐔"})"},
             {"templates/Yard.json", R"({"children": {
                         "Cow": {"SkeletalAnim": {"data": "Cow", "animation": "moo", "loop": false}},
                         "Hen": {"SkeletalAnim": "Hen"}, "Pig": {"SkeletalAnim": "🐖"}}})"}}) {}
};

TEST_F(FigureAssetTest, FigureCanBeDataOrAPicture) {
  const Ref<SceneObject> yard = Assets::Instantiate("Yard");
  EXPECT_THAT(Warnings(), IsEmpty());
  const auto figures = yard->AllInChildren<SkeletalAnim>();
  ASSERT_EQ(figures.size(), 3u);
  EXPECT_EQ(figures[0]->CurrentAnimation(), "moo");
  EXPECT_FLOAT_EQ(figures[0]->CurrentLength(), 2);
  // An animation with neither parts nor a length doesn't count as one.
  EXPECT_FALSE(figures[0]->HasAnimation("nothing"));
  for (const Ref<SkeletalAnim>& figure : figures)
    EXPECT_GT(figure->Data()->bounds.width, 50) << figure->Name();
}

}  // namespace
}  // namespace tansy
