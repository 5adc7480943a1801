/*
 * Plays through the town's screen: which stars and buttons can be seen and tapped, where the
 * camera goes, and how a new or finished area is presented. The tests set up progress with Finish,
 * currencies and save keys, call the screen or tap its buttons, and let time run. Presentations of
 * unknown length are awaited in loops of short steps, which also skip the cutscenes that block
 * them.
 */
#include "engine/core/Camera.h"
#include "engine/core/Screen.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Canvas.h"
#include "game/book/UIPanel_Collection.h"
#include "game/map/TownTest.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/screen/MapMark.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/tutorials/Tutorial.h"
#include "game/story/tutorials/TutorialManager.h"
#include "game/tasks/TaskNeeds.h"
#include "game/tasks/tip/UIPanelData_MainLineTaskTip.h"
#include "game/tasks/tip/UIPanel_MainLineTaskTip.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;

/// Tests the buttons over the town, the stars that mark the places of tasks, and the movements of the camera.
class TownScreenTest : public TownTest {
 protected:
  // Returns null if the place has no star at the moment. The place itself must exist, because its
  // indicator is used without a check.
  static Ref<SceneObject> StarOf(const std::string& place) {
    const Ref<Node> star = Town().GetMapIndicatorObject(place)->GetNode().FindChild("WorldUI_TaskPoint");
    return star ? star->Object() : Ref<SceneObject>();
  }
  // A missing mark counts as not seen, so the result of StarOf can be passed in directly.
  static bool IsSeen(const Ref<SceneObject>& mark) { return mark && mark->Get<MapMark>()->IsSeen(); }
  static Vec2 CameraPlace() { return Vec2(View().GetCamera()->GetNode().Position()); }
  template <class Panel = UIPanelBase>
  static Ref<Panel> Shown(const char* name) {
    // The result is null unless the panel is open. The default type is enough for tests that only
    // ask whether it is.
    Ref<Panel> panel;
    return UISystem::Instance().TryGetUI(name, panel) ? panel : Ref<Panel>();
  }
};

TEST_F(TownScreenTest, FirstTaskIsInSightAtTheStart) {
  // The width stays at 540, so the shape of the screen goes from 16:9 to much taller ones.
  for (const int height : {960, 1170, 1320}) {
    SCOPED_TRACE(height);
    tansy::Screen::SetSize(540, height);
    Run(0.2f);
    EXPECT_TRUE(IsSeen(StarOf("Garden_Gate")));
  }
}

TEST_F(TownScreenTest, CameraReturnsToTheFirstTaskWhoseCoinsSuffice) {
  for (const char* const task : {"Garden_Gate", "Garden_Beds", "Garden_Letters", "Garden_Hens"}) Finish(task);
  Run(1);
  // The player gets just the coins that the task costs, so coins can't be what is missing.
  Currencies::Add(CurrencyID::Coins, TaskConfig::Current().GetItem("Garden_Well")->needCoins, "test", true);
  // Makes sure that something other than coins is still lacking. Otherwise the test wouldn't show
  // that the camera ignores missing items.
  ASSERT_FALSE(CanComplete(*TaskConfig::Current().GetItem("Garden_Well")));
  Screen().TryMoveCameraToCompleteTask();
  Run(1.1f);
  const Vec2 well(Town().GetMapIndicatorObject("Garden_Well")->GetNode().Position());
  EXPECT_LT(glm::distance(CameraPlace(), well), 0.1f)
      << "The camera must go there although an item is missing.";
}

TEST_F(TownScreenTest, MarksUnderAButtonAreHidden) {
  // Brings a point 0.7 above the mark's origin under the middle of a button. The camera moves by
  // the world distance from the button to that point: if the star is 2 units to the right of the
  // button, the camera goes 2 to the right, and the star appears 2 further left.
  const auto lead = [this](const char* button, const Ref<SceneObject>& mark) {
    const Ref<Camera> camera = View().GetCamera();
    const Vec3 from = mark->GetNode().ToWorld({0, 0.7f, 0}),
               to = camera->ScreenToWorld(MiddleOf(*Object(button)), 0);
    // The difference is cut to x and y, so the camera keeps its depth.
    View().ViewPosition(camera->GetNode().Position() + Vec3(Vec2(from - to), 0), 0);
    Run(0.2f);
  };
  const Ref<SceneObject> star = StarOf("Garden_Gate");
  EXPECT_TRUE(IsSeen(star));
  lead("BTN_EnterMerge", star);
  EXPECT_EQ(star->Get<CanvasGroup>()->Alpha(), 0);
  Screen().TweenBtnForward();
  Run(1);
  EXPECT_EQ(star->Get<CanvasGroup>()->Alpha(), 1)
      << "The star must be visible after the button has moved away.";
  Screen().TweenBtnBack();
  Run(1);
  // The camera sinks by 0.2 in each of 20 steps, 4 units in all, so the star rises on the screen
  // and comes out from under the button.
  for (int i = 0; i < 20; ++i) {
    View().ViewPosition(View().GetCamera()->GetNode().Position() - Vec3(0, 0.2f, 0), 0);
    Run(0.2f);
    const Area place = star->Get<MapMark>()->OnScreen();
    // What covers the star is asked anew at each step, so the expectation doesn't depend on the
    // button's size or place.
    const bool isCovered = Pointer::OverInterface({place.x + place.width / 2, place.y});
    EXPECT_EQ(star->Get<CanvasGroup>()->Alpha(), isCovered ? 0 : 1)
        << "The star must be hidden exactly while a button covers it.";
  }
  // The star must be free at the end. This proves that the loop has gone past the edge of the
  // button.
  EXPECT_TRUE(IsSeen(star));
}

TEST_F(TownScreenTest, SecondColumnOfButtonsCantBeTappedOutsideTheTown) {
  const std::vector<Ref<Node>> buttons = Object("Entries")->GetNode().Children();
  Screen().TweenBtnForward();
  Run(0.5f);
  EXPECT_EQ(Screen().RightBar->AnchoredPos().x, 300);
  // All buttons are switched on while the bar is away, so that there are enough of them for a
  // second column.
  for (const Ref<Node>& one : buttons) one->Object().SetActive(true);
  Frame();
  // This point is 5 pixels from the right edge, level with the last button. If the bar moved out
  // too little, a column would still stick out here and catch taps.
  const Vec2 edge(static_cast<float>(tansy::Screen::Width()) - 5, MiddleOf(buttons.back()->Object()).y);
  EXPECT_FALSE(Pointer::OverInterface(edge));
  Screen().TweenBtnBack();
  Run(0.5f);
  EXPECT_EQ(Screen().RightBar->AnchoredPos().x, 0);
  // Shows that the buttons do catch taps when the bar is back, so the check above didn't pass
  // merely because they never do.
  EXPECT_TRUE(Pointer::OverInterface(MiddleOf(buttons.front()->Object())));
}

TEST_F(TownScreenTest, TaskButtonIsMarkedOnlyWhileANewAreaWaits) {
  for (const std::string& task : AreaConfig::Current().GetItem("Map_Area1")->finishTasks) Finish(task);
  Screen().FindOpenedAreas();
  EXPECT_TRUE(Screen().GO_CompleteNum->ActiveSelf());
  // Once every task is finished, no further area can wait, and the mark must go.
  for (const auto& [id, task] : TaskConfig::Current().items) Finish(id);
  Screen().FindOpenedAreas();
  EXPECT_FALSE(Screen().GO_CompleteNum->ActiveSelf());
}

TEST_F(TownScreenTest, PlayerCantLeaveWhileANewAreaIsShown) {
  SaveUtils::SetBool(Consts::SaveKey_Task_Map_Area2_Finished, true);
  Screen().CheckNewAreaInMain();
  // The queue of panels waits during a cut scene. The panel about the new area must open nevertheless.
  CutsceneManager::Current()->IsPlaying = true;
  Run(0.5f);
  // The tap comes in the middle of the presentation and must have no effect, or the panel wouldn't
  // open in the town.
  Tap("BTN_EnterMerge");
  Run(4);
  EXPECT_TRUE(Shown(Consts::UIPanel_NewAreaUnlocked));
  // The shield that blocks input must be gone again, or the player could no longer tap anything.
  EXPECT_FALSE(Screen().PanelShieldInput->ActiveSelf());
}

TEST_F(TownScreenTest, MistOfANewAreaLiftsOnlyWhileItIsVisible) {
  for (const std::string& task : AreaConfig::Current().GetItem("Map_Area1")->finishTasks) Finish(task);
  SaveUtils::SetBool(Consts::SaveKey_Task_Map_Area2_Finished, true);
  // The progress is saved before Kill, so that it isn't only in memory at that point.
  GameManager::Instance()->SaveData();
  Frame();
  Kill();
  const Ref<SceneObject> mist = Object("Map_Area2Prefab/mask");
  EXPECT_TRUE(mist->ActiveSelf()) << "The mist must stay until the map has presented the area.";
  // Waits up to 400 * 0.1 = 40 seconds, but stops as soon as the panel is open.
  for (int i = 0; i < 400 && !Shown(Consts::UIPanel_NewAreaUnlocked); ++i) {
    if (const Ref<Cutscene> scene = CutsceneManager::Current()->Get(CutsceneStartType::Block)) scene->Skip();
    Run(0.1f);
  }
  // The panel stays open for two seconds, so mist that lifts behind it would be noticed.
  Run(2);
  EXPECT_TRUE(mist->ActiveSelf()) << "The mist must stay while the panel covers it.";
  UISystem::Instance().HideUI(Consts::UIPanel_NewAreaUnlocked);
  Run(3);
  EXPECT_FALSE(mist->ActiveSelf());
}

TEST_F(TownScreenTest, FirstTapCountsOnATaskTipThatHasOpened) {
  Currencies::Add(CurrencyID::Coins, 1000, "test", false);
  Screen().CameraMoveToTaskPoint("Garden_Gate", true);
  Ref<UIPanel_MainLineTaskTip> tip;
  // IsShowing is still true while the tip opens. The loop ends in the first frame after that, so
  // the tap below comes as early as it may count.
  for (int i = 0; i < 100 && (!tip || tip->IsShowing); ++i) {
    Frame();
    tip = Shown<UIPanel_MainLineTaskTip>(Consts::UIPanel_MainLineTaskTip);
  }
  ASSERT_TRUE(tip);
  Tap(tip->btn_complete->Object());
  Run(1);
  EXPECT_TRUE(User().IsFinished("Garden_Gate"));
}

TEST_F(TownScreenTest, FinishedAreaIsCelebratedAfterItsRewardsLanded) {
  const std::vector<std::string> tasks = AreaConfig::Current().GetItem("Map_Area1")->finishTasks;
  // The last task stays open, so the area isn't finished yet and the celebration can't start
  // early.
  for (const std::string& task : tasks)
    if (task != tasks.back()) Finish(task);
  Run(3);
  const auto last = TaskConfig::Current().GetItem(tasks.back());
  UISystem::Instance().ShowUI(std::make_shared<UIPanelData_MainLineTaskTip>(last->id));
  Run(1);
  UISystem::Instance().HideUI(Consts::UIPanel_MainLineTaskTip);
  Run(1);
  ASSERT_TRUE(User().CompleteTask(*last, Vec3(0), false));
  // Remembers whether rewards were in the air at any step. Without it, the last check would also
  // pass if none had ever flown.
  bool haveFlown = false;
  for (int i = 0; i < 400 && !Shown(Consts::UIPanel_AreaFinished); ++i) {
    if (const Ref<Cutscene> scene = CutsceneManager::Current()->Get(CutsceneStartType::Block)) scene->Skip();
    if (const Ref<Tutorial> guide = TutorialManager::Current()->Tutorial()) guide->Stop();
    Run(0.1f);
    haveFlown = haveFlown || GameManager::Instance()->AreRewardsFlying();
  }
  EXPECT_TRUE(haveFlown);
  EXPECT_TRUE(Shown(Consts::UIPanel_AreaFinished));
  // The loop stops at the step in which the panel is first seen, so the rewards must have landed
  // by then.
  EXPECT_FALSE(GameManager::Instance()->AreRewardsFlying());
}

TEST_F(TownScreenTest, PresentOnTheAreaCardOpensTheAreasOfTheBook) {
  Tap("AreaCard");
  Run(1);
  const auto book = Shown<UIPanel_Collection>(Consts::UIPanel_Collection);
  ASSERT_TRUE(book);
  EXPECT_TRUE(book->sceneRoot->ActiveSelf());
}

}  // namespace
}  // namespace tansy
