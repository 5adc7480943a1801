/*
 * Plays the start of the game through its real scene, with taps and drags on screen positions, and
 * checks that the lessons lead on, wait for panels and never trap the player. `Open` loads the
 * game, `FollowThePointer` makes one move that the current lesson asks for, and `PlayAlong`
 * repeats it until no lesson, talk or blocking cutscene is left. The tests then add coins, cover
 * the screen, restart or tap at random between these steps. Time passes only through `Run` and
 * `Frame`, so a lesson needs a `Run` to begin before its state can be checked.
 */
#include <random>

#include "engine/input/Input.h"
#include "engine/input/PointerEvents.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/lessons/UI_TutorLayer.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "game/shell/manager/GameLoader.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/UIPanel_Loading.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/talk/Closeup.h"
#include "game/story/user/UserModel.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Tutorial = UI_TutorManager;

/// Plays the first session of a new player, who does what the tutorials ask for.
class FirstSessionTest : public EngineTest {
 protected:
  FirstSessionTest() { Open(); }
  // Waits up to 600 steps of 0.1 seconds, so one minute of game time, and taps the skip button
  // whenever the loading panel offers it.
  void Open() {
    Scene::Load("Start");
    // The loader may not exist in the first steps, so its reference is tested before `IsOver` is
    // called.
    for (int i = 0; i < 600 && !(*GameLoader::Instance && (*GameLoader::Instance)->IsOver()); ++i) {
      Run(0.1f);
      const Ref<UIPanel_Loading> panel = Scene::FindFirst<UIPanel_Loading>();
      if (panel && panel->skipBtn->Object().ActiveInScene()) Tap(panel->skipBtn->Object());
    }
    Run(1);
  }

  // Needs an open board, since `CurrentMapData` holds the cells, and a cell that the board
  // contains.
  static Vec2 PixelOf(Osprey::IntVector2 cell) {
    return MiddleOf(MergeLevelManager::Instance().CurrentMapData->gridDataDict.At(cell).GridGO->Object());
  }
  /// Taps or drags where the tutorial points. If it only shows a text, taps anywhere to continue, with a
  /// thumb that rolls a little.
  void FollowThePointer() {
    // The default cell means that no drag is asked for. Drags come first because a touch zone can
    // exist during a drag lesson, too, and a tap on it wouldn't move the item.
    if (*Tutorial::curMergeDragStartPos != Osprey::IntVector2())
      return Drag(PixelOf(*Tutorial::curMergeDragStartPos), PixelOf(*Tutorial::curMergeDragEndPos));
    const Ref<UI_TudorTouchZoneFollow> hole = Scene::FindFirst<UI_TudorTouchZoneFollow>();
    if (hole)
      Tap(MiddleOf(hole->Object()));
    else
      Drag({270, 300}, {270, 312});
  }
  // A talk or a blocking cutscene between two lessons counts as well, or `PlayAlong` would stop in
  // the gap between them.
  static bool IsBusy() {
    const Ref<Closeup> words = Closeup::Current();
    return Tutorial::IsTutoring() || (words && words->IsOpen()) ||
           CutsceneManager::Current()->Has(CutsceneStartType::Block);
  }
  // Gives up after 200 rounds of half a second. It returns at once if nothing is going on, so
  // callers let time pass first when they expect a lesson to start.
  void PlayAlong() {
    for (int i = 0; i < 200 && IsBusy(); ++i) {
      FollowThePointer();
      Run(0.5f);
    }
    EXPECT_FALSE(IsBusy()) << "The tutorials are stuck at step " << Tutorial::GetCurrentRunningDataIndex();
  }
};

TEST_F(FirstSessionTest, FollowingThePointerRepairsTheGate) {
  PlayAlong();
  EXPECT_GT(Currencies::Coins(), 0) << "The first customer has not paid.";
  EXPECT_TRUE(MergeLevelManager::Instance().CurrentMapData) << "The board must be open after the tutorials.";
  // Enough coins for the first task, which starts the next lesson.
  Currencies::Add(CurrencyID::Coins, 30, "test", true);
  Run(1);
  EXPECT_TRUE(Tutorial::IsTutoring());
  PlayAlong();
  // The repair can be followed by more talk or lessons, which need a moment to begin.
  Run(3);
  PlayAlong();
  EXPECT_TRUE(GameManager::Instance()->User->IsFinished("Garden_Gate"));
  // The task's record alone doesn't prove that the gate on the map has got its first skin.
  EXPECT_EQ(MapManager::Current()->GetMapEnviromentObject("Garden_Gate")->CurrentSkinIndex(), 0);
}

TEST_F(FirstSessionTest, RollingThumbOnTheFirstStarDoesntStopTheLesson) {
  PlayAlong();
  Currencies::Add(CurrencyID::Coins, 30, "test", true);
  const Ref<SceneObject> star = Object("Map_Area1Prefab/Indicators/Garden_Gate/WorldUI_TaskPoint");
  // Follows the lesson until a touch at the star really reaches the star and isn't caught by
  // something above it.
  for (int i = 0; i < 50 && !(Tutorial::IsTutoring() && PointerEvents::HitAt(MiddleOf(*star)) == star); ++i) {
    FollowThePointer();
    Run(0.5f);
  }
  const Vec2 place = MiddleOf(*star);
  // Done by hand instead of with `Tap`, because the finger must move 12 pixels before it lets go.
  // The frame in between lets the game see the press first.
  Input::Press(0, place);
  Frame();
  Input::Move(0, place + Vec2(0, 12));
  Input::Release(0, place + Vec2(0, 12));
  Run(1.5f);
  // Whatever became of the rolled touch, following the pointer once more must bring the lesson
  // forward.
  FollowThePointer();
  Run(3);
  PlayAlong();
  EXPECT_TRUE(GameManager::Instance()->User->IsFinished("Garden_Gate"));
}

TEST_F(FirstSessionTest, FirstLessonWaitsForPanelsAndTheQuestionAboutAnotherTown) {
  Tutorial::CloseTutor();  // as the question does
  PlayAlong();
  Run(1);
  Tap("BTN_EnterMerge");
  Run(1);
  EXPECT_TRUE(MergeLevelManager::Instance().CurrentMapData);
  // Lessons are allowed again, but the board's panel is still open, so this step tests the panel
  // alone as the reason to wait.
  Tutorial::OpenTutor();
  Run(1);
  EXPECT_FALSE(Tutorial::IsTutoring()) << "The panel covers what the lesson shows.";
  UISystem::Instance().HideAllUI();
  Run(1);
  EXPECT_TRUE(Tutorial::IsTutoring());
}

TEST_F(FirstSessionTest, OpeningDoesntRepeatForAPlayerWhoHasLearnedOnTheBoard) {
  // With a panel in the queue, no lesson follows the opening by itself. It begins only when the
  // board is opened below, and the kill then comes in the middle of it.
  UISystem::Instance().AddToWaitShowList(
      std::make_shared<UIPanelDataBase>("UIPanel_Evaluate", UIShowLayer::TopPopup));
  PlayAlong();
  Run(1);
  EXPECT_FALSE(Tutorial::IsTutoring());
  MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
  Run(2);
  EXPECT_TRUE(Tutorial::IsTutoring());
  Kill();
  Open();
  EXPECT_FALSE(IsBusy());
}

TEST_F(FirstSessionTest, LessonOnTheBoardWaitsForAllQueuedPanels) {
  PlayAlong();
  UISystem& panels = UISystem::Instance();
  for (const char* panel : {"UIPanel_Evaluate", "UIPanel_Suggest"})
    panels.AddToWaitShowList(std::make_shared<UIPanelDataBase>(panel, UIShowLayer::TopPopup));
  Run(1);
  // Without a panel in the way, these coins would start the lesson within a second, as in the test
  // that repairs the gate.
  Currencies::Add(CurrencyID::Coins, 30, "test", true);
  panels.HideUI("UIPanel_Evaluate");
  Run(1);
  EXPECT_FALSE(Tutorial::IsTutoring()) << "The second panel and the lesson cover each other.";
  panels.HideUI("UIPanel_Suggest");
  Run(1);
  EXPECT_TRUE(Tutorial::IsTutoring());
}

TEST_F(FirstSessionTest, PlayerWhoLeavesDuringALessonPlaysOnWithoutIt) {
  // Plays until the given moment, for at most 30 seconds of game time, then kills the game and
  // starts it again.
  const auto leaveWhen = [this](const std::function<bool()>& isThere) {
    for (int i = 0; i < 60 && !isThere(); ++i) {
      FollowThePointer();
      Run(0.5f);
    }
    Kill();
    Open();
  };
  leaveWhen([] { return *Tutorial::curMergeDragStartPos != Osprey::IntVector2(); });
  Tap("BTN_EnterMerge");
  Run(3);
  EXPECT_FALSE(Tutorial::IsTutoring());

  Currencies::Add(CurrencyID::Coins, 30, "test", true);
  Run(1);
  Ref<UIPanelBase> task;
  leaveWhen([&] { return UISystem::Instance().TryGetUI("UIPanel_MainLineTaskTip", task); });
  Run(3);
  PlayAlong();
  // Clears the view of the map, because from here on the player taps the star and the button
  // without help.
  UISystem::Instance().HideAllUI();
  Run(1);
  Tap("WorldUI_TaskPoint");
  Run(1);
  Tap("UIPanel_MainLineTaskTip/btn_complete");
  Run(3);
  PlayAlong();
  EXPECT_TRUE(GameManager::Instance()->User->IsFinished("Garden_Gate"));
}

TEST_F(FirstSessionTest, FirstTaskTutorialWaitsUntilTheWayIsFree) {
  PlayAlong();
  *UI_TaskItem::InFinishingTaskTween = true;
  Currencies::Add(CurrencyID::Coins, 30, "test", true);
  Run(1);
  EXPECT_FALSE(Tutorial::IsTutoring()) << "The tutorial started while an order was being handed in.";
  // Opened before the flag is reset, so there is no moment without an obstacle in which the lesson
  // could start.
  UISystem::Instance().ShowUI("UIPanel_Store", UIShowLayer::Popup);
  *UI_TaskItem::InFinishingTaskTween = false;
  Run(1);
  EXPECT_FALSE(Tutorial::IsTutoring()) << "The tutorial started while the bag covered the board.";
  UISystem::Instance().ExitUI();
  Run(1);
  ASSERT_TRUE(Tutorial::IsTutoring());
  const Ref<UIPanel_Merge> board = UISystem::Instance().uiPanel_Merge;
  EXPECT_GT(Scene::FindFirst<UI_TudorTouchZoneFollow>()->Object().GetRect()->Size().y,
            board->btn_Close->Object().GetRect()->Size().y + 1)
      << "The highlighted area must also contain the badge below the close button.";

  FollowThePointer();
  // Brings up the gate's task right after the move that the lesson asked for, so the next part of
  // the lesson finds its star covered.
  GameManager::Instance()->uIPanel_LevelSelect->CameraMoveToTaskPoint("Garden_Gate", true);
  Run(3);
  EXPECT_FALSE(Tutorial::IsTutoring()) << "The tutorial started while the task's panel covered its star.";
  UISystem::Instance().ExitUI();
  Run(1);
  EXPECT_TRUE(Tutorial::IsTutoring());
}

TEST_F(FirstSessionTest, RandomTapsAndKillsNeverLockThePlayerOut) {
  // The fixed seed gives the same draws in each run, so a failure can be repeated. The draws are
  // reduced with `%` because the results of the standard distributions differ between libraries.
  std::mt19937 draws(3);
  for (int visit = 0; visit < 6; ++visit) {
    // Up to 39 moves per visit. About a third of them follow the lesson if there is one, so the
    // kills also hit its later steps.
    for (int i = static_cast<int>(draws() % 40); i > 0; --i) {
      if (draws() % 3 == 0 && IsBusy())
        FollowThePointer();
      else
        Tap(Vec2(20 + static_cast<float>(draws() % 500), 20 + static_cast<float>(draws() % 920)));
      Run(0.3f);
    }
    Kill();
    Open();
  }
  // After the chaos, the normal way must still work: finish what is left, close the panels and
  // reach the board.
  PlayAlong();
  UISystem::Instance().HideAllUI();
  Run(2);
  MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
  Run(2);
  PlayAlong();
  EXPECT_TRUE(MergeLevelManager::Instance().CurrentMapData);
}

TEST_F(FirstSessionTest, PanelOverATutorialsTargetEndsTheTutorial) {
  for (int i = 0; i < 50 && !MergeLevelManager::Instance().CurrentMapData; ++i) {
    FollowThePointer();
    Run(0.3f);
  }
  Run(2);
  ASSERT_NE(*Tutorial::curMergeDragStartPos, Osprey::IntVector2());
  UISystem::Instance().ShowUI("UIPanel_Store", UIShowLayer::Popup);
  Run(1);
  const Ref<UI_TudorTouchZoneFollow> hole = Scene::FindFirst<UI_TudorTouchZoneFollow>();
  ASSERT_TRUE(hole);
  // The target is covered, so the highlighted area shrinks to nothing instead of pointing at the
  // panel.
  EXPECT_EQ(hole->Object().GetRect()->Size(), Vec2(0, 0));
  Run(6);
  EXPECT_FALSE(Tutorial::IsTutoring());
  // With the lesson gone, the panel must close like any other.
  UISystem::Instance().ExitUI();
  Run(1);
  Ref<UIPanelBase> bag;
  EXPECT_FALSE(UISystem::Instance().TryGetUI("UIPanel_Store", bag));
}

}  // namespace
}  // namespace tansy
