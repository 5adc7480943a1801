/*
 * Lets visual effects run over simulated time and checks direction, length, visibility and
 * lifetime. Many checks come in pairs, just before and just after the moment when something should
 * change. Destruction is observed through a `Ref`, which tests false once its object is gone.
 */
#include <gmock/gmock.h>

#include "base/Format.h"
#include "engine/core/Screen.h"
#include "engine/ui/InterfaceTest.h"
#include "toolkit/components/LaserRay.h"
#include "toolkit/components/ParticleDestroyer.h"
#include "toolkit/components/SkeletalEffects.h"
#include "toolkit/components/TextUtil.h"
#include "toolkit/components/Trail.h"

namespace tansy {
namespace {

class EffectsTest : public InterfaceTest {
 protected:
  // Euler angles are reported from 0 to 360; this maps them to -180 to 180, so that 270 becomes
  // -90 and clockwise turns can be written as negative numbers.
  static float TurnOf(const Ref<SceneObject>& object) {
    const float angle = object->GetNode().LocalEuler().z;
    return angle > 180 ? angle - 360 : angle;
  }
  Ref<SceneObject> parent = Scene::Create("Parent");
};

TEST_F(EffectsTest, BeamGrowsTowardsItsEnd) {
  // The end is an offset from the start, and 0 degrees points up, so an end to the right needs
  // -90. Depth doesn't count: (3, 0, 9) has a length of 3, and (0, 0, 1) a length of 0, which must
  // not upset the direction.
  const std::tuple<Vec3, float, float> cases[] = {
      {{0, 5, 0}, 0, 5}, {{3, 0, 9}, -90, 3}, {{-3, 0, 0}, 90, 3}, {{0, 0, 1}, 0, 0}};
  for (const auto& [end, turn, length] : cases) {
    const Ref<SceneObject> beam = Scene::Create("Beam");
    const Ref<Particles> particles = Scene::Create("Particles", beam->GetNode())->Add<Particles>();
    EXPECT_EQ(LaserRay::CreateRender(parent->GetNode(), {1, 2, 0}, end, 0.5f, beam), beam);
    EXPECT_NEAR(TurnOf(beam), turn, 1e-3);
    EXPECT_EQ(beam->GetNode().LocalPosition(), Vec3(1, 2, 0));
    // For a length of 5 this is about 9.33. The beam takes 0.5 seconds to reach it, so after 0.25
    // it is at half, 4.67.
    const float full = length * 1.12f / 0.6f;
    EXPECT_EQ(particles->LengthScale(), 0);
    Engine::Step(0.25f);
    EXPECT_NEAR(particles->LengthScale(), full / 2, 1e-4);
    Engine::Step(1);
    EXPECT_NEAR(particles->LengthScale(), full, 1e-4);

    const Ref<SceneObject> target = Scene::Create("Target");
    target->GetNode().SetPosition({5, 2, 0});
    // From now on the beam follows the target's position. It starts at (1, 2), so the target at
    // (5, 2) is 4 to the right, and the very next frame shows the full new length without growing
    // again.
    beam->Get<LaserRay>()->setTarget(target);
    Frame();
    EXPECT_NEAR(TurnOf(beam), -90, 1e-3);
    EXPECT_NEAR(particles->LengthScale(), 4 * 1.12f / 0.6f, 1e-4);
  }
}

TEST_F(EffectsTest, TrailFollowsItsCurveAndThenEnds) {
  const Ref<SceneObject> object = Scene::Create("Trail");
  Trail::CreateRender(parent->GetNode(), {0, 0, 0}, {2, 0, 0}, 0, 1, {0, 90, 0, 1}, object);
  Engine::Step(0.25f);
  Engine::Step(0.5f);
  // Halfway along, the object has covered 1 of 2 in x and the curve has lifted it by 1 in y.
  EXPECT_TRUE(Near(object->GetNode().LocalPosition(), {1, 1, 0}));
  Engine::Step(0.3f);
  Frame();
  EXPECT_FALSE(object);
}

TEST_F(EffectsTest, MarkerTurnsTowardsItsMotion) {
  Assets::Instantiate("Trail");
  const Ref<Node> marker = Ref<Node>(Object("trail")->GetNode());
  ASSERT_TRUE(marker);
  marker->SetLocalPosition({0, 0, 0});
  // Gives the marker a first position to compare with. The move by (-2, 2) then yields 135
  // degrees, counted from the right and not from the top as for the beam.
  Frame();
  marker->SetLocalPosition({-2, 2, 0});
  Frame();
  EXPECT_NEAR(TurnOf(marker->Object()), 135, 1e-3);
  Frame();
  EXPECT_NEAR(TurnOf(marker->Object()), 135, 1e-3)
      << "The marker must keep its direction while it stands still.";
}

TEST_F(EffectsTest, EffectIsDestroyedWhenItsParticlesStop) {
  const Ref<SceneObject> empty = Scene::Create("Empty");
  empty->Add<ParticleDestroyer>();
  const Ref<SceneObject> burning = Scene::Create("Burning");
  burning->Add<ParticleDestroyer>();
  const Ref<Particles> particles = Scene::Create("Particles", burning->GetNode())->Add<Particles>();
  // An object without particles is kept for the first 0.9 seconds and gone by 1.1. The other one
  // outlives it because its particles are still playing.
  Run(0.9f);
  EXPECT_TRUE(empty);
  Run(0.2f);
  EXPECT_FALSE(empty);
  EXPECT_TRUE(burning);
  particles->Stop(true);
  Run(1);
  EXPECT_FALSE(burning);
}

TEST_F(EffectsTest, FiguresAreTintedHiddenAndDestroyed) {
  const Ref<SceneObject> object = Scene::Create("Figure");
  const Ref<SkeletalAnim> figure = object->Add<SkeletalAnim>();
  const Ref<SkeletalColor> color = object->Add<SkeletalColor>();
  color->color = Red;
  Frame();
  EXPECT_EQ(figure->GetColor(), Red);
  color->SetEnabled(false);
  // The colour is restored at once by disabling, with no frame in between, whereas applying it
  // took a frame.
  EXPECT_EQ(figure->GetColor(), Color::White);

  const Ref<SkeletalHideObserver> observer = object->Add<SkeletalHideObserver>();
  object->SetActive(false);
  // An empty name leaves the object hidden. A real one shows it for as long as the animation plays
  // and then hides it again.
  observer->ShowAnimation("");
  EXPECT_FALSE(object->ActiveSelf());
  observer->ShowAnimation("wave");
  Run(0.1f);
  EXPECT_TRUE(object->ActiveSelf());
  EXPECT_EQ(figure->CurrentAnimation(), "wave");
  Run(1);
  EXPECT_FALSE(object->ActiveSelf());

  object->SetActive(true);
  // Removed first, so that hiding at the end of an animation can't interfere with the destroyer's
  // work on the same object.
  observer->DestroyComponent();
  object->Add<SkeletalDestroyer>()->animationName = "vanish";
  Run(0.1f);
  EXPECT_TRUE(object);
  Run(1);
  EXPECT_FALSE(object);
}

TEST_F(EffectsTest, TextShrinksUntilItFits) {
  const Ref<Text> text = Scene::Create("Text", AddCanvas("Canvas")->GetNode())->Add<Text>();
  text->GetRect()->SetSize({200, 40});
  TextUtil::SetContentWithAdjustFont(text, "Four lines\nof text\nthat need\nmore room", true, false, 30);
  const float shrunk = text->FontSize();
  // The preferred height depends on the font size, so it is measured at the original 30 after the
  // shrunken size was saved. If the text needed a height of 120, the expected size would be 40 ·
  // 30 / 120 = 10.
  text->SetFontSize(30);
  EXPECT_EQ(shrunk, std::floor(40 * 30 / text->PreferredHeight()));
  EXPECT_LT(shrunk, 30);
  text->GetRect()->SetSize({2000, 400});
  // A size of 0 keeps the text's own size, which is 30 from above, and the large box gives no
  // reason to shrink it.
  TextUtil::SetContentWithAdjustFont(text, "short", true, true, 0);
  EXPECT_EQ(text->FontSize(), 30);
  // A missing text must be ignored without an error.
  TextUtil::SetContentWithAdjustFont(nullptr, "short", true, true, 0);
}

}  // namespace
}  // namespace tansy
