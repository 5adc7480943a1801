/*
 * Drives the camera over the town with simulated fingers, wheel turns and direct calls, and
 * compares where it ends up with expected numbers. A test posts input, advances the game with
 * Frame, Run or Engine::Step, and reads the camera back through Place, Size and Under. Tests that
 * need free room in every direction begin with ToTheMiddle, because the camera stops at the
 * borders of the map.
 */
#include "engine/core/Screen.h"
#include "engine/input/Input.h"
#include "game/map/TownTest.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {
namespace {

class MapCameraTest : public TownTest {
 protected:
  static Vec2 Place() { return Vec2(View().GetCamera()->GetNode().LocalPosition()); }
  static float Size() { return View().GetCamera()->OrthographicSize(); }
  // The result depends on where the camera is now. A point of the map has stayed under the finger
  // if this gives the same world position before and after a drag.
  static Vec2 Under(Vec2 pixel) { return Vec2(View().GetCamera()->ScreenToWorld(pixel)); }
  /// Moves the camera to the middle of the map, where there is room on all sides.
  static void ToTheMiddle() {
    // A duration of 0 puts the camera there within the call, so Place can be read without running
    // a frame first.
    View().MoveToLocalPosition({4, 1, 0}, 0);
    View().SetOrthographicSize(5);
  }
};

TEST_F(MapCameraTest, MapFollowsTheFinger) {
  ToTheMiddle();
  const Vec2 start(270, 400);
  const Vec2 grabbed = Under(start);
  Input::Press(0, start);
  Frame();
  Vec2 finger = start;
  // Drag slowly. Hold the finger still for some frames in the middle.
  for (int i = 0; i < 40; ++i) {
    // The finger moves in frames 0 to 9 and 21 to 39. That makes 29 moves of (1, 2), so it ends at
    // (299, 458).
    if (i < 10 || i > 20) Input::Move(0, finger += Vec2(1, 2));
    Frame();
  }
  // Under uses the camera as it is after the drag, so this distance tells how far the map has
  // slipped away from the finger.
  EXPECT_LT(glm::distance(Under(finger), grabbed), 0.12f) << "The map didn't follow the finger.";
  Input::Release(0, finger);
  const Vec2 released = Place();
  Run(1);
  EXPECT_GT(glm::distance(Place(), released), 0.01f) << "The map must glide on after the finger was lifted.";
  const Vec2 rest = Place();
  Run(1);
  // The comparison is exact: the glide must have ended within the first second, not just become
  // slow.
  EXPECT_EQ(Place(), rest);
}

TEST_F(MapCameraTest, CameraShowsNothingBesideTheMap) {
  const auto& view = View().GetViewSize();
  // One drag towards each side, far longer than the screen. The second of running time after it
  // lets the camera glide on, so the glide must respect the borders too.
  for (const Vec2 by : {Vec2(5000, 0), Vec2(-5000, 0), Vec2(0, 5000), Vec2(0, -5000)}) {
    Drag({270, 400}, Vec2(270, 400) + by);
    Run(1);
    // The orthographic size is half the visible height, so half the visible width follows from the
    // shape of the screen. With size 5 on a screen of 540 by 960 pixels, it is 5 * 540 / 960 =
    // 2.8125.
    const float aside =
        Size() * static_cast<float>(tansy::Screen::Width()) / static_cast<float>(tansy::Screen::Height());
    EXPECT_GE(Place().x - aside, view.viewWidthMin - 0.001f);
    EXPECT_LE(Place().x + aside, view.viewWidthMax + 0.001f);
    EXPECT_GE(Place().y - Size(), view.viewHeightMin - 0.001f);
    EXPECT_LE(Place().y + Size(), view.viewHeightMax + 0.001f);
  }
}

TEST_F(MapCameraTest, WheelAndPinchZoomTheMap) {
  ToTheMiddle();
  View().SetOrthographicSize(7);
  Input::TurnWheel({270, 400}, 1);
  Frame();
  // One step of the wheel takes 0.16 off the size of 7.
  EXPECT_NEAR(Size(), 6.84f, 0.001f);
  Input::Press(0, {200, 400});
  Input::Press(1, {300, 400});
  // This frame shows the game both fingers 100 pixels apart before the distance starts to change.
  Frame();
  for (int i = 1; i <= 10; ++i) {
    Input::Move(1, {300.0f + static_cast<float>(i) * 10, 400});
    Frame();
  }
  Input::Release(0, {200, 400});
  Input::Release(1, {400, 400});
  // The fingers went from 100 to 200 pixels apart, and 0.01 per pixel takes the size from 6.84 to
  // 5.84. The tolerance of 0.11 is just over the 0.1 that a single move of 10 pixels brings.
  EXPECT_NEAR(Size(), 5.84f, 0.11f) << "The zoom doesn't match the distance between the fingers.";
  for (int i = 0; i < 40; ++i) {
    Input::TurnWheel({270, 400}, 5);
    Frame();
  }
  // The many turns ask for far more zoom than there is, so the size must stop exactly at its
  // limit.
  EXPECT_EQ(Size(), View().GetViewSize().cameraMinOrthographicSize);
}

TEST_F(MapCameraTest, CameraFliesToItsTarget) {
  ToTheMiddle();
  const Vec2 start = Place();
  View().MoveToLocalPosition(Vec3(start, 0), Vec3(start + Vec2(0, 3), 0), -1, 6, 1);
  Run(0.5f);
  EXPECT_NEAR(Place().y, start.y + 1.5f, 0.2f) << "The camera isn't halfway after half of the time.";
  // Together with the first half second, this makes 1.1 seconds, just past the end of the flight
  // that takes one second.
  Run(0.6f);
  EXPECT_NEAR(Place().y, start.y + 3, 0.001f);
  EXPECT_NEAR(Size(), 6, 0.001f);
  // A new target replaces the camera's current movement.
  View().MoveToLocalPosition({4, -4, 0}, 1);
  // The flight to -4 has only run for a fifth of its time when the next call replaces it. The
  // check a second later shows that the old flight doesn't pull the camera away again.
  Run(0.2f);
  View().MoveToLocalPosition({4, 2, 0}, 0);
  EXPECT_NEAR(Place().y, 2, 0.001f);
  Run(1);
  EXPECT_NEAR(Place().y, 2, 0.001f);
  View().SetOrthographicSizeToDefaultByMoveToAction(-1);
  Run(0.5f);
  EXPECT_NEAR(Size(), MapCamera::cameraDefaultOrthographicSize, 0.001f);
}

TEST_F(MapCameraTest, WayToATaskHasTheSameSpeedAllTheWay) {
  ToTheMiddle();
  std::vector<float> ways;
  Screen().CameraMoveToTaskPoint("Garden_Gate", false);
  for (int i = 0; i < 3; ++i) {
    const Vec2 before = Place();
    Run(0.3f);
    ways.push_back(glm::distance(Place(), before));
  }
  // Without this check, a camera that stands still would pass, because the tolerances below would
  // be 0 and so would the differences.
  EXPECT_GT(ways[0], 0.1f);
  // The middle stretch is the measure for the other two. A flight that starts or ends gently would
  // make the first or last stretch shorter than that.
  EXPECT_NEAR(ways[0], ways[1], ways[1] * 0.1f);
  EXPECT_NEAR(ways[2], ways[1], ways[1] * 0.1f);
}

TEST_F(MapCameraTest, FingersDontInterruptAFlight) {
  ToTheMiddle();
  View().MoveToLocalPosition({4, -4, 0}, 0);
  // The way is 13 units long, so the camera is still far from its target when the finger drags
  // after 0.2 seconds.
  View().MoveToLocalPosition({4, 9, 0}, 1);
  Run(0.2f);
  Drag({270, 500}, {270, 460});
  Run(1);
  EXPECT_NEAR(Place().y, 9, 0.001f);
}

TEST_F(MapCameraTest, CameraFollowsATargetAndReportsArrivalOnce) {
  ToTheMiddle();
  const Ref<SceneObject> bird = Scene::Create("Bird");
  // The bird's place is an offset from the view's node, and the checks expect the same offset in
  // Place: 3 here, and 0 after the bird has moved.
  bird->GetNode().SetPosition(View().GetNode().Position() + Vec3(4, 3, 0));
  View().FollowTarget(bird->GetNode(), 4, [this] { Note("there"); });
  Run(1);
  EXPECT_EQ(happened.size(), 1u);
  EXPECT_NEAR(Place().y, 3, 0.05f);
  bird->GetNode().SetPosition(View().GetNode().Position() + Vec3(4, 0, 0));
  Run(1);
  EXPECT_NEAR(Place().y, 0, 0.05f) << "The camera must go on following its target after its arrival.";
  View().FollowTarget(nullptr, 0);
  // Letting go of the target isn't an arrival, so the count stays at 1.
  EXPECT_EQ(happened.size(), 1u);
  bird->GetNode().SetPosition(View().GetNode().Position() + Vec3(4, 3, 0));
  View().FollowTarget(bird->GetNode(), 1, [this] { Note("gone"); });
  // The bird vanishes before a single frame has run, so the camera can't have arrived. Code that
  // waits for the callback would otherwise wait forever.
  bird->Destroy();
  Run(0.1f);
  EXPECT_EQ(happened.size(), 2u) << "The callback must also be called if the target is destroyed.";
}

TEST_F(MapCameraTest, SlowFramesNeitherLoseASwipeNorTakeItForATap) {
  const Vec2 star = MiddleOf(*Object("Map_Area1Prefab/Indicators/Garden_Gate/WorldUI_TaskPoint"));
  const Vec2 place = Place();
  Input::Press(0, star);
  Engine::Step(1.0f / 15);
  // The finger moves and lets go within one frame.
  Input::Move(0, star + Vec2(0, 50));
  Input::Release(0, star + Vec2(0, 50));
  // The game first sees the move and the release together in this step. It has to compare the
  // places of the press and the release, 50 pixels apart, to tell the swipe from a tap.
  Engine::Step(1.0f / 15);
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI()) << "The swipe has opened the star's task.";
  EXPECT_GT(glm::distance(Place(), place), 0.3f) << "The swipe didn't move the map.";
}

TEST_F(MapCameraTest, SecondFingerNeitherCausesNorPreventsATap) {
  // The place is worked out anew for each use, because the drag in between carries the star along
  // with the map.
  const auto star = [this] {
    return MiddleOf(*Object("Map_Area1Prefab/Indicators/Garden_Gate/WorldUI_TaskPoint"));
  };
  const Vec2 start = star(), thumb(100, 700);
  Input::Press(0, start);
  Frame();
  Input::Move(0, start + Vec2(0, 50));
  Run(0.1f);
  // A palm touches the screen again and again.
  for (int touch = 0; touch < 2; ++touch) {
    Input::Press(1, thumb);
    Frame();
    Input::Release(1, thumb);
    Frame();
  }
  // This time the thumb stays down until the end of the test. Lifting finger 0 therefore leaves
  // one finger on the screen.
  Input::Press(1, thumb);
  Frame();
  Input::Release(0, start + Vec2(0, 50));
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI()) << "The end of a drag has opened the star's task.";
  Input::Move(1, thumb + Vec2(0, 50));
  Run(0.1f);
  Tap(star());
  Run(1);
  EXPECT_TRUE(UISystem::Instance().HasUI()) << "The thumb that rests on the screen has blocked the tap.";
}

TEST_F(MapCameraTest, PenThatJumpsWhenItLetsGoDoesntThrowTheMap) {
  const Vec2 place = Place();
  Input::Press(0, {270, 400});
  // The pen rests for 0.2 seconds, then jumps 16 pixels and lifts within one frame. A speed taken
  // from that last jump alone would send the map gliding, although the pen was still.
  Run(0.2f);
  Input::Move(0, {270, 416});
  Input::Release(0, {270, 416});
  Run(1);
  EXPECT_LT(glm::distance(Place(), place), 0.1f);
}

TEST_F(MapCameraTest, DraggingAPanelDoesntMoveTheMap) {
  ToTheMiddle();
  UISystem::Instance().ShowUI("UIPanel_AllTask", UIShowLayer::Popup);
  // The panel gets time to open before the place is read, so that only the drag could change it.
  Run(1);
  const Vec2 place = Place();
  Drag({270, 400}, {270, 700});
  EXPECT_EQ(Place(), place);
}

}  // namespace
}  // namespace tansy
