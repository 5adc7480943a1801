/*
 * Drives the panel system with requests to show, hide, exit and queue panels, and checks what is
 * open afterwards. Small panels that differ only in name and kind take part next to the real board
 * panel. Most tests write the open panels as one string, from bottom to top, and compare it with
 * the expected one. The helpers let time pass after a request so that the screen settles, while
 * some tests put several requests into one frame on purpose. The random test mixes all these calls
 * and checks rules that must hold once everything has finished.
 */
#include <algorithm>

#include "base/Random.h"
#include "engine/ui/Interface.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UISystem.h"
#include "support/GameTest.h"

namespace tansy {

namespace {

/// A panel without a template. Its layout is generated from its fields.
template <UIPanelBase::UIType Kind>
struct TestPanel : UIPanelBase {
  // The constructor sets the kind, so it is in place as soon as the component exists.
  TestPanel() { uiType = Kind; }
};
struct UIPanel_Town final : TestPanel<UIPanelBase::UIType::BASE> {};
struct UIPanel_Purse final : TestPanel<UIPanelBase::UIType::Popup> {};
struct UIPanel_Letter final : TestPanel<UIPanelBase::UIType::Popup> {};
struct UIPanel_Hint final : TestPanel<UIPanelBase::UIType::Tip> {};
// Requests refer to a panel by a string, so the class names must be spelled exactly as in Names
// and in the literals of the tests.
COMPONENT(UIPanel_Town)
COMPONENT(UIPanel_Purse)
COMPONENT(UIPanel_Letter)
COMPONENT(UIPanel_Hint)

constexpr const char* Names[] = {"UIPanel_Town", "UIPanel_Purse", "UIPanel_Letter", "UIPanel_Hint",
                                 "UIPanel_Merge"};

}  // namespace

// Has no state of its own. All helpers act on the single UISystem instance, so a test sees
// whatever its earlier requests have left open.
class UISystemTest : public GameTest {
 protected:
  static UISystem& Panels() { return UISystem::Instance(); }
  // Every request asks for the Popup layer, whatever the kind of the panel. What the test panels
  // do to each other therefore depends on their uiType and not on the layer.
  static std::shared_ptr<UIPanelDataBase> Request(const std::string& name) {
    return std::make_shared<UIPanelDataBase>(name, UIShowLayer::Popup);
  }
  // Lets the panel finish opening, so the next line of a test sees a settled screen. Tests about
  // several requests in one frame call ShowUI directly instead.
  void Show(const std::string& name) {
    Panels().ShowUI(Request(name));
    Run(1);
  }
  void Hide(const std::string& name) {
    Panels().HideUI(name);
    Run(1);
  }

  /// Returns the open panels, the newest first.
  static std::vector<Ref<UIPanelBase>> OpenPanels() {
    std::vector<Ref<UIPanelBase>> open;
    // Only the panels in Names are looked up. A new test panel must be added there, or Open() will
    // not mention it.
    Panels().TryGetUIList({std::begin(Names), std::end(Names)}, open);
    return open;
  }
  /// Returns the names of the open panels, the topmost last.
  static std::string Open() {
    // The list starts with the newest panel, so each name goes in front of the text so far: with
    // Purse over Town, the loop makes "Purse" and then "Town Purse". The call substr(8) cuts off
    // "UIPanel_", which has 8 characters.
    std::string names;
    for (const Ref<UIPanelBase>& panel : OpenPanels())
      names = panel->UIPanelData->UIPrefabName.substr(8) + (names.empty() ? "" : " ") + names;
    return names;
  }
};

// Compares one pixel beside the card in three states: with a normal popup, with the same popup
// made wide enough to cover the pixel, and after the next popup has opened. The last value must be
// close to the first, so nothing of the wide card may remain visible.
TEST_F(UISystemTest, PanelDoesntShowThroughTheBackgroundOfTheNext) {
  const auto show = [this](const std::string& name) {
    Panels().ShowUI(Request(name));
    // Unlike Show, this draws after each frame, because the test looks at pixels and not at the
    // state of the panels.
    for (int i = 0; i < 60; ++i) {
      Frame();
      Interface::Draw();
    }
  };
  const auto beside = [] {
    const std::shared_ptr<Texture> picture = Interface::Capture();
    // The point lies at a thirtieth of the width and half of the height. In a picture that is 1080
    // wide, this is column 36.
    return static_cast<int>(picture->Get(picture->Width() / 30, picture->Height() / 2).r);
  };
  show("UIPanel_Purse");
  const int town = beside();
  Object("UIPanel_Purse/Card")->GetRect()->SetSizeDelta({1080, 900});
  Frame();
  Interface::Draw();
  EXPECT_GT(beside(), town + 60)
      << "The wide panel isn't visible at the edge, so the check below would prove nothing.";
  show("UIPanel_Letter");
  EXPECT_NEAR(beside(), town, 5);
}

TEST_F(UISystemTest, PopupReplacesAnotherPopup) {
  Show("UIPanel_Town");
  Show("UIPanel_Purse");
  EXPECT_EQ(Open(), "Town Purse") << "A popup must not hide a base panel.";
  Show("UIPanel_Hint");
  EXPECT_EQ(Open(), "Town Purse Hint") << "A tip must not hide any panel.";
  // This must close the tip, which is on top, and not the popup below it. Otherwise Hint would
  // still be part of the next result.
  Panels().ExitUI();
  Run(1);
  Show("UIPanel_Letter");
  EXPECT_EQ(Open(), "Town Letter");
  // The request for an unknown panel must only log this error. The popup that is already open has
  // to survive it.
  ExpectError("There is no panel UIPanel_Nowhere");
  Show("UIPanel_Nowhere");
  EXPECT_EQ(Open(), "Town Letter");
}

// Each block makes its requests without a frame in between, so the later call meets a panel that
// has had no time to open. The later call must win each time.
TEST_F(UISystemTest, PanelCanBeHiddenInTheFrameThatShowsIt) {
  Panels().ShowUI(Request("UIPanel_Purse"));
  Panels().HideUI("UIPanel_Purse");
  Run(1);
  EXPECT_EQ(Open(), "");
  Panels().ShowUI(Request("UIPanel_Purse"));
  Panels().ShowUI(Request("UIPanel_Letter"));
  Run(1);
  EXPECT_EQ(Open(), "Letter") << "A popup must also replace a popup that isn't visible yet.";
  Panels().ShowUI(Request("UIPanel_Purse"));
  Panels().HideAllUI();
  Run(1);
  EXPECT_EQ(Open(), "");
}

TEST_F(UISystemTest, SamePanelOpensTwiceOnlyWhenRequested) {
  Panels().ShowUI(Request("UIPanel_Hint"));
  Panels().ShowUI(Request("UIPanel_Hint"));
  Run(1);
  EXPECT_EQ(Open(), "Hint");
  // The second argument allows another copy of a panel that is already open. One Hint is left from
  // above, and two more make three.
  for (int i = 0; i < 2; ++i) Panels().ShowUI(Request("UIPanel_Hint"), true);
  Run(1);
  EXPECT_EQ(Open(), "Hint Hint Hint");
}

TEST_F(UISystemTest, WaitingPanelsOpenOnAFreeScreenOrOverTheBoard) {
  // Each character of `names` is one request: 'A' queues the purse, any other character the
  // letter.
  const auto wait = [](const char* names) {
    for (const char* name = names; *name; ++name)
      Panels().AddToWaitShowList(Request(*name == 'A' ? "UIPanel_Purse" : "UIPanel_Letter"));
  };
  // A request is dropped only if it is equal to the first one in the queue.
  const std::pair<const char*, size_t> cases[] = {{"AA", 1}, {"ABA", 2}, {"BAA", 3}};
  // In "AA" the second request equals the first and is dropped, so one remains. In "ABA" the last
  // A equals the first and is dropped, which leaves two. In "BAA" the last A is compared with B
  // only, so all three remain.
  for (const auto& [names, kept] : cases) {
    Show("UIPanel_Town");
    wait(names);
    EXPECT_EQ(Open(), "Town");
    size_t shown = 0;
    // Hiding the town frees the screen, and the first waiting panel opens. Each round closes one
    // panel and gives the next one time to open, so the number of rounds is the number of requests
    // that were kept.
    for (Hide("UIPanel_Town"); !OpenPanels().empty(); ++shown) {
      Panels().ExitUI();
      Run(1);
    }
    EXPECT_EQ(shown, kept) << names;
  }

  // The board, unlike the town, doesn't hold the queue back. Still, only one waiting panel opens
  // at a time, so the letter has to wait until the purse is hidden.
  Show("UIPanel_Merge");
  wait("A");
  Run(1);
  EXPECT_EQ(Open(), "Merge Purse");
  wait("B");
  Run(1);
  EXPECT_EQ(Open(), "Merge Purse");
  Hide("UIPanel_Purse");
  EXPECT_EQ(Open(), "Merge Letter");
}

// The queued purse arrives when the letter has been requested but isn't open yet. It must wait
// until the letter is closed, as if the letter were already visible.
TEST_F(UISystemTest, WaitingPanelDoesntReplaceOneThatIsAboutToOpen) {
  Panels().ShowUI(Request("UIPanel_Purse"));
  Panels().ShowUI(Request("UIPanel_Letter"));
  Panels().AddToWaitShowList(Request("UIPanel_Purse"));
  Run(1);
  EXPECT_EQ(Open(), "Letter");
  Hide("UIPanel_Letter");
  EXPECT_EQ(Open(), "Purse");
}

TEST_F(UISystemTest, DestroyedPanelDoesntBlockTheQueue) {
  Show("UIPanel_Purse");
  // The object disappears without a call to HideUI or ExitUI. The queue must go on all the same,
  // both for a request that comes later and, further below, for one that is already waiting.
  OpenPanels().front()->Object().Destroy();
  Run(1);
  Panels().AddToWaitShowList(Request("UIPanel_Letter"));
  Run(1);
  EXPECT_EQ(Open(), "Letter");
  Panels().AddToWaitShowList(Request("UIPanel_Purse"));
  OpenPanels().front()->Object().Destroy();
  Run(2);
  EXPECT_EQ(Open(), "Purse") << "The queued panel must open after the panel before it was destroyed.";
}

TEST_F(UISystemTest, MainPanelExistsWhileClosedAndCanBeOpenedAgain) {
  // The reference is taken once, before the first request, and used in both rounds. Hiding the
  // board may therefore only deactivate its object, not destroy it.
  Ref<UIPanel_Merge> board;
  ASSERT_TRUE(Panels().TryGetUI("UIPanel_Merge", board));
  EXPECT_FALSE(board->Object().ActiveInScene());
  for (int i = 0; i < 2; ++i) {
    Show("UIPanel_Merge");
    EXPECT_TRUE(board->Object().ActiveInScene());
    Hide("UIPanel_Merge");
    EXPECT_FALSE(board->Object().ActiveInScene());
  }
}

TEST_F(UISystemTest, TapOutsideAndTheBackKeyCloseAPanel) {
  Show("UIPanel_Purse");
  Tap(Vec2(5, 5));
  Run(1);
  EXPECT_EQ(Open(), "");

  Show("UIPanel_Purse");
  // The order matters: the first round must leave the panel open, because the second round clears
  // the flag on that same panel and expects it to close.
  for (const bool stays : {true, false}) {
    OpenPanels().front()->isIgnoreMask = stays;
    Panels().ExitUI();
    Run(1);
    EXPECT_EQ(Open(), stays ? "Purse" : "");
  }

  Show("UIPanel_Town");
  Panels().ShowUI(Request("UIPanel_Purse"));
  Panels().ExitUI();
  Run(1);
  EXPECT_EQ(Open(), "Town Purse") << "The back key must do nothing while a panel is opening.";
}

/// Shows and hides panels at random, and checks the screen once everything has finished.
TEST_F(UISystemTest, RandomRequestsLeaveAConsistentScreen) {
  const Ref<MapManager> town = MapManager::Current();
  const auto opacityOf = [](const UIPanelBase& panel, const char* group) {
    const Ref<Node> node = panel.GetNode().FindChild(group);
    // A panel without this group yields -1, which is neither 0 nor 1, so the checks of the opacity
    // below pass for it.
    return node ? node->Get<CanvasGroup>()->Alpha() : -1;
  };
  for (int round = 0; round < 60; ++round) {
    SCOPED_TRACE(round);
    int waiting = 0;
    const int steps = Random::Int(1, 12);
    for (int step = 0; step < steps; ++step) {
      const std::string name = Names[Random::Index(std::size(Names))];
      const auto request = Request(name);
      // Some requests open another panel when they start to show theirs, or close their own panel as soon as
      // it is open.
      if (Random::Index(4) == 0)
        request->ShowStartCallBack = [](auto&) { Panels().ShowUI(Request("UIPanel_Letter")); };
      if (Random::Index(6) == 0) request->ShowEndCallBack = [](auto& panel) { Panels().HideUI(panel); };
      // Two of the five numbers lead to the default case, so showing a panel directly is twice as
      // likely as each of the other actions.
      switch (Random::Index(5)) {
        case 0:
          Panels().HideUI(name);
          break;
        case 1:
          Panels().ExitUI();
          break;
        case 2:
          // The running number gives each waiting request of a round its own id, even if several
          // ask for the same panel.
          request->SetUniqueID(std::to_string(++waiting));
          Panels().AddToWaitShowList(request);
          break;
        default:
          Panels().ShowUI(request, Random::Index(3) == 0);
      }
      // The pause may be zero frames or too short for an animation, so the next request can meet a
      // panel that is still opening or closing.
      for (int frames = Random::Int(0, 20); frames > 0; --frames) Frame();
    }
    Run(3);

    const std::vector<Ref<UIPanelBase>> open = OpenPanels();
    EXPECT_EQ(Panels().HasUIInShow(), !open.empty()) << "A panel never finished its animation.";
    EXPECT_TRUE(!open.empty() || !Panels().HasUI()) << "A request still waits although no panel is open.";
    for (const Ref<UIPanelBase>& panel : open) {
      SCOPED_TRACE(panel->Name());
      EXPECT_FALSE(panel->IsShowing || panel->IsHiding);
      EXPECT_TRUE(panel->Object().ActiveInScene());
      EXPECT_EQ(std::ranges::count(open, panel), 1);
      EXPECT_NE(opacityOf(*panel, "MainGroup"), 0);
      // The number on the right is the forbidden value. The newest panel must not have an
      // invisible mask (0), and the panels below it must not have an opaque one (1).
      EXPECT_NE(opacityOf(*panel, "MaskGroup"), panel == open.front() ? 0 : 1)
          << "Only the topmost panel may dim what is below it.";
    }
    // The board isn't among the children of the popup layer, so it is counted separately. With the
    // board and one popup open, the sum is 1 + 1 = 2.
    const size_t onLayer = Panels().popupRootTran->ChildCount();
    const bool hasBoard = Panels().uiPanel_Merge->Object().ActiveInScene();
    EXPECT_EQ(town->Object().ActiveSelf(), !hasBoard);
    EXPECT_EQ(open.size(), onLayer + (hasBoard ? 1 : 0)) << "A panel that isn't open was not removed.";
    // Hiding everything can let a waiting request open, and callbacks can open or close more
    // panels, so this may take several rounds. The limit makes a request that never goes away fail
    // the test instead of blocking it.
    for (int i = 0; i < 50 && Panels().HasUI(); ++i) {
      Panels().HideAllUI();
      Run(1);
    }
    EXPECT_FALSE(Panels().HasUI()) << "A request was never shown.";
  }
}

// Based on EngineTest and not on GameTest, because the test needs a UISystem that hasn't been
// initialized.
class EarlyPanelTest : public EngineTest {};

TEST_F(EarlyPanelTest, PanelShownBeforeTheSystemStartsLogsAnError) {
  UISystem::Instance().ShowUI("UIPanel_Letter", UIShowLayer::Popup);
  EXPECT_EQ(log, std::vector<std::string>{
                     "[UISystem.ShowUI] UIPanel_Letter comes before InitSystem, so nobody will see it."});
}

}  // namespace tansy
