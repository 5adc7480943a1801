/*
 * Checks which graphic ends up on top, both in the rendered picture and for touches. Each test
 * arranges overlapping boxes or sprites, then asks `SeenAt` for the color at a point and
 * `TopmostAt` for the name of the object that would be hit there. The two usually agree; the tests
 * also cover the cases where they must differ, such as an invisible group or a pressed button.
 * Points are measured from the middle of the screen, where the boxes overlap.
 */
#include <limits>

#include "engine/core/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/DrawnArea.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Renderer.h"
#include "engine/ui/controls/Button.h"

namespace tansy {

class DrawingOrderTest : public InterfaceTest {
 protected:
  DrawingOrderTest() {
    // `low` and `high` are on one canvas, `other` is on a second one.
    main = AddCanvas("Main");
    // Boxes are named after their colors, so one expected word can serve for both the picture and
    // the touch.
    low = AddBox("red", main, Red);
    high = AddBox("green", main, Green);
    second = AddCanvas("Second");
    other = AddBox("blue", second, Blue);
  }
  Ref<SceneObject> main, second;
  Ref<Image> low, high, other;
};

TEST_F(DrawingOrderTest, TopmostGraphicIsSeenAndTouched) {
  struct Case {
    const char* what;
    std::function<void()> change;
    const char* top;
  };
  // This canvas sits on the red box, inside `main`. Its own order and layer count only while it
  // overrides sorting.
  Canvas& own = *low->Object().Add<Canvas>();
  const Case cases[] = {
      {"hierarchy", [] {}, "blue"},
      {"order", [&] { main->Get<Canvas>()->SetSortingOrder(1); }, "green"},
      {"a canvas inside another follows it", [&] { own.SetSortingOrder(9); }, "green"},
      {"unless it overrides", [&] { own.SetOverrideSorting(true); }, "red"},
      {"layer before order", [&] { second->Get<Canvas>()->SetSortingLayer("Foreground"); }, "blue"},
      {"Tutor above all",
       [&] {
         own.SetSortingLayer("Tutor");
         own.SetSortingOrder(-5);
       },
       "red"},
      {"disabled", [&] { low->SetEnabled(false); }, "blue"},
      {"inactive", [&] { other->Object().SetActive(false); }, "green"},
      {"sibling order",
       [&] {
         low->SetEnabled(true);
         own.SetOverrideSorting(false);
         low->GetNode().SetLast();
       },
       "red"},
      {"destroyed, though still readable", [&] { low->Object().Destroy(); }, "green"},
      {"a removed component", [&] { high->DestroyComponent(); }, "nothing"},
  };
  // The changes add up, so the order of the cases matters. For example, the override beats green
  // because `own` already has order 9 from the case before, and `main` has only 1. Cases that use
  // `own` must come before the one that destroys its object.
  for (const Case& one : cases) {
    one.change();
    EXPECT_EQ(TopmostAt({0, 0}), one.top) << one.what;
    // Where nothing can be hit, the picture shows the black background.
    EXPECT_EQ(SeenAt({0, 0}), std::string(one.top) == "nothing" ? "black" : one.top) << one.what;
  }
}

TEST_F(DrawingOrderTest, GroupsFadeTheirBranchAndLetTouchesThrough) {
  CanvasGroup& group = *second->Add<CanvasGroup>();
  group.SetAlpha(0);
  EXPECT_EQ(SeenAt({0, 0}), "green");
  EXPECT_EQ(TopmostAt({0, 0}), "blue") << "An invisible group no longer catches touches.";
  group.SetBlocksHits(false);
  EXPECT_EQ(TopmostAt({0, 0}), "green");

  CanvasGroup& inner = *other->Object().Add<CanvasGroup>();
  // The inner group no longer takes over the alpha of 0 or the open hits of the group above it, so
  // the box is visible and can be touched again.
  inner.SetIgnoreParents(true);
  EXPECT_EQ(SeenAt({0, 0}), "blue");
  EXPECT_EQ(TopmostAt({0, 0}), "blue");

  // NaN must not get into the alpha. As it equals nothing, not even itself, the check would fail
  // if it were stored.
  group.SetAlpha(std::numeric_limits<float>::quiet_NaN());
  EXPECT_EQ(group.Alpha(), 0);
}

TEST_F(DrawingOrderTest, BranchIsDrawnOnlyWhileItsAreaIsOnTheScreen) {
  const Ref<DrawnArea> area = other->Object().Add<DrawnArea>();
  area->SetArea({500, -10, 100, 20});
  EXPECT_EQ(SeenAt({0, 0}), "blue");
  // The box stays in the middle of the screen, so only the area decides. The screen's edge lies
  // between 500 and 550: the area is outside when it starts at 550, and inside again when the
  // scale of 0.9 moves its start to 495.
  area->SetArea({550, -10, 100, 20});
  EXPECT_EQ(SeenAt({0, 0}), "green");
  other->GetRect()->SetLocalScale(0.9f);
  EXPECT_EQ(SeenAt({0, 0}), "blue");

  // The map's camera must not matter for an object of the interface, even if its area was added before its
  // canvas.
  Scene::Create("MapCamera")->Add<Camera>()->GetNode().SetPosition({99, 0, 0});
  const Ref<SceneObject> third = Scene::Create("Third");
  third->Add<DrawnArea>()->SetArea({500, -10, 100, 20});
  third->Add<Canvas>();
  AddBox("red", third, Red);
  EXPECT_EQ(SeenAt({0, 0}), "red");
}

TEST_F(DrawingOrderTest, MasksClipPictureAndTouches) {
  low->GetRect()->SetSizeDelta({100, 100});
  low->Object().Add<Mask>();
  // The child reaches from -160 to 240, but the mask only from -50 to 50. At 80, the child is
  // therefore neither seen nor hit. A nested canvas alone doesn't free it from the mask.
  Canvas& inside = *AddBox("blue", low->Object(), Blue, {40, 0}, {400, 400})->Object().Add<Canvas>();
  second->SetActive(false);
  high->Object().SetActive(false);
  EXPECT_EQ(SeenAt({0, 0}), "blue");
  EXPECT_EQ(SeenAt({80, 0}), "black");
  EXPECT_EQ(TopmostAt({80, 0}), "nothing");

  BoxStyle round;
  // A radius of 50 turns the box of 100 by 100 into a circle. The point (46, 46) is inside the
  // square but about 65 from the middle, so it is cut off.
  round.radius = 50;
  low->SetBox(round);
  EXPECT_EQ(SeenAt({0, 0}), "blue");
  EXPECT_EQ(SeenAt({46, 46}), "black") << "The corner of the round mask isn't cut off.";

  inside.SetOverrideSorting(true);
  EXPECT_EQ(SeenAt({80, 0}), "blue") << "A canvas with its own sorting order is still cut off by the mask.";
  EXPECT_EQ(TopmostAt({80, 0}), "blue");
}

TEST_F(DrawingOrderTest, StencilCoverLeavesHolesOpen) {
  second->SetActive(false);
  // The hole has to come before the cover among its siblings, as the cover leaves open only what
  // is already marked when it is drawn. The hole is blue as well, so seeing green proves that it
  // paints nothing itself.
  const Ref<Image> hole = AddBox("hole", main, Blue, {0, 0}, {80, 80});
  hole->SetMaterial(Material::Find("__UI__/__StencilWrite__"));
  const Ref<Image> cover = AddBox("blue", main, Blue, {0, 0}, {400, 400});
  EXPECT_EQ(SeenAt({0, 0}), "blue");
  cover->SetMaterial(Material::Find("__UI__/__StencilTest__"));
  EXPECT_EQ(SeenAt({0, 0}), "green");
  EXPECT_EQ(SeenAt({60, 0}), "blue");
}

TEST_F(DrawingOrderTest, IrisShowsWhatIsBelowItsCircle) {
  low->GetRect()->SetSizeDelta({1080, 1920});
  other->GetRect()->SetSizeDelta({1080, 1920});
  high->Object().SetActive(false);
  other->SetMaterial(Material::Find("Materials/Iris"));
  // Sets the mask to a circle in the middle of the screen. `share` is the circle's diameter as a fraction of
  // the screen's height.
  const auto open = [&](float share) {
    // A larger scale makes the circle smaller, and the offset keeps it in the middle: with a share
    // of 0.5, the vertical scale is 2 and the offset -0.5, so 0.5 maps to 2 * 0.5 - 0.5 = 0.5. The
    // screen's proportions go into the horizontal scale to keep the circle round.
    const Vec2 scale(Screen::CanvasWidth / Screen::CanvasHeight() / share, 1 / share);
    other->OwnMaterial().SetTextureScale(scale, "_MaskTex");
    other->OwnMaterial().SetTextureOffset((1.0f - scale) * 0.5f, "_MaskTex");
  };
  // On a canvas 1920 high, half the height gives a radius of 480. The points at 460 are inside,
  // while (400, 400) is about 566 away.
  open(0.5f);
  EXPECT_EQ(SeenAt({0, 460}), "red");
  EXPECT_EQ(SeenAt({460, 0}), "red");
  EXPECT_EQ(SeenAt({400, 400}), "blue");
  // Division by a share of 0 makes the scale infinite. Even then, the cover must close completely,
  // including its middle.
  open(0);
  EXPECT_EQ(SeenAt({0, 0}), "blue");
}

TEST_F(DrawingOrderTest, PressedButtonShrinksWithItsChildren) {
  second->SetActive(false);
  high->Object().Add<Button>();
  // The child covers 80 to 100 on x. After the press, it must have left 98 and reached 78, which
  // shows that it shrinks towards the button's middle along with its parent.
  AddBox("blue", high->Object(), Blue, {90, 0}, {20, 20});
  Input::Press(0, PixelOf({0, 0}));
  Run(0.5f);
  EXPECT_EQ(SeenAt({98, 0}), "red");
  EXPECT_EQ(SeenAt({78, 0}), "blue");
  // Touches still use the size before the press, so a finger near the edge doesn't lose the button
  // as it shrinks.
  EXPECT_EQ(TopmostAt({98, 0}), "blue") << "The pressed button can't be hit where it was before it shrank.";
  Input::Release(0, PixelOf({0, 0}));
  Run(1);
  EXPECT_EQ(SeenAt({98, 0}), "blue");
}

TEST_F(DrawingOrderTest, WorldIsDrawnBelowTheInterfaceByGroupOrderAndDepth) {
  main->SetActive(false);
  second->SetActive(false);
  // The texture is white, so each sprite shows exactly the color it is given.
  const auto sprite = Sprite::Whole(std::make_shared<Texture>(100, 100, Pixel{255, 255, 255, 255}));
  const auto stand = [&](const char* name, Color color, float depth, Ref<Node> parent = nullptr) {
    const Ref<SpriteRenderer> renderer = Scene::Create(name, parent)->Add<SpriteRenderer>();
    renderer->SetSprite(sprite);
    renderer->SetColor(color);
    // This sets the position in the world, so `depth` counts from the origin even for sprites
    // below "Pair", which is itself at 5.
    renderer->GetNode().SetPosition({0, 0, depth});
    return renderer;
  };
  const Ref<SceneObject> pair = Scene::Create("Pair");
  pair->GetNode().SetPosition({0, 0, 5});
  stand("near", Red, 1, pair->GetNode());
  // A sprite at an undefined position must not upset the sorting or drawing of the others.
  stand("nowhere", Blue, 2)->GetNode().SetPosition({std::numeric_limits<float>::quiet_NaN(), 0, 0});
  stand("middle", Green, 3);
  EXPECT_EQ(SeenAt({0, 0}), "red");
  // The group is sorted as a whole by the depth of "Pair". At 5, it is behind the green sprite at
  // 3, although its red sprite is at 1.
  const Ref<SortingGroup> group = pair->Add<SortingGroup>();
  EXPECT_EQ(SeenAt({0, 0}), "green") << "The group isn't sorted by its own distance from the camera.";
  group->SetSortingOrder(1);
  EXPECT_EQ(SeenAt({0, 0}), "red");
  // Inside the group, order 2 beats the red sprite's smaller depth. It doesn't lift the sprite out
  // of the group.
  stand("front", Blue, 4, pair->GetNode())->SetSortingOrder(2);
  EXPECT_EQ(SeenAt({0, 0}), "blue") << "The sorting order has no effect inside the group.";

  second->SetActive(true);
  other->SetColor(Green);
  EXPECT_EQ(SeenAt({0, 0}), "green");
  const Ref<Camera> map = Scene::Create("MapCamera")->Add<Camera>();
  EXPECT_EQ(SeenIn(*Interface::Capture(map, Screen::Width(), Screen::Height()), {0, 0}), "blue")
      << "The picture of the map's camera contains the interface.";
  EXPECT_EQ(SeenIn(*Interface::Capture(Camera::Interface(), Screen::Width(), Screen::Height()), {0, 0}),
            "green");
  // The layer outranks the usual rule that the interface covers the world, so the group now
  // appears above the canvas.
  group->SetSortingLayer("Tutor");
  EXPECT_EQ(SeenAt({0, 0}), "blue");
}

}  // namespace tansy
