/*
 * Checks how a camera and its canvas scaler are fitted to screens of different shapes, and when a
 * change of the camera is announced. Add builds a complete adapter on a new object. The first test
 * then calls FitTo with explicit screen sizes, while the second one counts the events that follow
 * activation and a turn of the screen.
 */
#include <gmock/gmock.h>

#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/util/CameraAdapter.h"
#include "support/EngineTest.h"
#include "toolkit/components/DeviceOrientationInfo.h"

namespace tansy {
namespace {

using Osprey::EventManager::EventManager;

class CameraAdapterTest : public EngineTest {
 protected:
  Ref<CameraAdapter> Add(float width, float height) {
    const Ref<SceneObject> made = Scene::Create("Camera");
    // The object stays inactive until the design size and the scaler are set, because the adapter
    // already announces its camera when Add returns.
    made->SetActive(false);
    made->Add<Camera>();
    const Ref<CameraAdapter> adapter = made->Add<CameraAdapter>();
    adapter->designWidth = width;
    adapter->designHeight = height;
    adapter->canvasScaler = made->Add<CanvasScaler>();
    made->SetActive(true);
    return adapter;
  }
};

TEST_F(CameraAdapterTest, ShowsTheWholeDesignOnEveryScreen) {
  const Ref<CameraAdapter> adapter = Add(720, 1280);
  struct Case {
    float width, height;
    Vec2 seen;
    float match;
  };
  // The 720 by 1280 design measures 7.2 by 12.8 units, at 100 pixels per unit. The narrower 1080
  // by 2400 screen keeps the height and sees 12.8 * 1080 / 2400 = 5.76 units across. The wider
  // 1536 by 2048 screen keeps the width and sees 7.2 * 2048 / 1536 = 9.6 units. In landscape, the
  // sides of the design are swapped.
  for (const Case& one : {Case{1080, 1920, {7.2f, 12.8f}, 0}, Case{1080, 2400, {5.76f, 12.8f}, 1},
                          Case{1536, 2048, {7.2f, 9.6f}, 0}, Case{2400, 1080, {12.8f, 7.2f}, 0}}) {
    adapter->FitTo(one.width, one.height);
    EXPECT_NEAR(adapter->cameraSize().width, one.seen.x, 1e-4) << one.width;
    EXPECT_NEAR(adapter->cameraSize().height, one.seen.y, 1e-4) << one.width;
    EXPECT_NEAR(adapter->Get<Camera>()->OrthographicSize(), one.seen.y / 2, 1e-4) << one.width;
    EXPECT_EQ(adapter->canvasScaler->matchWidthOrHeight, one.match) << one.width;
  }
  EXPECT_EQ(adapter->canvasScaler->referenceResolution, Vec2(720, 1280));
  EXPECT_NEAR(adapter->CameraSizeBaseScreen(1536, 2048), 4.8f, 1e-4);

  adapter->FitTo(1536, 2048);
  const Ref<SceneObject> low = Scene::Create("Low");
  // The design reaches down to -6.4, so -6 is 0.4 above its edge. This screen ends at -4.8, which
  // gives -4.8 + 0.4 = -4.4.
  adapter->SetAdaptedPosBaseScreen(low->GetNode(), -6);
  EXPECT_NEAR(low->GetNode().LocalPosition().y, -4.4f, 1e-4)
      << "The distance from the lower edge of the screen has changed.";
}

TEST_F(CameraAdapterTest, CameraChangeIsAnnouncedWhenTheScreenTurns) {
  int told = 0;
  const EventManager::Handler<Ref<Camera>> handler{
      this, [&told](const Ref<Camera>& camera) { told += camera.Exists(); }};
  // The handler must be registered before Add, whose activation raises the first event.
  EventManager::RegisterEvent<Ref<Camera>>("CAMERA_ADAPTOR_SIZE_CHANGED", handler);
  const Ref<CameraAdapter> adapter = Add(720, 1280);
  EXPECT_EQ(told, 1);
  DeviceOrientationInfo::instance()->orientationChanged.Raise(true);
  EXPECT_EQ(told, 2);
  adapter->Object().DestroyNow();
  DeviceOrientationInfo::instance()->orientationChanged.Raise(false);
  EXPECT_EQ(told, 2);
  // A design width of zero makes the adapter disable itself.
  EXPECT_FALSE(Add(0, 1280)->Enabled());
}

}  // namespace
}  // namespace tansy
