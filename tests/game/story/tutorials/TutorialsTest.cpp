/*
 * Runs lessons and map hints in a started game and checks when they end, what they report and what
 * they hold back. Teach hands a lesson written as JSON to UI_TutorManager, while the game's own
 * lessons are started by name after OpenTutor. Hints on the map go through TutorialManager
 * instead. A test sets up the board or a panel, starts the lesson, lets time pass with Run, and
 * then looks at IsTutoring, the log or the scene.
 */
#include <gmock/gmock.h>

#include "base/Json.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/lessons/UI_TutorLayer.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/story/tutorials/Tutorial.h"
#include "game/story/tutorials/TutorialManager.h"
#include "support/GameTest.h"
#include "support/MainBoard.h"

namespace tansy {
namespace {

class TutorialsTest : public GameTest, protected MainBoard {
 protected:
  TutorialsTest() { Run(1); }
  // Wraps the given steps into a lesson whose first step is UI_TutorStart, so the first step of
  // the caller is number 2. Several steps are passed as one string, separated by commas.
  static void Teach(const std::string& steps) {
    const Json lesson = Json::Parse(R"({"steps": [{"type": "UI_TutorStart"}, )" + steps + "]}");
    UI_TutorManager::RunTutor(std::make_shared<UI_TutorAtomData>(ReadRecord<UI_TutorAtomData>(lesson)));
  }
  /// Opens the board with this item selected.
  Ref<MergeController> OpenBoard(const std::string& item, Cell cell) {
    MergeLevelManager::Instance().CurrentMapData =
        MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main);
    // The item is put before the panel is shown, so it is already there when the board opens and
    // can be selected at once.
    const ItemRef one = Put(item, cell);
    const Ref<MergeController> board = Show<UIPanel_Merge>()->mergeController;
    board->SetCurrentSelectData(one);
    return board;
  }
};

TEST_F(TutorialsTest, LessonReleasesTheScreenWhateverItsLastStep) {
  // The first ending is a delay with no UI_TutorEnd after it. The second has a delay of 9 behind
  // UI_TutorEnd. That is longer than the run of 2 below, so the lesson must not wait for it.
  for (const std::string end :
       {R"({"type": "UI_TutorDelayTime"})",
        R"({"type": "UI_TutorEnd"}, {"type": "UI_TutorDelayTime", "DelayTime": 9})"}) {
    SCOPED_TRACE(end);
    Teach(end);
    EXPECT_TRUE(Scene::FindFirst<UI_TutorLayer>());
    Run(2);
    EXPECT_FALSE(UI_TutorManager::IsTutoring());
    EXPECT_FALSE(Scene::FindFirst<UI_TutorLayer>());
  }
}

TEST_F(TutorialsTest, HighlightedItemBehindAPanelDoesntBlockTheStep) {
  OpenBoard("A_a3", {4, 3});
  UISystem::Instance().ShowUI("UIPanel_Store", UIShowLayer::Popup);
  Run(1);
  Teach(R"({"type": "UI_TutorTouchUIObjet", "WindowName": "UIPanel_Store", "ControlName": "btn_Close",
            "FocusMergeSelectedItem": true})");
  // The selected item lies on the board behind the store. The step has to outlast this run and end
  // by the tap on the button.
  Run(6);
  EXPECT_TRUE(UI_TutorManager::IsTutoring())
      << "The tutorial ended before the player has tapped the close button.";
  Tap("UIPanel_Store/btn_Close");
  EXPECT_FALSE(UI_TutorManager::IsTutoring());
}

TEST_F(TutorialsTest, LessonEndsIfItsItemIsSold) {
  // Both steps start at the cell where OpenBoard puts its item. Nobody clicks or drags here, so
  // the sale is what has to end them.
  for (const std::string step :
       {R"({"type": "UI_TutorMergeClick", "ClickMapPos": [4, 3], "ClickTimes": 3})",
        R"({"type": "UI_TutorMergeDrag", "DragStartPos": [4, 3], "DragEndPos": [4, 4]})"}) {
    SCOPED_TRACE(step);
    const Ref<MergeController> board = OpenBoard("A_a3", {4, 3});
    Teach(step);
    Run(1);
    EXPECT_TRUE(UI_TutorManager::IsTutoring());
    // Sells the item that OpenBoard selected, which takes away what the step points at. The second
    // round puts a new one into the same cell.
    board->SellSelectedItem();
    Run(6);
    EXPECT_FALSE(UI_TutorManager::IsTutoring());
  }
}

TEST_F(TutorialsTest, StepThatCannotWorkSaysWhy) {
  // Clearing the log first lets ElementsAre demand exactly one message for each step. The number
  // is 2 because Teach puts UI_TutorStart in front.
  const auto expectReason = [this](const std::string& step, const std::string& reason) {
    log.clear();
    Teach(step);
    Run(1);
    EXPECT_THAT(log,
                ::testing::ElementsAre("UI_TutorData, \"\", step 2: " + reason + "; the tutorial ends here"));
    EXPECT_FALSE(UI_TutorManager::IsTutoring());
  };
  expectReason(R"({"type": "UI_TutorTouchUIObjet", "WindowName": "UIPanel_Shop", "ControlName": "btn_By"})",
               R"(the panel UIPanel_Shop isn't open, or has no "btn_By")");
  expectReason(R"({"type": "UI_TutorClickAreaUI", "ControlPath": "Garden/Wel"})",
               R"(the town has no "Garden/Wel")");
  // This reason depends on the board being closed, so the case must come before OpenBoard.
  expectReason(R"({"type": "UI_TutorMergeClick"})", "the board is closed");
  // From here on an item lies in (4, 3). The last two drags start there, so they get past the
  // check of the start cell and fail at the target cell and at the bag control.
  OpenBoard("A_a3", {4, 3});
  expectReason(R"({"type": "UI_TutorMergeClick", "ClickMapPos": [99, 3]})",
               "there is no item in the cell (99, 3)");
  expectReason(
      R"({"type": "UI_TutorMergeClick", "IsClickTargetItem": true, "TargetItemNameList": ["A_a33"]})",
      "no item of TargetItemNameList is on the board");
  expectReason(R"({"type": "UI_TutorMergeDrag", "DragStartPos": [99, 3]})",
               "there is no free item in the cell (99, 3)");
  expectReason(R"({"type": "UI_TutorMergeDrag", "DragStartPos": [4, 3], "DragEndPos": [99, 3]})",
               "there is no cell (99, 3)");
  expectReason(
      R"({"type": "UI_TutorMergeDrag", "DragStartPos": [4, 3], "DragToBag": true, "BagControlName": "Bga"})",
      R"(the board has no "Bga")");
}

TEST_F(TutorialsTest, LessonAboutToolsLeadsToTheirPage) {
  OpenBoard("Joker", {4, 3});
  UI_TutorManager::OpenTutor();
  UI_TutorManager::RunTutorWithName("ToolToStore");
  // Each tap must lead to the next control. The lesson is still running before the second tap and
  // over after it.
  for (const char* const control : {"btn_OpenStore", "toggle_p3"}) {
    Run(1);
    EXPECT_TRUE(UI_TutorManager::IsTutoring()) << "The tutorial ended before it pointed at " << control;
    Tap(control);
  }
  Run(1);
  EXPECT_FALSE(UI_TutorManager::IsTutoring());
  EXPECT_TRUE(Object("trans_p3")->ActiveInScene());
}

TEST_F(TutorialsTest, ObjectsAndCallbacksAreRegisteredByName) {
  using Tutor = UI_TutorManager;
  const Ref<SceneObject> first = Scene::Create("First"), second = Scene::Create("Second");
  EXPECT_TRUE(Tutor::AddAssignTransform("Thing", first->GetNode()));
  // A name that is already taken is accepted, and the later node replaces the earlier one. After
  // one removal the name is free: the first node doesn't come back, and a second removal returns
  // false.
  EXPECT_TRUE(Tutor::AddAssignTransform("Thing", second->GetNode()));
  EXPECT_EQ(Tutor::GetAssignTransform("Thing"), second->GetNode());
  EXPECT_TRUE(Tutor::RemoveAssignTransform("Thing"));
  EXPECT_FALSE(Tutor::RemoveAssignTransform("Thing"));
  EXPECT_FALSE(Tutor::GetAssignTransform("Thing"));
  Tutor::AddAssignCallback("Call", [this] { Note("called"); });
  Tutor::GetAssignCallback("Call")();
  Tutor::RemoveAllAssignCallback();
  EXPECT_FALSE(Tutor::GetAssignCallback("Call"));
  EXPECT_EQ(happened.size(), 1u);
}

TEST_F(TutorialsTest, PanelsWaitUntilALessonIsOver) {
  UI_TutorManager::OpenTutor();
  UI_TutorManager::RunTutorWithName("FirstEnterScene");
  // The panel is queued while the lesson runs and stays hidden through the first run of 2. Once
  // the lesson has been ended, a run of the same length is enough to show it.
  UISystem::Instance().AddToWaitShowList(
      std::make_shared<UIPanelDataBase>("UIPanel_PiggyBank", UIShowLayer::Popup));
  Run(2);
  EXPECT_FALSE(UISystem::Instance().HasUIInShow());
  UI_TutorManager::ForceEndTutor();
  Run(2);
  EXPECT_TRUE(UISystem::Instance().HasUIInShow());
}

TEST_F(TutorialsTest, LessonDueDuringAnotherNeverComes) {
  UI_TutorManager::OpenTutor();
  UI_TutorManager::RunTutorWithName("FirstTakeOutItem");
  // A lesson asked for during another is refused with one message. It is used up all the same: the
  // second RunOnce returns false although no lesson is running by then.
  UI_TutorManager::RunOnce("ToolToStore");
  EXPECT_THAT(std::exchange(log, {}),
              ::testing::ElementsAre(::testing::HasSubstr("ToolToStore doesn't run")));
  UI_TutorManager::ForceEndTutor();
  EXPECT_FALSE(UI_TutorManager::IsTutoring());
  EXPECT_FALSE(UI_TutorManager::RunOnce("ToolToStore"));
}

TEST_F(TutorialsTest, HintOnTheMapWaitsUntilPanelsClose) {
  TutorialManager::Current()->Play("1.NewWell");
  UISystem::Instance().ShowUI("UIPanel_PiggyBank", UIShowLayer::Popup);
  Run(1);
  EXPECT_FALSE(Eye::Sees(*Object("ArrowImage")));
  Tap("UIPanel_PiggyBank/btn_Close");
  Run(1);
  EXPECT_TRUE(Eye::Sees(*Object("ArrowImage")));
}

TEST_F(TutorialsTest, LastTaskOfAnAreaIsFollowedByAHintAboutLooksForCoins) {
  for (const char* scene : {"Market_Hall", "Mill_House"}) {
    SCOPED_TRACE(scene);
    // The hint is started by the report of a finished cutscene, not by a direct Play. The run
    // leaves time for the small scene before the arrow.
    TutorialManager::Current()->UpdateTutorialIds(TutorialManagerTiggerEventType::CutsceneFinished, scene);
    Run(4);
    // This is an ASSERT because the tutorial is dereferenced below to stop it before the next
    // scene is reported.
    ASSERT_TRUE(TutorialManager::Current()->Tutorial());
    EXPECT_TRUE(Eye::Sees(*Object("ArrowImage")))
        << "The small scene before the hint must lead to the thing that the arrow points at.";
    TutorialManager::Current()->Tutorial()->Stop();
    Run(1);
  }
}

TEST_F(TutorialsTest, HintOnTheMapIsRecordedByItsName) {
  const auto hint = TutorialManager::Current()->Play("1.NewWell");
  // The id is the number 1, but what is recorded is the full name with the number in front.
  EXPECT_EQ(hint->Id(), 1);
  hint->Stop();
  EXPECT_EQ(TutorialManager::Current()->LastTutorialId(), "1.NewWell");
}

}  // namespace
}  // namespace tansy
