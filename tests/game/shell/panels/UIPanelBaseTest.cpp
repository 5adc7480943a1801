/*
 * Checks the life cycle of panels and windows: showing, hiding, taps outside and closing. The
 * fixture builds them from a plain template below its own canvas, and the tests either run a
 * panel's routines directly or call a window's methods. Timing matters for panels, whose routines
 * may end before or after the animation, while windows are checked for the order of their events.
 */
#include "engine/assets/Assets.h"
#include "game/shell/panels/MainWindow.h"
#include "game/shell/panels/UIPanelBase.h"
#include "support/EngineTest.h"
#include "toolkit/ui_animation/GameActionManager.h"
#include "toolkit/ui_animation/UI_Base.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

class UIPanelBaseTest : public EngineTest {
 protected:
  UIPanelBaseTest() {
    OspreyCore::GameActionManager::InitWhenEngineStart();
    // `canvas` exists already, although it is declared further down, because members are
    // initialized before this body runs.
    canvas->Add<Canvas>();
  }

  /// Makes a panel that has no template of its own.
  template <class T>
  Ref<T> Make() {
    const Ref<SceneObject> object = Assets::Instantiate("PlainPanel", canvas->GetNode());
    const Ref<T> panel = object->Add<T>();
    // The component is added in code, so this step has to be called by hand before the panel is
    // used.
    panel->OnEditorValidate();
    return panel;
  }

  Ref<SceneObject> canvas = Scene::Create("canvas");
};

TEST_F(UIPanelBaseTest, HidingWaitsForTheAnimationButShowingDoesnt) {
  const Ref<UIPanelBase> panel = Make<UIPanelBase>();
  panel->SetMainGroupAlpha(false);
  const Ref<SceneObject> main = Object("MainGroup");
  ASSERT_TRUE(main->Get<OspreyCore::UI_Base>())
      << "The panel has no component for its show and hide animations.";

  RoutineHandle routine = panel->Start(panel->OnShowUI());
  // The panel was made invisible above and must stay so until its first frame has run, or it would
  // flash up before the animation.
  EXPECT_EQ(main->Get<CanvasGroup>()->Alpha(), 0);
  Run(0.1f);
  // The routine for showing has ended, although the scale is still changing. Whoever waits for it
  // can go on before the panel has reached its full size.
  EXPECT_FALSE(routine);
  EXPECT_EQ(main->Get<CanvasGroup>()->Alpha(), 1);
  EXPECT_NE(main->GetNode().LocalScale().x, 1);
  Run(0.4f);
  EXPECT_EQ(main->GetNode().LocalScale().x, 1);

  routine = panel->Start(panel->OnHideUI());
  Run(0.1f);
  // The routine for hiding is still running after 0.1 s and ends within the next 0.1 s, so a
  // caller that waits for it doesn't cut the animation off.
  EXPECT_TRUE(routine);
  Run(0.1f);
  EXPECT_FALSE(routine);
  // The scale is back to 1 after hiding, so the shrunken size isn't left behind for the next use.
  EXPECT_EQ(main->GetNode().LocalScale().x, 1);
}

TEST_F(UIPanelBaseTest, TapOutsideHidesThePanelUnlessItIgnoresThat) {
  for (const bool ignores : {true, false}) {
    const Ref<UIPanelBase> panel = Make<UIPanelBase>();
    panel->isIgnoreMask = ignores;
    panel->OnInitUI();
    EXPECT_TRUE(panel->IsInit);
    panel->Start(panel->OnShowUI());
    // No time has passed since the panel was shown, so neither kind of panel may react. After 0.4
    // s, the same tap counts unless `isIgnoreMask` is set.
    Tap(Vec2(20, 20));
    EXPECT_FALSE(panel->IsHiding)
        << "The second tap of a double tap has closed the panel that the first tap opened.";
    Run(0.4f);
    Tap(Vec2(20, 20));
    EXPECT_EQ(panel->IsHiding, !ignores);
  }
}

TEST_F(UIPanelBaseTest, WindowGetsEachEventOnceInOrder) {
  struct Window : OspreyCore::MainWindow {
    // A local struct can't reach the members of the fixture, so the window gets a pointer to the
    // list.
    Lines* happened = nullptr;
    void Init() override { happened->push_back("init"); }
    // The text records whether the object was active at the time of the call: it must already be
    // active in `OnShow` and still be active in `OnHide`.
    void OnShow() override { happened->push_back(Object().ActiveSelf() ? "shown" : "too early"); }
    void OnHide() override { happened->push_back(Object().ActiveSelf() ? "hidden" : "too late"); }
    void OnClose() override { happened->push_back("closed"); }
  };
  const Ref<OspreyCore::UI_Manager> manager = OspreyCore::UI_Manager::Instance();
  // Closing must remove a window from the manager's list, and must also work for a window that was
  // not in it.
  for (const bool isListed : {true, false}) {
    happened.clear();
    const Ref<Window> window = Make<Window>();
    window->happened = &happened;
    if (isListed) manager->uiFindWindowsDic_["Normal"].push_back(window->Object());
    Frame();
    window->Hide();
    window->Show();
    window->Close(false);
    EXPECT_TRUE(window->Object().IsDestroyed());
    // The first frame gives "init" but no "shown", and closing a visible window gives "closed"
    // without another "hidden".
    EXPECT_EQ(happened, (Lines{"init", "hidden", "shown", "closed"}));
    EXPECT_TRUE(manager->uiFindWindowsDic_["Normal"].empty());
  }
}

}  // namespace
}  // namespace tansy
