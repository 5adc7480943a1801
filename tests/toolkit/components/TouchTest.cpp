#include <gmock/gmock.h>

#include "base/Format.h"
#include "engine/core/Screen.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/Input.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/controls/Button.h"
#include "toolkit/components/TamsinStandaloneInputModule.h"
#include "toolkit/components/TouchSimulator.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

class TouchTest : public InterfaceTest {
 protected:
  TouchSimulator::Handler Noting(std::string what) {
    return {this, [this, what](Vec2 place) { Note(Format("{0} {1:f1} {2:f1}", what, place.x, place.y)); }};
  }
  void Press(int finger, Vec2 point) {
    Input::Press(finger, PixelOf(point));
    Frame();
  }
  void Move(int finger, Vec2 point) {
    Input::Move(finger, PixelOf(point));
    Frame();
  }
  void Release(int finger, Vec2 point) {
    Input::Release(finger, PixelOf(point));
    Frame();
  }
};

TEST_F(TouchTest, SimulatorFollowsOneFingerOnItsCollider) {
  const Ref<TouchSimulator> touched = Scene::Create("Touched")->Add<TouchSimulator>();
  touched->GetNode().SetPosition({1, 0, 0});
  touched->Get<TouchSimulator>()->Object().Add<BoxCollider>()->SetSize({2, 2});
  touched->RegisterEventHandler(Noting("began"), Noting("moved"), Noting("ended"), Noting("held"));
  // One unit of the world corresponds to 192 units of the interface. On the screen, the collider therefore
  // reaches from x = 0 to x = 384, so the first touch misses it.
  Press(0, {-192, 0});
  Release(0, {-192, 0});
  EXPECT_THAT(Happened(), IsEmpty());

  Press(0, {192, 0});
  Run(0.55f);
  EXPECT_THAT(Happened(), ElementsAre("began 0.0 0.0"));
  Run(1.5f);
  EXPECT_THAT(Happened(), ElementsAre("held 0.0 0.0"));
  Move(0, {288, 0});
  Run(1);
  EXPECT_THAT(Happened(), ElementsAre("moved 0.5 0.0", "held 0.5 0.0"));
  Press(1, {192, 96});
  EXPECT_THAT(Happened(), ElementsAre("ended 0.5 0.0", "began 0.0 0.5"));
  Release(0, {288, 0});
  EXPECT_THAT(Happened(), IsEmpty());
  Move(1, {-192, 0});
  EXPECT_THAT(Happened(), ElementsAre("ended 0.0 0.5"));
  Release(1, {-192, 0});
  EXPECT_THAT(Happened(), IsEmpty());
}

TEST_F(TouchTest, MouseActsAsAFinger) {
  const Ref<TouchSimulator> touched = Scene::Create("Touched")->Add<TouchSimulator>();
  touched->RegisterEventHandler(Noting("began"), Noting("moved"), Noting("ended"), Noting("held"));
  Press(0, {0, 0});
  touched->DoMouseLogic();
  Move(0, {192, 0});
  touched->DoMouseLogic();
  for (int i = 0; i < 60; ++i) {
    Frame();
    touched->DoMouseLogic();
  }
  Release(0, {192, 0});
  touched->DoMouseLogic();
  EXPECT_THAT(Happened(), ElementsAre("began 0.0 0.0", "moved 1.0 0.0", "held 1.0 0.0", "ended 1.0 0.0"));
}

TEST_F(TouchTest, InputModuleBlocksSecondFingersAndQuickTaps) {
  const Ref<SceneObject> canvas = AddCanvas("Canvas");
  for (const auto& [name, middle] : {std::pair("one", -200.0f), std::pair("two", 200.0f)})
    AddBox(name, canvas, Red, {middle, 0})
        ->Object()
        .Add<Button>()
        ->Clicked.Add(this, [this, name = std::string(name)] { Note(name); });
  const auto tapBothAtOnce = [this] {
    Run(1);
    Press(0, {-200, 0});
    Press(1, {200, 0});
    Release(1, {200, 0});
    Release(0, {-200, 0});
    return Happened();
  };
  const auto tapOneTwice = [this](float pause) {
    Run(1);
    Tap("one");
    Run(pause);
    Tap("one");
    return Happened();
  };
  const Ref<TamsinStandaloneInputModule> module = Scene::Create("Input")->Add<TamsinStandaloneInputModule>();
  EXPECT_THAT(tapBothAtOnce(), ElementsAre("two", "one"));
  EXPECT_THAT(tapOneTwice(0.1f), ElementsAre("one", "one"));
  EXPECT_EQ(module->ClickCount(), 2);
  Tap("one");
  EXPECT_EQ(module->ClickCount(), 3);
  Tap("two");
  EXPECT_EQ(module->ClickCount(), 1);
  EXPECT_THAT(tapOneTwice(0.35f), ElementsAre("one", "two", "one", "one"));
  EXPECT_EQ(module->ClickCount(), 1) << "A tap that comes too late must start a new count.";

  module->_multiTouchEnabled = false;
  EXPECT_THAT(tapBothAtOnce(), ElementsAre("one"));
  EXPECT_THAT(tapOneTwice(0.1f), ElementsAre("one"));
  EXPECT_THAT(tapOneTwice(0.25f), ElementsAre("one", "one"));
  Tap("two");
  EXPECT_THAT(Happened(), ElementsAre("two")) << "A tap on another object must not be blocked.";

  module->SetEnabled(false);
  EXPECT_THAT(tapBothAtOnce(), ElementsAre("two", "one"));

  module->SetEnabled(true);
  Press(3, {-200, 0});
  module->SetEnabled(false);
  Release(3, {-200, 0});
  module->SetEnabled(true);
  Happened();
  EXPECT_THAT(tapBothAtOnce(), ElementsAre("one"))
      << "A finger that was lifted while the module was disabled still blocks taps.";
}

}  // namespace
}  // namespace tansy
