/*
 * Feeds presses, moves, releases and cancels into Input and checks which components get which
 * callbacks, and in what order. Input takes effect when a Frame runs, so the tests alternate the
 * two; Tap and Drag stand for whole gestures. The components below write their callbacks through
 * Hear into one list, which Happened hands over and empties, so an expectation covers just what
 * came since the last one. Some later tests read touches, pointer state, keys and the wheel
 * directly.
 */
#include <gmock/gmock.h>

#include "engine/core/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/input/PointerEvents.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

namespace {

// Points to the list of the running test. The constructor of PointerTest sets it, so these
// components can only record while such a fixture exists.
std::vector<std::string>* Heard;

void Hear(const Component& who, std::string_view what) {
  Heard->push_back(who.Name() + " " + std::string(what));
}

/// A component that records its pointer callbacks. It has the same callbacks as the items on the board.
struct Piece : Selectable {
  std::function<void()> whenTapped;
  void OnPress(PointerEvent&) override { Hear(*this, "press"); }
  void OnRelease(PointerEvent&) override { Hear(*this, "release"); }
  void OnTap(PointerEvent& event) override {
    Hear(*this, event.dragging ? "tap after drag" : "tap");
    if (whenTapped) whenTapped();
  }
  void OnDragBegin(PointerEvent&) override { Hear(*this, "drag"); }
  void OnDragMove(PointerEvent&) override { Hear(*this, "move"); }
  void OnDragEnd(PointerEvent&) override { Hear(*this, "drop"); }
  void OnDragCancel() override { Hear(*this, "cancel"); }
};

struct Relay : Component {
  void OnTap(PointerEvent&) override { Hear(*this, "relayed"); }
};

struct List : Component {
  void OnDragBegin(PointerEvent&) override { Hear(*this, "drag"); }
  void OnDragMove(PointerEvent& event) override {
    Hear(*this, "move " + std::to_string(std::lround(event.delta.y)));
  }
  void OnDragEnd(PointerEvent&) override { Hear(*this, "drop"); }
};

struct Filter : Component {
  bool IsTouchPointValid(Vec2 point, const Camera&) override { return point.x < PixelOfMiddle; }
  static constexpr float PixelOfMiddle = 270;
};

struct Hoverer : Component {
  void OnHover(bool inside) override { Hear(*this, inside ? "in" : "out"); }
};

}  // namespace

class PointerTest : public InterfaceTest {
 protected:
  PointerTest() {
    Heard = &happened;
    canvas = AddCanvas("Canvas");
    piece = AddBox("piece", canvas, Red)->Object().Add<Piece>();
  }

  // A Ref tests as false once its object is destroyed, which the test of cancelled drags relies
  // on.
  Ref<SceneObject> canvas;
  Ref<Piece> piece;
};

TEST_F(PointerTest, TapsAndDragsSendTheirCallbacksInOrder) {
  Tap("piece");
  EXPECT_THAT(Happened(), ElementsAre("piece press", "piece release", "piece tap"));

  Drag(PixelOf({0, 0}), PixelOf({0, 27}));
  EXPECT_THAT(Happened(), ElementsAre("piece press", "piece release", "piece tap"))
      << "A finger that moved only a little has dragged the piece instead of tapping it.";

  // The finger is still over the piece when it lifts, so a tap comes between release and drop. A
  // receiver that must not react to it has to look at event.dragging.
  Drag(PixelOf({0, 0}), PixelOf({0, 90}));
  EXPECT_THAT(Happened(), ElementsAre("piece press", "piece drag", "piece move", "piece move", "piece move",
                                      "piece release", "piece tap after drag", "piece drop"));

  Drag(PixelOf({0, 0}), PixelOf({400, 0}));
  EXPECT_THAT(Happened(), ElementsAre("piece press", "piece drag", "piece move", "piece move", "piece move",
                                      "piece move", "piece release", "piece drop"))
      << "Releasing beside the piece has sent the wrong callbacks.";

  Drag(PixelOf({400, 0}), PixelOf({0, 0}));
  EXPECT_THAT(Happened(), IsEmpty()) << "The piece got callbacks of a touch that began beside it.";

  Input::Press(0, PixelOf({0, 0}));
  Frame();
  Input::Cancel(0);
  Frame();
  EXPECT_THAT(Happened(), ElementsAre("piece press", "piece release"));

  Input::Press(0, PixelOf({0, 0}));
  Frame();
  Input::Move(0, PixelOf({0, 60}));
  Frame();
  Input::Cancel(0);
  Frame();
  EXPECT_THAT(Happened(),
              ElementsAre("piece press", "piece drag", "piece move", "piece release", "piece cancel"))
      << "A cancelled drag must not drop the piece.";
}

TEST_F(PointerTest, TapAtTheEdgeOfAShrinkingPieceCountsUnlessCovered) {
  // The edge is 0.48 of the width from the middle. At full scale the piece reaches 0.5 and is hit;
  // at 0.8 it reaches only 0.4, so the finger lifts outside it without having moved.
  const Vec2 edge = PixelOf({piece->GetRect()->Size().x * 0.48f, 0});
  for (const bool isCovered : {false, true}) {
    piece->GetNode().SetLocalScale(1);
    Input::Press(0, edge);
    Frame();
    piece->GetNode().SetLocalScale(0.8f);
    if (isCovered) AddBox("lid", canvas, Blue);
    Input::Release(0, edge);
    Frame();
    EXPECT_EQ(Happened().back(), isCovered ? "piece release" : "piece tap");
  }
}

// The button has no drag callbacks, so the drag goes to its parent, the list. As the drag then
// belongs to another object than the press, the button gets its release before the drag begins and
// no tap at the end; a Piece, which takes its own drags, is released only when the finger lifts.
TEST_F(PointerTest, DraggingAButtonScrollsItsList) {
  const Ref<Image> list = AddBox("list", canvas, Blue);
  list->Object().Add<List>();
  piece->DestroyComponent();
  const Ref<SceneObject> button = AddBox("button", list->Object(), Red)->Object();
  button->Add<Relay>();
  struct Pressed : Component {
    void OnPress(PointerEvent&) override { Hear(*this, "press"); }
    void OnRelease(PointerEvent&) override { Hear(*this, "release"); }
  };
  button->Add<Pressed>();
  Drag(PixelOf({0, 0}), PixelOf({0, 160}));
  EXPECT_THAT(Happened(), ElementsAre("button press", "button release", "list drag", "list move 20",
                                      "list move 20", "list move 20", "list move 20", "list drop"));
}

TEST_F(PointerTest, TapGoesOnlyToTheNearestReceiver) {
  const Ref<SceneObject> inner = AddBox("inner", piece->Object(), Blue)->Object();
  Tap("inner");
  EXPECT_THAT(Happened(), ElementsAre("piece press", "piece release", "piece tap"))
      << "An object below the piece got the tap, too, or the piece didn't get it.";

  const Ref<Relay> first = inner->Add<Relay>();
  const Ref<Relay> second = inner->Add<Relay>();
  const Ref<Selectable> selectable = inner->Add<Selectable>();
  const Ref<CanvasGroup> group = inner->Add<CanvasGroup>();
  struct Case {
    const char* what;
    std::function<void()> change;
    size_t taps;
  };
  // The changes add up from case to case. In the fourth, the first Relay is on again but the
  // Selectable blocks it; in the last, nothing blocks but the second Relay is still off, hence one
  // tap. Even with a count of 0, the tap doesn't climb to the piece.
  const Case cases[] = {
      {"all of them hear it", [] {}, 2},
      {"but those switched off", [&] { first->SetEnabled(false); }, 1},
      {"swallowed when all are off", [&] { second->SetEnabled(false); }, 0},
      {"swallowed when not interactable",
       [&] { first->SetEnabled(true), selectable->SetInteractable(false); }, 0},
      {"or when a group is not", [&] { selectable->SetInteractable(true), group->SetInteractable(false); },
       0},
      {"back again", [&] { group->SetInteractable(true); }, 1},
  };
  for (const Case& one : cases) {
    one.change();
    Tap("inner");
    EXPECT_EQ(std::count(happened.begin(), happened.end(), "inner relayed"), one.taps) << one.what;
    EXPECT_EQ(std::count(happened.begin(), happened.end(), "piece tap"), 0) << one.what;
    happened.clear();
  }
}

TEST_F(PointerTest, TapReachesAllComponentsUnlessThePieceIsDestroyedAtOnce) {
  piece->Object().Add<Relay>();
  // Destroy takes effect later, so the Relay on the same object still hears the tap, even though
  // the object is already inactive. DestroyNow, used below, removes the Relay before its turn.
  piece->whenTapped = [this] {
    piece->Object().SetActive(false);
    piece->Object().Destroy();
  };
  Tap("piece");
  EXPECT_THAT(Happened(), ElementsAre("piece press", "piece release", "piece tap", "piece relayed"));

  const Ref<Piece> other = AddBox("other", canvas, Red)->Object().Add<Piece>();
  other->Object().Add<Relay>();
  other->whenTapped = [other] { other->Object().DestroyNow(); };
  Tap("other");
  EXPECT_THAT(Happened(), ElementsAre("other press", "other release", "other tap"));
}

TEST_F(PointerTest, DisablingADraggedObjectCancelsTheDragAtOnce) {
  struct Case {
    const char* what;
    std::function<void()> end;
  };
  const Case cases[] = {
      {"deactivated", [this] { piece->Object().SetActive(false); }},
      {"a parent deactivated", [this] { canvas->SetActive(false); }},
      {"disabled", [this] { piece->SetEnabled(false); }},
      {"component destroyed", [this] { piece->DestroyComponent(); }},
      {"destroyed", [this] { piece->Object().Destroy(); }},
      {"a parent destroyed", [this] { canvas->Destroy(); }},
      {"destroyed now", [this] { piece->Object().DestroyNow(); }},
  };
  for (const Case& one : cases) {
    // A case may have destroyed the previous objects, so a round starts with new ones. They lie
    // above those of the fixture, which stay in place.
    canvas = AddCanvas("Another");
    piece = AddBox("piece", canvas, Red)->Object().Add<Piece>();
    Input::Press(0, PixelOf({0, 0}));
    Frame();
    Input::Move(0, PixelOf({50, 0}));
    Frame();
    // The two notes bracket the change: the cancel has to come between them, during the call
    // itself and not in the next Frame.
    Note("before");
    one.end();
    Note("after");
    Frame();
    // If the piece becomes active again, it doesn't continue the drag.
    if (piece) piece->Object().SetActive(true);
    Input::Move(0, PixelOf({80, 0}));
    Frame();
    Input::Release(0, PixelOf({300, 0}));
    Frame();
    EXPECT_THAT(Happened(),
                ElementsAre("piece press", "piece drag", "piece move", "before", "piece cancel", "after"))
        << one.what;
    if (canvas) canvas->Destroy();
  }
}

TEST_F(PointerTest, RefusedTouchGoesToTheObjectBeneath) {
  const Ref<SceneObject> stone = Scene::Create("stone");
  stone->Add<Relay>();
  // The nearer hit is listed second, so the test passes only if distance 3 wins over 9, whatever
  // the order.
  PointerEvents::SetWorldHits([&](const Camera&, Vec2) {
    return std::vector<WorldHit>{{Scene::Create("far"), 9}, {stone, 3}};
  });
  const Ref<Image> cover = AddBox("cover", canvas, Blue, {0, 0}, {1000, 1000});
  cover->Object().Add<Filter>();
  const auto names = [](const std::vector<Ref<SceneObject>>& objects) {
    std::vector<std::string> all;
    for (const Ref<SceneObject>& one : objects) all.push_back(one->Name());
    return all;
  };
  EXPECT_THAT(names(Pointer::HitAll(PixelOf({-50, 0}))), ElementsAre("cover", "piece"));
  EXPECT_THAT(names(Pointer::HitAll(PixelOf({50, 0}))), ElementsAre("piece"));
  EXPECT_FALSE(Pointer::OverInterface(PixelOf({300, 0})));

  // The cover accepts this touch but has no tap callback, and it isn't a child of the piece, so
  // the tap is lost instead of reaching the piece or the stone.
  Tap(PixelOf({-50, 0}));
  EXPECT_THAT(Happened(), IsEmpty());
  Tap(PixelOf({50, 0}));
  EXPECT_THAT(Happened(), ElementsAre("piece press", "piece release", "piece tap"));
  Tap(PixelOf({300, 0}));
  EXPECT_THAT(Happened(), ElementsAre("stone relayed"));
}

TEST_F(PointerTest, HoverFollowsTheFinger) {
  AddBox("left", canvas, Blue, {-300, 0})->Object().Add<Hoverer>();
  AddBox("right", canvas, Blue, {300, 0})->Object().Add<Hoverer>();
  // The finger lifts on the right box, so the last "out" comes from the release, not from leaving
  // the box.
  Drag(PixelOf({-300, 0}), PixelOf({300, 0}));
  EXPECT_THAT(Happened(), ElementsAre("left in", "left out", "right in", "right out"));
}

TEST_F(PointerTest, TouchesBeginAndEndInSeparateFrames) {
  // Runs one frame and describes its touches as id, phase and horizontal movement. The letter is
  // picked by the number of the phase: began, moved, stationary, ended, cancelled.
  const auto seen = [this] {
    Frame();
    std::string all;
    for (const Touch& touch : Touches::All())
      all += std::to_string(touch.id) + "bmsec"[static_cast<int>(touch.phase)] +
             std::to_string(std::lround(touch.delta.x)) + " ";
    return all;
  };
  // The four inputs arrive before a single frame. The end is held back to the second frame, with
  // the movement from 100 to 105 in one piece, and the new press to the third.
  Input::Press(7, {100, 100});
  Input::Move(7, {103, 100});
  Input::Release(7, {105, 100});
  Input::Press(7, {200, 100});
  EXPECT_EQ(seen(), "7b0 ") << "The touch didn't begin in one frame with all its movements.";
  EXPECT_TRUE(Pointer::WentDown());
  EXPECT_EQ(seen(), "7e5 ") << "The touch didn't end in the frame after its beginning.";
  EXPECT_TRUE(Pointer::WentUp());
  EXPECT_EQ(seen(), "7b0 ");
  EXPECT_EQ(Pointer::Position(), Vec2(200, 100));

  Input::Press(8, {10, 10});
  EXPECT_EQ(seen(), "7s0 8b0 ");
  Touches::SetMultiTouch(false);
  Input::Press(9, {20, 10});
  Input::Move(7, {210, 100});
  EXPECT_EQ(seen(), "7m10 8c0 ") << "A second finger was reported although multi-touch is off.";
  Input::Press(7, {0, 0});
  EXPECT_EQ(seen(), "7c0 ") << "The touch of a finger whose release was lost was not cancelled.";
  EXPECT_EQ(seen(), "7b0 ");
  // The position that isn't a number must not get into the movement; the touch ends once, with 0.
  Input::Release(7, {NAN, 0});
  Input::Release(7, {0, 0});
  EXPECT_EQ(seen(), "7e0 ");
  EXPECT_EQ(seen(), "");
}

TEST_F(PointerTest, RestingThumbGivesWayWhereOnlyOneFingerIsAllowed) {
  Touches::SetMultiTouch(false);
  const auto tapWithOtherFinger = [this] {
    Input::Press(1, PixelOf({0, 0}));
    Frame();
    if (Pointer::WentDown()) Note("pointer");
    Input::Release(1, PixelOf({0, 0}));
    Frame();
  };
  // This finger stays down beside the piece without moving, and after the wait the other finger
  // may take its place, twice in a row.
  Input::Press(0, PixelOf({400, 400}));
  Run(1);
  tapWithOtherFinger();
  tapWithOtherFinger();
  EXPECT_THAT(Happened(), ElementsAre("piece press", "pointer", "piece release", "piece tap", "piece press",
                                      "pointer", "piece release", "piece tap"));
  Input::Release(0, PixelOf({400, 400}));
  Input::Press(2, PixelOf({0, 0}));
  Frame();
  // This finger drags, so it keeps its place after the same wait, and the other finger causes
  // neither callbacks nor the pointer note.
  Input::Move(2, PixelOf({0, 60}));
  Run(1);
  tapWithOtherFinger();
  EXPECT_THAT(Happened(), ElementsAre("piece press", "piece drag", "piece move"))
      << "Another finger has ended a drag.";
}

TEST_F(PointerTest, KeysAndTheWheelLastOneFrame) {
  Input::PressBack();
  Input::ReportKey("Q", true);
  Input::TurnWheel({0, 0}, 2);
  // The two turns within a frame are summed: 2 + 1 steps at 0.1 each give 0.3.
  Input::TurnWheel({0, 0}, 1);
  Frame();
  EXPECT_TRUE(Pointer::BackPressed());
  EXPECT_FLOAT_EQ(Touches::WheelMovement(), 0.3f);
  EXPECT_FALSE(Input::KeyWentDown("Q")) << "A key for developers works although these keys are disabled.";
  // The key was recorded all along; the permission is only checked when asking, so no further
  // frame is needed.
  Input::AllowDeveloperKeys(true);
  EXPECT_TRUE(Input::KeyWentDown("Q"));
  EXPECT_FALSE(Input::KeyWentUp("Q"));
  Frame();
  EXPECT_FALSE(Pointer::BackPressed() || Input::KeyWentDown("Q") || Touches::WheelMovement() != 0);
}

}  // namespace tansy
