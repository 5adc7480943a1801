/*
 * Runs each kind of timed action on one object and reads the changed property at the beginning,
 * halfway and at the end. A table pairs every action with a function that reads its effect, and a
 * single loop steps through it after putting the object back to known values. Further tests cover
 * what the table can't show: relative moves that overlap, reversed actions that lead back, and
 * targets that lack the component an action changes.
 */
#include <array>

#include "base/Errors.h"
#include "engine/effects/Particles.h"
#include "engine/ui/Renderer.h"
#include "engine/ui/Text.h"
#include "toolkit/actions/ActionsTest.h"
#include "toolkit/actions/IntervalActions.h"

namespace tansy::Tamsinkit::Actions {

using Extension = CustomActionExtension;

// Gives the object a parent at x = 100, so that local and world positions differ. Moving to x =
// 130 in the world must then end at a local x of 30; without the parent a mix-up of the two would
// go unnoticed.
class IntervalActionsTest : public ActionsTest {
 protected:
  IntervalActionsTest() {
    const Ref<SceneObject> parent = Scene::Create("parent");
    parent->GetNode().SetLocalPosition({100, 0, 0});
    object->SetParent(parent, Keep::Local);
  }
  /// Stops all actions, and gives the object the position, size and opacity that the tests start from.
  void Reset() {
    // Comes first so that no run from an earlier case can change the values set below.
    manager->RemoveAllActions();
    node->SetLocalPosition({10, 10, 0});
    node->SetLocalRotation({1, 0, 0, 0});
    node->SetLocalScale(Vec3(1, 3, 1));
    sprite->SetAlpha(0.2f);
    sprite->SetMaterial(nullptr);
    text->SetAlpha(0.6f);
  }

  // These initialisers run in the order of declaration and before the constructor's body. They may
  // use `object` because the base class is complete by then.
  Ref<Rect> rect = object->MakeRect();
  Ref<Node> node = object->GetNode();
  Ref<SpriteRenderer> sprite = object->Add<SpriteRenderer>();
  Ref<Particles> particles = object->Add<Particles>();
  Ref<Text> text = object->Add<Text>();
  Ref<Camera> camera = Scene::Create("camera")->Add<Camera>();
};

TEST_F(IntervalActionsTest, EachActionLeadsFromItsStartToItsEnd) {
  using Read = std::function<Vec3()>;
  const Read position = [this] { return node->LocalPosition(); };
  // Angles are compared as plain numbers, so the way taken matters. Turning by angles to 270
  // passes through 135 instead of going the short way round. With a negative radius the object
  // faces the other side: 90 + 180 = 270 at the beginning, and 180 + 180 comes back to 0 halfway.
  const Read turn = [this] { return node->LocalEuler(); };
  // Tells the two kinds of scaling apart. From (1, 3, 1), scaling to 2 moves each axis towards 2
  // and is at (1.5, 2.5, 1.5) halfway; scaling by 2 multiplies, by 1.5 halfway, and gives (1.5,
  // 4.5, 1.5).
  const Read scale = [this] { return node->LocalScale(); };
  // Fading in begins at 0 and fading out at 1, whatever the opacity was. Only `PymFadeTo` begins
  // at the 0.2 set by `Reset`, which makes 0.6 halfway to 1.
  const Read opacity = [this] { return Vec3(sprite->Alpha()); };
  const Read tint = [this] {
    const Color color = Extension::getColor(object);
    // The third number is the opacity, not blue, so the tint cases say nothing about blue.
    return Vec3(color.r, color.g, color.a);
  };
  const float second = 1;
  // `arc` is relative to the start and `placedArc` is the same curve moved by the start position
  // (10, 10). Halfway, the two control points weigh 3/8 each and the end 1/8: x is 37.5 + 12.5 =
  // 50 and y is 75, which puts the object at (60, 85) in both cases.
  const TamsinBezierConfig arc{{0, 100, 0}, {100, 100, 0}, {100, 0, 0}};
  const TamsinBezierConfig placedArc{{10, 110, 0}, {110, 110, 0}, {110, 10, 0}};
  // One jump is at its full height of 50 halfway, so y is 60; with two jumps the object has just
  // landed there and y is 10 again. The circle begins at 90 degrees and covers 180, so halfway it
  // is at 180 degrees, (-100, 0).
  const struct {
    const char* what;
    FiniteAction action;
    Read read;
    /// The values that `read` returns at the beginning, after half of the time, and at the end.
    std::array<Vec3, 3> values;
  } cases[] = {
      {"move by",
       Make<PymMoveBy>(second, Vec3(20, 0, 4)),
       position,
       {{{10, 10, 0}, {20, 10, 2}, {30, 10, 4}}}},
      {"move to",
       Make<PymMoveTo>(second, Vec3(30, 10, 0), false),
       position,
       {{{10, 10, 0}, {20, 10, 0}, {30, 10, 0}}}},
      {"move in the world",
       Make<PymMoveTo>(second, Vec3(130, 10, 0), true),
       position,
       {{{10, 10, 0}, {20, 10, 0}, {30, 10, 0}}}},
      {"jump by",
       Make<PymJumpBy>(second, Vec3(100, 0, 0), 50.0f, 1u),
       position,
       {{{10, 10, 0}, {60, 60, 0}, {110, 10, 0}}}},
      {"two jumps",
       Make<PymJumpBy>(second, Vec3(100, 0, 0), 50.0f, 2u),
       position,
       {{{10, 10, 0}, {60, 10, 0}, {110, 10, 0}}}},
      {"jump to",
       Make<PymJumpTo>(second, Vec3(110, 10, 0), 50.0f, 1u),
       position,
       {{{10, 10, 0}, {60, 60, 0}, {110, 10, 0}}}},
      {"curve by", Make<TamsinBezierBy>(second, arc), position, {{{10, 10, 0}, {60, 85, 0}, {110, 10, 0}}}},
      {"curve to",
       Make<TamsinBezierTo>(second, placedArc),
       position,
       {{{10, 10, 0}, {60, 85, 0}, {110, 10, 0}}}},
      {"turn to", Make<PymRotateTo>(second, 0.0f, 0.0f, 90.0f), turn, {{{0, 0, 0}, {0, 0, 45}, {0, 0, 90}}}},
      {"turn by", Make<PymRotateBy>(second, 0.0f, 0.0f, 90.0f), turn, {{{0, 0, 0}, {0, 0, 45}, {0, 0, 90}}}},
      {"turn by angles",
       Make<PymRotateToTest>(second, Vec3(0, 0, 270)),
       turn,
       {{{0, 0, 0}, {0, 0, 135}, {0, 0, 270}}}},
      {"circle",
       Make<PymRotateRoundTo>(second, 100.0f, Vec3(0, 0, 0), 90.0f, 180.0f),
       position,
       {{{0, 100, 0}, {-100, 0, 0}, {0, -100, 0}}}},
      {"face outwards",
       Make<PymRotateRoundTo>(second, 100.0f, Vec3(0, 0, 0), 90.0f, 180.0f),
       turn,
       {{{0, 0, 90}, {0, 0, 180}, {0, 0, 270}}}},
      {"face outwards on the other side",
       Make<PymRotateRoundTo>(second, -100.0f, Vec3(0, 0, 0), 90.0f, 180.0f),
       turn,
       {{{0, 0, 270}, {0, 0, 0}, {0, 0, 90}}}},
      {"spiral",
       Make<PymRotateMoveRoundTo>(second, 15.0f, 100.0f, Vec3(0, 0, 0), 0.0f, 180.0f),
       position,
       {{{50, 0, 0}, {0, 0, 0}, {-63.75f, 0, 0}}}},
      {"scale to", Make<PymScaleTo>(second, 2.0f), scale, {{{1, 3, 1}, {1.5f, 2.5f, 1.5f}, {2, 2, 2}}}},
      {"scale by", Make<PymScaleBy>(second, 2.0f), scale, {{{1, 3, 1}, {1.5f, 4.5f, 1.5f}, {2, 6, 2}}}},
      {"fade in", Make<PymFadeIn>(second), opacity, {Vec3(0), Vec3(0.5f), Vec3(1)}},
      {"fade out", Make<PymFadeOut>(second), opacity, {Vec3(1), Vec3(0.5f), Vec3(0)}},
      {"fade to", Make<PymFadeTo>(second, 1.0f), opacity, {Vec3(0.2f), Vec3(0.6f), Vec3(1)}},
      {"fade a branch in", Make<PymSkeletalFadeIn>(second), opacity, {Vec3(0), Vec3(0.5f), Vec3(1)}},
      {"fade a branch out", Make<PymSkeletalFadeOut>(second), opacity, {Vec3(1), Vec3(0.5f), Vec3(0)}},
      {"fade a text",
       Make<PymFontFadeTo>(second, 0.0f),
       [this] { return Vec3(text->Alpha()); },
       {Vec3(0.6f), Vec3(0.3f), Vec3(0)}},
      {"tint by",
       Make<PymTintBy>(second, -0.5f, -1.0f, 0.0f),
       tint,
       {{{1, 1, 1}, {0.75f, 0.5f, 1}, {0.5f, 0, 1}}}},
      {"tint to",
       Make<PymTintTo>(second, 0.5f, 0.0f, 1.0f),
       tint,
       {{{1, 1, 1}, {0.75f, 0.5f, 1}, {0.5f, 0, 1}}}},
      {"particles",
       Make<PymScaleParticleTo>(second, 1.0f, 2.0f),
       [this] { return Vec3(particles->StartSize()); },
       {Vec3(60), Vec3(90), Vec3(120)}},
      {"anchored place",
       Make<PymUIAnchorPositionChangeTo>(second, Vec2(30, 10)),
       position,
       {{{10, 10, 0}, {20, 10, 0}, {30, 10, 0}}}},
      {"size",
       Make<PymUISizeChangeTo>(second, Vec2(200, 100)),
       [this] { return Vec3(rect->SizeDelta(), 0); },
       {{{100, 100, 0}, {150, 100, 0}, {200, 100, 0}}}},
      {"camera",
       Make<TamsinCameraSizeChangeTo>(second, 10.0f, camera),
       [this] { return Vec3(camera->OrthographicSize()); },
       {Vec3(5), Vec3(7.5f), Vec3(10)}},
      {"blink",
       Make<CCBlink>(second, 1u),
       [this] { return Vec3(sprite->Enabled()); },
       {Vec3(0), Vec3(0), Vec3(1)}},
  };
  for (const auto& one : cases) {
    Reset();
    const auto state = Extension::RunAction(object, one.action);
    for (const Vec3& value : one.values) {
      // The first step only begins the action, at time 0. The three steps therefore show it after
      // 0, 0.5 and 1 second, although 1.5 seconds go by.
      Engine::Step(0.5f);
      const Vec3 actual = one.read();
      EXPECT_LT(glm::length(actual - value), 0.01f)
          << one.what << ": " << actual.x << ", " << actual.y << ", " << actual.z;
    }
    EXPECT_EQ(Running(object), 0) << one.what;
  }
}

TEST_F(IntervalActionsTest, RelativeMovesAddUp) {
  Reset();
  Extension::RunAction(object, Make<PymMoveBy>(1.0f, Vec3(10, 0, 0)));
  Extension::RunAction(object, Make<PymJumpBy>(1.0f, Vec3(10, 0, 0), 50.0f, 1u));
  Frames(2);
  // Changes the position from outside while both moves are under way. They must add their progress
  // to the current position: had they written start plus progress, the 5 in z would be lost, and
  // one move would overwrite the other's 10 in x.
  node->SetLocalPosition(node->LocalPosition() + Vec3(0, 0, 5));
  Frames(3);
  EXPECT_TRUE(Near(node->LocalPosition(), {30, 10, 5})) << node->LocalPosition().x;
}

TEST_F(IntervalActionsTest, ReversedRelativeActionsLeadBack) {
  const FiniteAction actions[] = {
      Make<PymMoveBy>(0.5f, Vec3(20, 0, 4)), Make<PymJumpBy>(0.5f, Vec3(9, 9, 9), 50.0f, 3u),
      Make<TamsinBezierBy>(0.5f, TamsinBezierConfig{{1, 2, 3}, {4, 5, 6}, {7, 8, 9}}),
      Make<PymScaleBy>(0.5f, 2.0f), Make<PymTintBy>(0.5f, -0.5f, 0.0f, 0.0f)};
  for (const FiniteAction& action : actions) {
    Reset();
    Extension::RunActions(object, {action, action->Reverse()});
    // There and back takes one second. With quarter steps and a first update at 0 that needs five
    // frames, and the sixth leaves some room.
    Frames(6);
    EXPECT_LT(glm::length(node->LocalPosition() - Vec3(10, 10, 0)), 0.001f);
    EXPECT_LT(glm::length(node->LocalScale() - Vec3(1, 3, 1)), 0.001f);
    EXPECT_NEAR(Extension::getColor(object).r, 1, 0.001f);
  }
  // An action with an absolute goal has no reverse of its own. Depending on its class, asking for
  // one throws or returns null.
  EXPECT_THROW(Make<PymFadeTo>(1.0f, 1.0f)->Reverse(), NotImplementedError);
  const auto resize = Make<PymUISizeChangeTo>(1.0f, Vec2(5, 5));
  EXPECT_EQ(resize->Reverse(), nullptr);
  // A sequence reverses its parts, so the null from `resize` reaches the new sequence as a missing
  // action and is refused there.
  EXPECT_THROW(Make<PymSequence>(resize, Make<PymDelayTime>(1.0f))->Reverse(), ArgumentError);
}

TEST_F(IntervalActionsTest, TargetWithoutTheComponentIsLeftAlone) {
  const Ref<SceneObject> plain = Scene::Create("plain");
  // The list needs one common type, hence the explicit `FiniteAction` around each element. All of
  // them last 0.1 seconds and must run to their end even though they find nothing to change,
  // including the blink with a count of 0.
  for (const FiniteAction& action :
       {FiniteAction(Make<PymFadeIn>(0.1f)), FiniteAction(Make<PymFontFadeTo>(0.1f, 1.0f)),
        FiniteAction(Make<PymTintTo>(0.1f, 1.0f, 0.0f, 0.0f)),
        FiniteAction(Make<PymUISizeChangeTo>(0.1f, Vec2(1, 1))), FiniteAction(Make<CCBlink>(0.1f, 0u)),
        FiniteAction(Make<PymScaleParticleTo>(0.1f, 1.0f, 2.0f))})
    Extension::RunAction(plain, action);
  Run(0.2f);
  EXPECT_EQ(Running(plain), 0);
  // Without a component the getters return fixed values. For the particle size this is -1, which
  // differs from a size of 0.
  EXPECT_EQ(Extension::getOpacity(plain), 0);
  EXPECT_EQ(Extension::GetParticleStartSize(plain), -1);
  EXPECT_EQ(Extension::getColor(plain), Color::Clear);
}

}  // namespace tansy::Tamsinkit::Actions
