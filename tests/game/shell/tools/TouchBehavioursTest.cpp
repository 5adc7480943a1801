/*
 * Sends presses, moves and taps to layers, buttons and scroll views, and checks which of them
 * react. The fixture makes one canvas, and each test puts its own boxes on it. Callbacks write to
 * happened, so a test can compare both the number and the order of reactions. Input takes effect
 * as frames run, which is why presses and moves are followed by a frame and pauses are played with
 * Run.
 */
#include <cmath>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/shell/tools/ButtonOnlyOnceClick.h"
#include "game/shell/tools/UI_NestedScrollRect.h"
#include "game/shell/tools/UI_RayIgnore.h"
#include "game/shell/tools/UI_TutorClick.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

/// Tests behaviours that react to touches, on a canvas with some objects.
class TouchBehavioursTest : public EngineTest {
 protected:
  // canvas_ is set by its own initializer, which runs before this body.
  TouchBehavioursTest() { canvas_->Add<Canvas>(); }

  // The size is in canvas units, not in pixels; on this screen one pixel is two units.
  Ref<SceneObject> Box(const std::string& name, Ref<SceneObject> parent, Vec2 size) {
    const Ref<SceneObject> box = Scene::Create(name, parent->GetNode());
    box->Add<Image>();
    box->GetRect()->SetSize(size);
    return box;
  }

  Ref<SceneObject> canvas_ = Scene::Create("Canvas");
};

TEST_F(TouchBehavioursTest, LayerLetsTouchesThroughItsOpening) {
  const Ref<Button> below = Box("Below", canvas_, {1080, 1920})->Add<Button>();
  below->Clicked.Add(this, [this] { Note("below"); });
  // The layer is created after the button and covers it completely, so without an opening it gets
  // the tap.
  const Ref<SceneObject> layer = Box("Layer", canvas_, {1080, 1920});
  layer->Add<Button>()->Clicked.Add(this, [this] { Note("layer"); });
  const Ref<UI_RayIgnore> filter = layer->Add<UI_RayIgnore>();

  Tap(Vec2(150, 280));
  // The opening must grow and report its end even while the game's time stands still.
  Clock::SetTimeScale(0);
  // The zone spans x from 100 to 200 and y from 250 to 300. It takes 0.3 seconds to open, so the
  // tap after 0.2 seconds still hits the layer although it is inside the zone.
  filter->SetNotIgnoreScreenZone(100, 200, 300, 250, 0.3f, [this] { Note("open"); });
  Run(0.2f);
  Tap(Vec2(150, 280));
  Run(0.2f);
  // The first two taps are on the corners of the zone, which belong to it. The other two miss it
  // by one pixel and hit the layer.
  for (const Vec2 pixel : {Vec2(100, 250), Vec2(200, 300), Vec2(99, 260), Vec2(150, 301)}) Tap(pixel);
  // Without the filter the layer takes touches everywhere again, even inside the former opening.
  filter->SetEnable(false);
  Tap(Vec2(150, 280));
  EXPECT_EQ(happened, (std::vector<std::string>{"layer", "layer", "open", "below", "below", "layer", "layer",
                                                "layer"}));
}

TEST_F(TouchBehavioursTest, TutorialGetsOneTapPerStep) {
  const Ref<UI_TutorClick> relay = Box("Target", canvas_, {1080, 1920})->Add<UI_TutorClick>();
  relay->OnClick.Add(this, [this] { Note("tap"); });
  const auto tap = [this](Vec2 from, Vec2 to) {
    Input::Press(0, from);
    Frame();
    Input::Move(0, to);
    Frame();
    Input::Release(0, to);
    Frame();
  };
  // A finger that moves 14 pixels is dragging, while 13 pixels still make a tap. The failed
  // attempt must not use up the step, so the next tap counts and the one after it doesn't.
  tap({10, 10}, {24, 10});
  EXPECT_EQ(happened.size(), 0u);
  tap({10, 10}, {23, 10});
  tap({10, 10}, {10, 10});
  EXPECT_EQ(happened.size(), 1u);
  // Allows one more tap, as for the next step of a tutorial.
  relay->ReUseEvent();
  tap({10, 10}, {10, 10});
  EXPECT_EQ(happened.size(), 2u);
}

TEST_F(TouchBehavioursTest, ButtonIgnoresTapsForAWhileAfterEachTap) {
  const Ref<SceneObject> object = Scene::Create("Later", canvas_->GetNode());
  // The object stays inactive until Btn is set, so the behaviour has its button by the time it
  // becomes active.
  object->SetActive(false);
  const Ref<Button> button = Box("Buy", canvas_, {400, 200})->Add<Button>();
  button->Clicked.Add(this, [this] { Note("bought"); });
  object->Add<ButtonOnlyOnceClick>()->Btn = button;
  object->SetActive(true);
  // The taps come about 0, 0.7, 1.4, 2.1 and 2.8 seconds after the start. Two purchases mean that
  // the button pauses for more than 1.4 seconds; with a shorter pause the third and fifth taps
  // would count as well.
  for (int i = 0; i < 5; ++i) {
    Tap("Buy");
    Run(0.7f);
  }
  EXPECT_EQ(happened.size(), 2u);
}

TEST_F(TouchBehavioursTest, DragMovesOnlyTheViewThatScrollsInItsDirection) {
  const auto makeView = [&](const std::string& name, Ref<SceneObject> parent, Axis axis) {
    const Ref<SceneObject> object = Box(name, parent, {1000, 1000});
    const Ref<ScrollView> view = object->Add<ScrollView>();
    view->SetScrolls(Axis::Horizontal, axis == Axis::Horizontal);
    view->SetScrolls(Axis::Vertical, axis == Axis::Vertical);
    // With inertia a view could move on after the finger has gone, which would blur what the drag
    // itself did.
    view->SetInertia(false);
    view->SetContent(Box(name + "Content", object, {3000, 3000})->GetRect());
    return view;
  };
  const Ref<ScrollView> pages = makeView("Pages", canvas_, Axis::Horizontal);
  // The rows lie on the content of the pages, so a drag in the middle of the canvas begins on both
  // views.
  const Ref<ScrollView> rows = makeView("Rows", pages->Content()->Object(), Axis::Vertical);
  rows->Object().Add<UI_NestedScrollRect>();
  Frame();

  // Drags from the middle and tells whether the pages and the rows have moved, in this order. Both
  // views must be enabled afterwards, ready for a drag in either direction.
  const auto moved = [&](Vec2 by) {
    const Vec2 before(pages->Scrolled(Axis::Horizontal), rows->Scrolled(Axis::Vertical));
    const Vec2 middle = MiddleOf(*canvas_);
    Drag(middle, middle + by);
    Run(0.5f);
    EXPECT_TRUE(pages->Enabled() && rows->Enabled());
    return std::pair(pages->Scrolled(Axis::Horizontal) != before.x,
                     rows->Scrolled(Axis::Vertical) != before.y);
  };
  // The larger part of the movement decides, and the smaller part must not move the other view at
  // all.
  EXPECT_EQ(moved({-100, 20}), std::pair(true, false));
  EXPECT_EQ(moved({-10, 100}), std::pair(false, true));

  // The vertical scroll view is inside the horizontal one. If the finger changes its direction during a drag,
  // the scroll view for the new direction moves from then on, without a jump.
  Input::Press(0, {270, 480});
  Frame();
  // Notes the view that moved in this step. If both moved, the note would be "pagesrows" and the
  // comparison at the end would fail.
  const auto step = [&](Vec2 to) {
    const Vec2 before(pages->Scrolled(Axis::Horizontal), rows->Scrolled(Axis::Vertical));
    Input::Move(0, to);
    Frame();
    const Vec2 by = Vec2(pages->Scrolled(Axis::Horizontal), rows->Scrolled(Axis::Vertical)) - before;
    Note(std::string(by.x == 0 ? "" : "pages") + (by.y == 0 ? "" : "rows"));
    // The finger moves by 40 pixels in each step, which are 80 units.
    EXPECT_LE(std::abs(by.x) + std::abs(by.y), 81);
  };
  // Two steps left, two up, two left and two up again, so the direction changes three times
  // without lifting the finger.
  for (const Vec2 to : {Vec2(230, 480), Vec2(190, 480), Vec2(190, 520), Vec2(190, 560), Vec2(150, 560),
                        Vec2(110, 560), Vec2(110, 600), Vec2(110, 640)})
    step(to);
  Input::Release(0, {110, 640});
  Frame();
  EXPECT_EQ(happened,
            (std::vector<std::string>{"pages", "pages", "rows", "rows", "pages", "pages", "rows", "rows"}));
}

}  // namespace
}  // namespace tansy
