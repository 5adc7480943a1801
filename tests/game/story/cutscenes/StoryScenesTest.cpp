/*
 * Plays the cut scenes of tasks in the whole game and checks that the town is usable afterwards,
 * however a scene ends. Finish completes a task and starts its scene, which is found under the
 * task's id. The scene is then watched, skipped, stopped or replaced, and ExpectMapAsBefore looks
 * at the town. A dialogue can outlast its scene, so it is read to its end separately. Panels have
 * to wait for both.
 */
#include <random>

#include "engine/audio/AudioSource.h"
#include "game/board/player/PlayerData.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/talk/Closeup.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/tutorials/Tutorial.h"
#include "game/story/tutorials/TutorialManager.h"
#include "game/story/user/UserModel.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class StoryScenesTest : public GameTest {
 protected:
  StoryScenesTest() { Run(1); }
  static CutsceneManager& Scenes() { return *CutsceneManager::Current(); }

  /// Taps through the dialogues of the current cut scene until it has ended.
  void WatchToTheEnd() {
    // Gives up after 600 rounds of 0.1 seconds, so that a scene that hangs fails the test instead
    // of blocking it. Taps come only in every fifth round, because a tap too soon after another is
    // ignored.
    for (int i = 0; i < 600 && Scenes().Has(CutsceneStartType::Block); ++i) {
      Run(0.1f);
      if (Closeup::Current()->IsOpen() && i % 5 == 0) Tap(Vec2(200, 500));
    }
    EXPECT_FALSE(Scenes().Has(CutsceneStartType::Block)) << "The cut scene never ends.";
  }
  /// Taps through the rest of a dialogue, which stays open if its cut scene is skipped or stopped.
  static void ReadToTheEnd() {
    while (Closeup::Current()->IsOpen()) Closeup::Current()->OnClick();
  }
  /// Closes the hint that may follow a task's cut scene. Then checks that the town is back to normal, and
  /// that the object of the task has the look "0", which is the repaired one.
  static void ExpectMapAsBefore(const std::string& task) {
    // An open hint belongs to what follows the scene and is closed before the map is checked.
    if (const Ref<Tutorial> hint = TutorialManager::Current()->Tutorial()) hint->Stop();
    const BraeEnvController& map = **BraeEnvController::current;
    EXPECT_EQ(map.Status(), BraeEnvStatus::Normal);
    EXPECT_TRUE(map.mapCamera->Operable());
    EXPECT_FALSE(Closeup::Current()->IsOpen());
    const Ref<MapEnviromentObject> thing = MapManager::Current()->GetMapEnviromentObject(task);
    ASSERT_TRUE(thing && thing->CurrSkin());
    EXPECT_EQ(thing->CurrSkin()->Name(), "0");
  }
  // The task is finished before its scene is asked for, as the scene shows the town with the task
  // done.
  static void Finish(const std::string& task) {
    UserModel& user = *GameManager::Instance()->User;
    user.GetTaskInfo(task)->SetStatus(TaskStatus::Finish, true);
    user.WaitExitUIAndPlayCutscene(task);
  }
};

TEST_F(StoryScenesTest, SceneOfEveryTaskPlaysAndLeavesTheMapFree) {
  // All tasks are finished in the same game, so anything that one scene leaves behind can disturb
  // the following ones.
  for (const auto& [task, item] : TaskConfig::Current().items) {
    SCOPED_TRACE(task);
    Finish(task);
    EXPECT_TRUE(Scenes().Has(task)) << "The task has no cut scene.";
    WatchToTheEnd();
    // The task may have triggered an event of the story. Watch the event's cut scene, too.
    Run(0.1f);
    WatchToTheEnd();
    ExpectMapAsBefore(task);
  }
}

TEST_F(StoryScenesTest, SceneStoppedAtAnyMomentLeavesTheSameTown) {
  // The fixed seed draws the same moments and choices in each run, so a failure can be repeated.
  std::mt19937 draws(7);
  for (const auto& [task, item] : TaskConfig::Current().items) {
    SCOPED_TRACE(task);
    Finish(task);
    // Stops between 0 and 4.9 seconds after the start.
    Run(static_cast<float>(draws() % 50) / 10);
    // The end of one scene may start another, such as an event of the story. The loop ends each of
    // them until none is left.
    while (const Ref<Cutscene> scene = Scenes().Get(CutsceneStartType::Block)) {
      if (draws() % 2)
        scene->Skip();
      else
        scene->Stop();
      Frame();
      Frame();
    }
    ReadToTheEnd();
    ExpectMapAsBefore(task);
  }
}

TEST_F(StoryScenesTest, PanelsWaitForTheSceneOfATaskEvenIfATalkEnds) {
  // The talk isn't a blocking scene, so it runs beside the scene of the task.
  const Ref<Cutscene> talk = Scenes().Play("ChessLost", CutsceneStartType::Point, false);
  Finish("Garden_Gate");
  UISystem::Instance().AddToWaitShowList(
      std::make_shared<UIPanelDataBase>("UIPanel_PiggyBank", UIShowLayer::Popup));
  talk->Stop();
  // The panel has two seconds to appear by mistake after the talk has ended. It may come only
  // after the task's scene.
  Run(2);
  EXPECT_FALSE(UISystem::Instance().HasUIInShow());
  WatchToTheEnd();
  Run(2);
  EXPECT_TRUE(UISystem::Instance().HasUIInShow());
}

TEST_F(StoryScenesTest, SkippedDialogueShowsItsNextLineAndPanelsWait) {
  Finish("Garden_Letters");
  const auto isOpen = [] { return Closeup::Current()->IsOpen(); };
  for (int i = 0; i < 600 && !isOpen(); ++i) Frame();
  // Skipping ends the scene at once but leaves its dialogue open with the second line added. The
  // panel must wait for the dialogue as well.
  Scenes().Get("Garden_Letters")->Skip();
  EXPECT_FALSE(Scenes().Has(CutsceneStartType::Block));
  UISystem::Instance().AddToWaitShowList(
      std::make_shared<UIPanelDataBase>("UIPanel_PiggyBank", UIShowLayer::Popup));
  Run(2);
  EXPECT_EQ(Object("Lines")->GetNode().ChildCount(), 2u);
  EXPECT_FALSE(UISystem::Instance().HasUIInShow());
  // The first tap brings the third line. The second comes too quickly and is ignored, and the one
  // after 0.6 seconds closes the dialogue.
  Tap(Vec2(200, 500));
  EXPECT_TRUE(isOpen()) << "The last of the three lines must be shown, too.";
  Tap(Vec2(200, 500));
  EXPECT_TRUE(isOpen()) << "A double tap must not skip a line.";
  Run(0.6f);
  Tap(Vec2(200, 500));
  EXPECT_FALSE(isOpen());
  Run(2);
  EXPECT_TRUE(UISystem::Instance().HasUIInShow());
}

TEST_F(StoryScenesTest, SceneIsSilentWhileSoundsAreOff) {
  // The round with sounds on shows that this scene can be heard at all. Without it, silence in the
  // second round would prove nothing.
  for (const bool isOn : {true, false}) {
    SCOPED_TRACE(isOn);
    GameManager::Instance()->playerData->IsEffectOn = isOn;
    Finish("Garden_Gate");
    bool isHeard = false;
    // Listens for 3 seconds, and one playing source at any of the 30 checks is enough.
    for (int i = 0; i < 30; ++i) {
      Run(0.1f);
      for (const Ref<AudioSource>& source :
           Scenes().Get("Garden_Gate")->Object().AllInChildren<AudioSource>())
        isHeard = isHeard || source->IsPlaying();
    }
    EXPECT_EQ(isHeard, isOn);
  }
}

TEST_F(StoryScenesTest, NextSceneReplacesTheRunningOne) {
  Finish("Garden_Gate");
  Run(1);
  Finish("Garden_Beds");
  EXPECT_FALSE(Scenes().Has("Garden_Gate"));
  WatchToTheEnd();
  // The scene of the gate was cut short, but the gate must look repaired all the same.
  ExpectMapAsBefore("Garden_Gate");
  ExpectMapAsBefore("Garden_Beds");
}

TEST_F(StoryScenesTest, SceneStartedByTheEndOfAnotherIsReplacedByTheNext) {
  Finish("Garden_Gate");
  // Starting the second task's scene ends the first, and this handler then starts a third one in
  // between. The third must give way, and the scene of the beds must be the current one.
  Scenes().Get("Garden_Gate")->CutsceneFinished.Add([](Cutscene&) {
    Scenes().Play("DucksAtTea", CutsceneStartType::Event, true);
  });
  Finish("Garden_Beds");
  EXPECT_FALSE(Scenes().Has("DucksAtTea"));
  EXPECT_EQ(Scenes().currBlockCutscene, Scenes().Get("Garden_Beds"));
  WatchToTheEnd();
  ExpectMapAsBefore("Garden_Beds");
}

TEST_F(StoryScenesTest, UnknownDialogueLineIsReportedAndNotShown) {
  Closeup::Current()->TryShowNextDialog("Nobody_1");
  EXPECT_FALSE(Closeup::Current()->IsOpen());
  EXPECT_TRUE(log.back().ends_with("Nobody_1.")) << log.back();
}

TEST_F(StoryScenesTest, RestoringAGameDuringASceneShowsTheRestoredTown) {
  GameManager& game = *GameManager::Instance();
  // This save, made before the task is finished, is the state to which the game must return.
  game.SaveData();
  Finish("Garden_Gate");
  // Waits for the dialogue, so that both a scene and a dialogue are open when the game is
  // restored.
  for (int i = 0; i < 600 && !Closeup::Current()->IsOpen(); ++i) Frame();
  game.User->RefreshByLocalData();
  EXPECT_FALSE(Scenes().Has(CutsceneStartType::Block));
  EXPECT_FALSE(Closeup::Current()->IsOpen());
  // Saving and restoring once more shows that nothing of the finished task has slipped into the
  // restored game.
  game.SaveData();
  game.User->RefreshByLocalData();
  EXPECT_FALSE(game.User->IsFinished("Garden_Gate"));
  // -1 means that no look is chosen, unlike the look "0" of a repaired object.
  EXPECT_EQ(MapManager::Current()->GetMapEnviromentObject("Garden_Gate")->CurrentSkinIndex(), -1);
}

}  // namespace
}  // namespace tansy
