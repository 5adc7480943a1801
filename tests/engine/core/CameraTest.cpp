/*
 * Checks how window pixels, the canvas and the world map onto each other. The tests set up a
 * window, a canvas or a second camera, convert points in one direction or both, and compare them
 * with a tolerance of 0.01. Screen coordinates start at the bottom left, and their z is the
 * distance from the camera.
 */
#include "engine/core/Camera.h"
#include "engine/core/Screen.h"
#include "engine/ui/Canvas.h"
#include "support/EngineTest.h"

namespace tansy {

class CameraTest : public EngineTest {
 protected:
  static void ExpectNear(Vec3 seen, Vec3 wanted) {
    EXPECT_LT(glm::length(seen - wanted), 0.01f) << seen.x << " " << seen.y << " " << seen.z;
  }
};

// A window that is too wide loses width: 1920x1080 leaves 603x1080. One that is too tall loses
// height: 500x4000 leaves 495x1210, a ratio of 9:22. An empty window still gives 9x16, so that
// sizes are never zero here.
TEST_F(CameraTest, ScreenStaysUprightInAnyWindow) {
  struct Case {
    int width, height, seenWidth, seenHeight;
  };
  for (const Case& one : {Case{1080, 1920, 1080, 1920}, Case{1920, 1080, 603, 1080},
                          Case{1080, 2400, 1080, 2400}, Case{500, 4000, 495, 1210}, Case{0, 0, 9, 16}}) {
    Screen::SetSize(one.width, one.height);
    EXPECT_EQ(Screen::Width(), one.seenWidth);
    EXPECT_EQ(Screen::Height(), one.seenHeight);
  }
}

TEST_F(CameraTest, CanvasFillsTheScreen) {
  const Ref<SceneObject> canvas = Scene::Create("Canvas", Scene::Create("UISystem")->GetNode());
  canvas->Add<Canvas>();
  // The corners run from the bottom left over the top left to the top right.
  const auto corners = canvas->GetRect()->WorldCorners();
  const Camera& camera = *Camera::Interface();
  const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  ExpectNear(camera.WorldToScreen(corners[0]), {0, 0, 0});
  ExpectNear(camera.WorldToScreen(corners[2]), {width, height, 0});
  ExpectNear(camera.WorldToViewport(corners[1]), {0, 1, 0});
  ExpectNear(Screen::ToCanvasPlane({width, height}), corners[2]);
  EXPECT_FLOAT_EQ(canvas->Get<Canvas>()->ScaleFactor(), width / Screen::CanvasWidth);

  Vec2 local;
  // Local points are measured from the middle of the canvas, so its right edge is at x = 540, half
  // of 1080.
  ASSERT_TRUE(canvas->GetRect()->ScreenToLocal({width, height / 2}, camera, local));
  ExpectNear({local, 0}, {540, 0, 0});
  // After a quarter turn the line of sight runs along the canvas and never crosses it.
  canvas->GetNode().SetLocalEuler({0, 90, 0});
  EXPECT_FALSE(canvas->GetRect()->ScreenToLocal({width, height / 2}, camera, local))
      << "A canvas that is seen from the side has a point under the finger.";
}

TEST_F(CameraTest, MapCameraBecomesTheMainCamera) {
  EXPECT_EQ(Camera::Main(), Camera::Interface());
  const Ref<Camera> map = Scene::Create("MapCamera")->Add<Camera>();
  EXPECT_EQ(Camera::Main(), map);
  // The map's camera looks down from above: the ground is the x-z plane.
  map->SetOrthographicSize(20);
  map->GetNode().SetPosition({3, 50, 7});
  map->GetNode().SetEuler({90, 0, 0});
  // The orthographic size is half the visible height. From a camera at y = 50, a depth of 50
  // reaches the ground, and the top edge of the screen lies 20 units further along z: 7 + 20 = 27.
  const Vec2 middle(Screen::Width() / 2.0f, Screen::Height() / 2.0f);
  ExpectNear(map->ScreenToWorld(middle, 50), {3, 0, 7});
  ExpectNear(map->ScreenToWorld({middle.x, 2 * middle.y}, 50), {3, 0, 27});
  ExpectNear(map->WorldToScreen(map->ScreenToWorld({40, 60}, 12)), {40, 60, 12});
  ExpectNear(map->ScreenRay(middle).direction, {0, -1, 0});
  map->Object().SetActive(false);
  EXPECT_EQ(Camera::Main(), Camera::Interface());
}

}  // namespace tansy
