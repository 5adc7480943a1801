/*
 * Lets the phone ask for a panel that advertises other games and checks which calls the phone
 * receives in return. SetGames writes the list of games directly into the system, Ask sends the
 * request, and Told counts the calls in the phone's log.
 */
#include <algorithm>

#include "game/economy/promotion/CrossPromotionADSystem.h"
#include "game/economy/promotion/UIPanel_CrossPromotionAD.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class UIPanel_CrossPromotionADTest : public GameTest {
 protected:
  /// Sends the message with which the phone's service SDK asks the game to open the panel.
  void Ask() {
    Phone().Send("onCrossPromotionDisplayed");
    Run(1);
  }
  static void SetGames(std::initializer_list<const char*> packages) {
    auto& system = CrossPromotionADSystem::Instance();
    system.CrossPromotionADInfos.clear();
    for (const char* package : packages) system.CrossPromotionADInfos.push_back({.package_name = package});
    system.initSuccess = true;
  }
  static bool IsShown() {
    Ref<UIPanel_CrossPromotionAD> panel;
    return UISystem::Instance().TryGetUI("UIPanel_CrossPromotionAD", panel);
  }
  // Compares the whole text of a call. The log isn't cleared between the steps of a test, so the
  // counts add up.
  static std::ptrdiff_t Told(const char* call) {
    const auto& noted = Phone().LoggedCalls();
    return std::count(noted.begin(), noted.end(), call);
  }
};

TEST_F(UIPanel_CrossPromotionADTest, ClosingThePanelNotifiesThePhoneOnce) {
  Ask();
  EXPECT_FALSE(IsShown()) << "The panel opened before any picture was loaded.";
  SetGames({"brae.one"});
  int closed = 0;
  // The panel can be closed by its button, by a tap in the corner of the screen, by ExitUI and by
  // HideAllUI. Each way must send one notification.
  for (const auto& close : std::initializer_list<std::function<void()>>{
           [this] { Tap("UIPanel_CrossPromotionAD/Card/btn_Close"); }, [this] { Tap(Vec2(20, 20)); },
           [] { UISystem::Instance().ExitUI(); }, [] { UISystem::Instance().HideAllUI(); }}) {
    Ask();
    ASSERT_TRUE(IsShown());
    EXPECT_FALSE(Object("UIPanel_CrossPromotionAD/Card/btn_Close")->ActiveSelf())
        << "The close button must be hidden for the first five seconds.";
    // Ask has already run for one second, so the button must appear within six seconds of the
    // request.
    Run(5);
    EXPECT_TRUE(Object("UIPanel_CrossPromotionAD/Card/btn_Close")->ActiveSelf());
    close();
    Run(1);
    EXPECT_FALSE(IsShown());
    EXPECT_EQ(Told("crossPromotionFinished"), ++closed);
  }
}

TEST_F(UIPanel_CrossPromotionADTest, TapOnTheMiddleGameOpensItsPage) {
  SetGames({"brae.one", "brae.two", "evil?id=three"});
  Ask();
  const Ref<SceneObject> view = Object("UIPanel_CrossPromotionAD/scrollView");
  // `beside` lies 210 units from the middle, where a tap must not open a game. Dragging from
  // `right` to `middle` moves the list by 100 units, which must bring up the next game.
  const Vec2 middle = MiddleOf(*view), right = middle + Vec2(100, 0), beside = middle + Vec2(210, 0);
  Tap(beside);
  EXPECT_EQ(Told("getApp brae.two"), 0);
  Tap(middle);
  EXPECT_EQ(Told("getApp brae.one"), 1);
  Drag(right, middle);
  Run(0.5f);
  Tap(middle);
  EXPECT_EQ(Told("getApp brae.two"), 1);
  Drag(right, middle);
  Run(0.5f);
  Tap(middle);
  // The third game is in the middle now, but its name contains characters that don't belong in a
  // package name. It must not be passed on.
  EXPECT_EQ(Told("getApp evil?id=three"), 0);
}

}  // namespace
}  // namespace tansy
