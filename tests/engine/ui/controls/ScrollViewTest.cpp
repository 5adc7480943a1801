/*
 * Tests a scroll view through simulated fingers and the wheel, by setting its position from code,
 * and by changing the sizes of view and content. Most numbers follow from one setup: 1000 units of
 * content in a view of 400 leave 600 to scroll. The normalized position is 1 minus the scrolled
 * share of that range, so it falls from 1 to 0 on the way down. Layout, events and gliding advance
 * with the frames, so the tests run frames between an input and its check.
 */
#include <gmock/gmock.h>

#include "engine/assets/Template.h"
#include "engine/core/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Mask.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

class ScrollViewTest : public InterfaceTest {
 protected:
  ScrollViewTest() {
    const Ref<SceneObject> canvas = AddCanvas("Canvas");
    // The view is 400 high. Its content is 1000 high and hangs from the upper edge.
    view = AddBox("view", canvas, Blue, {0, 0}, {400, 400})->Object().Add<ScrollView>();
    content = Scene::Create("content", view->GetNode())->GetRect();
    // With both the anchors and the pivot at the upper edge, the content's y is exactly the
    // distance scrolled, and the height in the size delta is its full height.
    content->SetAnchors({0, 1}, {1, 1});
    content->SetPivot({0.5f, 1});
    content->SetSizeDelta({0, 1000});
    content->SetAnchoredPos({0, 0});
    view->SetContent(content);
  }
  /// Returns how far the content is scrolled from its top, in units of the interface.
  float Scrolled() const { return content->AnchoredPos().y; }

  Ref<ScrollView> view;
  Ref<Rect> content;
};

TEST_F(ScrollViewTest, ChangedIsRaisedWhenTheContentMovesOrResizes) {
  // The first frame takes place before the handler is added, so the event raised for the initial
  // state isn't noted.
  Frame();
  view->Changed.Add(this, [this](Vec2 position) { Note(std::to_string(std::lround(position.y * 100))); });
  // Runs one frame and returns what was noted, leaving the list empty for the next step.
  const auto told = [this] {
    Frame();
    return std::exchange(happened, {});
  };
  EXPECT_THAT(told(), IsEmpty());
  content->SetAnchoredPos({0, 300});
  // 300 of 600 units are scrolled, which leaves 0.5.
  EXPECT_THAT(told(), ElementsAre("50"));
  EXPECT_THAT(told(), IsEmpty());
  content->SetSize(Axis::Vertical, 1000);
  EXPECT_THAT(told(), ElementsAre("50"))
      << "The event must also be raised if the size is set to its current value.";
  content->SetSize(Axis::Vertical, 1600);
  // The range has grown to 1600 - 400 = 1200, so the same 300 units are now a quarter of it: 1 -
  // 0.25 = 0.75.
  EXPECT_THAT(told(), ElementsAre("75"));
  view->GetRect()->SetSize(Axis::Vertical, 1000);
  // The larger view brings the range back to 600, and the position to 0.5.
  EXPECT_THAT(told(), ElementsAre("50"));
  view->Object().SetActive(false);
  content->SetAnchoredPos({0, 100});
  EXPECT_THAT(told(), IsEmpty());
  view->Object().SetActive(true);
  // The content was moved to 100 while the view was hidden: 1 - 100 / 600 is about 0.83.
  EXPECT_THAT(told(), ElementsAre("83"))
      << "The event must be raised exactly once when the view is activated.";
  EXPECT_THAT(told(), IsEmpty());
}

TEST_F(ScrollViewTest, RowsAddedInChangedAreLaidOutInTheSameFrame) {
  // Add a row whenever the view raises `Changed`, until there are three rows.
  content->Object().Add<VerticalLayout>();
  content->Object().Add<SizeFitter>()->SetFit(Fit::None, Fit::Preferred);
  view->Changed.Add(this, [this](Vec2) {
    // A new row makes the content higher, which raises the event again. All three rounds must fit
    // into the one frame below, and the limit of three rows is what ends them.
    if (content->ChildCount() < 3) Scene::Create("row", *content)->GetRect()->SetSizeDelta({100, 300});
  });
  Frame();
  ASSERT_EQ(content->ChildCount(), 3u);
  EXPECT_EQ(content->Size().y, 900);
  // Two rows of 300 lie above the third, whose middle is another 150 down.
  EXPECT_EQ(content->Child(2)->LocalPosition().y, -750);
}

TEST_F(ScrollViewTest, NormalizedPositionIs0AtTheBottomAnd1AtTheTop) {
  struct Case {
    float wanted, scrolled, position;
  };
  // 0.25 leaves three quarters of the 600 units scrolled, which is 450. Values are limited to 0 to
  // 1, and NAN counts as 0.
  for (const Case& one :
       {Case{1, 0, 1}, Case{0, 600, 0}, Case{0.25f, 450, 0.25f}, Case{9, 0, 1}, Case{NAN, 600, 0}}) {
    view->SetNormalizedPosition(Axis::Vertical, one.wanted);
    EXPECT_EQ(Scrolled(), one.scrolled) << one.wanted;
    EXPECT_EQ(view->NormalizedPosition(Axis::Vertical), one.position) << one.wanted;
  }
  content->SetSize(Axis::Vertical, 100);
  view->SetNormalizedPosition(Axis::Vertical, 0);
  EXPECT_EQ(Scrolled(), 0) << "Content that fits into the view was scrolled.";
  // If there is nothing to scroll, the position is that of the start: left and top. The same holds
  // for a view without content.
  EXPECT_EQ(view->NormalizedPosition(), Vec2(0, 1));
  view->SetContent(nullptr);
  EXPECT_EQ(view->NormalizedPosition(), Vec2(0, 1));
  view->SetNormalizedPosition({1, 1});
  Frame();
}

TEST_F(ScrollViewTest, ContentFollowsTheFingerThenGlidesToRest) {
  view->Stopped.Add(this, [this] { Note("stopped"); });
  const Ref<Button> button = AddBox("button", content->Object(), Red)->Object().Add<Button>();
  button->Clicked.Add(this, [this] { Note("clicked"); });
  Frame();

  Input::Press(0, PixelOf({0, 0}));
  Frame();
  // The finger moves in small steps with a frame after each, so the view can measure a speed to
  // glide on with after the release.
  for (int i = 1; i <= 5; ++i) {
    Input::Move(0, PixelOf({0, 30.0f * static_cast<float>(i)}));
    Frame();
  }
  EXPECT_NEAR(Scrolled(), 150, 0.1f) << "The content didn't move as far as the finger.";
  Input::Release(0, PixelOf({0, 150}));
  Frame();
  const float released = Scrolled();
  Run(0.1f);
  // The content must go on by itself after the finger has left.
  EXPECT_GT(Scrolled(), released + 20);
  EXPECT_THAT(happened, IsEmpty());
  Run(4);
  EXPECT_THAT(std::exchange(happened, {}), ElementsAre("stopped"))
      << "A button was pressed by a swipe, or the view never stopped.";

  // If the position is set after a swipe, the view stops scrolling.
  view->SetNormalizedPosition(Axis::Vertical, 1);
  Drag(PixelOf({0, -100}), PixelOf({0, 100}));
  view->SetNormalizedPosition(Axis::Vertical, 0.5f);
  Run(1);
  EXPECT_EQ(Scrolled(), 300) << "The view went on scrolling after code had set its position.";

  view->SetInertia(false);
  Drag(PixelOf({0, 0}), PixelOf({0, 100}));
  // Without inertia, the content has to stay where the finger left it.
  const float still = Scrolled();
  Run(1);
  EXPECT_EQ(Scrolled(), still);

  Input::TurnWheel(PixelOf({0, 0}), 1);
  Run(3);
  // One turn of the wheel moves the content 120 units towards its top. The movement is spread over
  // time, hence the wait and the tolerance.
  EXPECT_NEAR(Scrolled(), still - 120, 5);
}

TEST_F(ScrollViewTest, TapThatStopsGlidingPressesNothing) {
  const Ref<Button> button =
      AddBox("button", content->Object(), Red, {0, 0}, {400, 1000})->Object().Add<Button>();
  button->Clicked.Add(this, [this] { Note("clicked"); });
  Frame();
  Drag(PixelOf({0, -100}), PixelOf({0, 0}));
  Run(0.1f);
  // The rest of the test would prove nothing if the content were already at rest, so it ends here
  // in that case.
  ASSERT_TRUE(view->IsGliding());
  const float pixels = Scrolled() * Screen::PixelsPerUnit();
  EXPECT_NEAR(pixels, std::round(pixels), 1e-3f)
      << "The gliding content isn't at a whole pixel, so its texts and boxes would move apart.";
  Tap(PixelOf({0, 0}));
  EXPECT_THAT(happened, IsEmpty());
  EXPECT_FALSE(view->IsGliding());
  // Now that the content is at rest, the same tap must reach the button.
  Tap(PixelOf({0, 0}));
  EXPECT_THAT(happened, ElementsAre("clicked"));
}

TEST_F(ScrollViewTest, PositionSetWhileHiddenUsesTheCurrentSize) {
  content->Object().Add<VerticalLayout>();
  content->Object().Add<SizeFitter>()->SetFit(Fit::None, Fit::Preferred);
  Frame();
  view->Object().SetActive(false);
  for (int i = 0; i < 4; ++i) Scene::Create("row", *content)->GetRect()->SetSizeDelta({100, 300});
  // No frame has run since the rows were added, so the view has to bring the layout up to date
  // itself, even while hidden. Four rows of 300 less the view's 400 make 800.
  view->SetNormalizedPosition(Axis::Vertical, 0);
  EXPECT_EQ(Scrolled(), 800);
}

TEST_F(ScrollViewTest, RowsOutOfSightAreNotDrawn) {
  struct Row : Graphic {
    // Counts how often the row is really drawn, which its presence in the tree doesn't tell.
    void Paint(Painter&) override { ++painted; }
    int painted = 0;
  };
  view->Object().Add<Mask>();
  content->Object().Add<VerticalLayout>();
  content->SetSizeDelta({0, 10000});
  std::vector<Ref<Row>> rows;
  for (int i = 0; i < 100; ++i) {
    rows.push_back(Scene::Create("row", *content)->Add<Row>());
    rows.back()->GetRect()->SetSizeDelta({100, 100});
  }
  Frame();
  Interface::Capture();
  // The view shows the units from 0 to 400. Row 3 ends at 400 and is just inside, while row 50
  // starts at 5000.
  EXPECT_EQ(rows[3]->painted, 1);
  EXPECT_EQ(rows[50]->painted, 0);
  // The view now shows 4800 to 5200, with row 50 inside it.
  content->SetAnchoredPos({0, 4800});
  Frame();
  Interface::Capture();
  EXPECT_EQ(rows[50]->painted, 1);
}

TEST_F(ScrollViewTest, ContentStretchesBeyondItsEndsAndReturns) {
  Frame();
  Input::Press(0, PixelOf({0, 100}));
  Frame();
  Input::Move(0, PixelOf({0, 80}));
  Frame();
  // The finger is now 220 units below where it went down, while the content was at its top
  // already. It gives way by less than that, and the reported position stays at 1.
  Input::Move(0, PixelOf({0, -120}));
  Frame();
  EXPECT_LT(Scrolled(), -50);
  EXPECT_GT(Scrolled(), -150) << "Beyond its end, the content must move less than the finger.";
  EXPECT_EQ(view->NormalizedPosition(Axis::Vertical), 1);
  Input::Release(0, PixelOf({0, -120}));
  Run(1);
  EXPECT_EQ(Scrolled(), 0);
  // Five swipes of 380 units are far more than the 600 there are, so the content must come to rest
  // at its lower end.
  for (int i = 0; i < 5; ++i) {
    Drag(PixelOf({0, -190}), PixelOf({0, 190}));
    Run(0.2f);
  }
  Run(2);
  EXPECT_NEAR(Scrolled(), 600, 0.01f);
}

TEST_F(ScrollViewTest, RowPassesVerticalDragsToTheListAroundIt) {
  // The middle of the content is 300 below the middle of the view, so this puts the row right
  // where the drags start.
  const Ref<SceneObject> object = AddBox("row", content->Object(), Red, {0, 300})->Object();
  const Ref<ScrollView> row = object->Add<ScrollView>();
  row->SetScrolls(Axis::Horizontal, true);
  row->SetScrolls(Axis::Vertical, false);
  row->SetContent(AddBox("cells", object, Green, {0, 0}, {2000, 200})->GetRect());
  Frame();
  const float before = row->Scrolled(Axis::Horizontal);
  // The drag is mainly vertical, so it belongs to the outer list as a whole. Its 5 units sideways
  // must not move the row.
  Drag(PixelOf({0, 0}), PixelOf({5, 80}));
  EXPECT_GT(Scrolled(), 70);
  EXPECT_EQ(row->Scrolled(Axis::Horizontal), before);

  view->SetNormalizedPosition(Axis::Vertical, 1);
  Frame();
  // The reverse case: the row takes the drag, and the 5 units upwards must not move the list.
  Drag(PixelOf({0, 0}), PixelOf({-80, 5}));
  EXPECT_EQ(Scrolled(), 0);
  EXPECT_GT(row->Scrolled(Axis::Horizontal), before + 70);
}

TEST_F(ScrollViewTest, ForwardedDragsSurviveDisablingAndDestroyingTheView) {
  // Passes the drags it receives on to the view by direct calls, so they arrive even while the
  // view is disabled.
  struct Passing : Component {
    Ref<ScrollView> to;
    void OnDragBegin(PointerEvent& event) override { to->OnDragBegin(event); }
    void OnDragMove(PointerEvent& event) override { to->OnDragMove(event); }
    void OnDragEnd(PointerEvent& event) override { to->OnDragEnd(event); }
  };
  AddBox("cell", content->Object(), Red, {0, 300})->Object().Add<Passing>()->to = view;
  Frame();
  Drag(PixelOf({0, 0}), PixelOf({0, 100}));
  EXPECT_GT(Scrolled(), 70);

  view->SetNormalizedPosition(Axis::Vertical, 1);
  Frame();
  Input::Press(0, PixelOf({0, 0}));
  Frame();
  view->SetEnabled(false);
  Input::Move(0, PixelOf({0, 50}));
  Frame();
  EXPECT_EQ(Scrolled(), 0);
  view->SetEnabled(true);
  for (const float y : {60.0f, 90.0f}) {
    Input::Move(0, PixelOf({0, y}));
    Frame();
  }
  // The finger was at 50 when the view was enabled and ends at 90, so 40 units count.
  EXPECT_NEAR(Scrolled(), 40, 0.1f)
      << "The drag must only count from the moment at which the view was enabled.";
  // The cell is below the view and goes with it while the finger is still down. The release must
  // then pass without an error.
  view->Object().DestroyNow();
  Input::Release(0, PixelOf({0, 90}));
  Frame();
}

TEST_F(ScrollViewTest, OnlyTheListsOwnMoreMarkIsShown) {
  // Builds a list from a template with the given children, runs a frame so that the view can
  // update its mark, and returns whether the object at that path is active. The marks start
  // inactive, so an active one was switched on by the view.
  const auto shows = [this](const char* children, const char* mark) {
    const std::string view = R"({"size": 400, "ScrollView": {"content": "Rows"}, "children": )";
    const Ref<SceneObject> model = Template::Build("List", Json::Parse(view + children + "}"), "List.json");
    const Ref<SceneObject> list = model->Clone(Object("Canvas")->GetNode());
    Frame();
    return list->GetNode().FindChild(mark)->Object().ActiveSelf();
  };
  // The rows are 900 high in a view of 400, so there is more to see and the list's direct child
  // "More" is shown.
  EXPECT_TRUE(shows(R"({"Rows": {"size": [400, 900]}, "More": {"active": false}})", "More"));
  // The same name deep inside a card belongs to the card, so the view must leave it alone although
  // its content is just as high.
  EXPECT_FALSE(shows(
      R"({"Rows": {"size": [400, 900], "children": {"Card": {"children": {"More": {"active": false}}}}}})",
      "Rows/Card/More"));
}

}  // namespace tansy
