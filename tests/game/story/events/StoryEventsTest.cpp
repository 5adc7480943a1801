/*
 * Plays through story tasks in a running game and checks what follows from them: cut scenes, the
 * event "DucksAtTea", waiting panels, hints and conditions. A test finishes a task through
 * `Finish` and then lets frames pass, since the scenes come and go over time. `User()` looks up
 * the user model anew on each call, so it can also be used after the game was killed and started
 * again.
 */
#include "game/map/skins/SkinStatus.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/conditions/StoryConditions.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/tutorials/TutorialManager.h"
#include "game/story/user/UserModel.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class StoryEventsTest : public GameTest {
 protected:
  StoryEventsTest() { Run(1); }
  static UserModel& User() { return *GameManager::Instance()->User; }
  // The status is set before the cut scene is requested. A test must let some time pass before it
  // looks up the scene by the task's name.
  static void Finish(const std::string& task) {
    User().GetTaskInfo(task)->SetStatus(TaskStatus::Finish, true);
    User().WaitExitUIAndPlayCutscene(task);
  }
};

TEST_F(StoryEventsTest, EventFollowsTheSceneOfItsLastTask) {
  CutsceneManager& scenes = *CutsceneManager::Current();
  for (const char* task : {"Garden_Tea", "Garden_Pond"}) {
    Finish(task);
    EXPECT_FALSE(scenes.Has("DucksAtTea"));
    Run(0.1f);
    // The conversion to a string makes this compare the letters instead of two pointers. The panel
    // is queued in the second round only, so it is waiting when the scene of "Garden_Pond" gives
    // way to the event.
    if (task == std::string("Garden_Pond"))
      UISystem::Instance().AddToWaitShowList(
          std::make_shared<UIPanelDataBase>("UIPanel_PiggyBank", UIShowLayer::Popup));
    // The skip is scheduled, not called here, so that it happens while the loop below runs frames
    // and keeps asking for waiting panels.
    After(0, [&scenes, task] { scenes.Get(task)->Skip(); });
    // The game looks for waiting panels once a second. This may happen in the frame between the two cut
    // scenes.
    for (int i = 0; i < 6; ++i) {
      Frame();
      UISystem::Instance().TryShowWaitShowUI();
    }
  }
  EXPECT_TRUE(scenes.Has("DucksAtTea"));
  // Two seconds are longer than the one second between the game's own looks for waiting panels, so
  // at least one of them falls into the event.
  Run(2);
  EXPECT_FALSE(UISystem::Instance().HasUIInShow()) << "A panel opened during the story event.";
}

TEST_F(StoryEventsTest, ScenesMissedByAKilledGamePlayAtTheNextStart) {
  for (const char* task : {"Garden_Tea", "Garden_Pond"}) Finish(task);
  // Both tasks are saved as finished while none of their scenes has been skipped. This is the
  // state that the next start has to catch up on.
  GameManager::Instance()->SaveData();
  Frame();
  // The manager is looked up after the restart. A reference taken before `Kill` would belong to
  // the game that has ended.
  const auto comesAfterKill = [this](const char* scene) {
    Kill();
    // Panels wait for the cut scene, so it must not wait for them.
    UISystem::Instance().AddToWaitShowList(
        std::make_shared<UIPanelDataBase>("UIPanel_PiggyBank", UIShowLayer::Popup));
    Run(2);
    return CutsceneManager::Current()->Has(scene);
  };
  const auto skip = [this](const char* scene) {
    CutsceneManager::Current()->Get(scene)->Skip();
    Run(0.1f);
  };
  const auto look = [] { return User().GetSkinStatus("GardenPond")->CurrSkin(); };
  ASSERT_TRUE(comesAfterKill("Garden_Pond"));
  EXPECT_EQ(look(), -1) << "The cut scene has nothing to repair.";
  skip("Garden_Pond");
  // The look goes from -1 to 0 when the scene ends, not when its task is finished or the game
  // starts.
  EXPECT_EQ(look(), 0);
  EXPECT_TRUE(CutsceneManager::Current()->Has("DucksAtTea"));
  ASSERT_TRUE(comesAfterKill("DucksAtTea")) << "The cut scene is lost if the game is killed while it plays.";
  skip("DucksAtTea");
  EXPECT_FALSE(comesAfterKill("DucksAtTea"));
}

TEST_F(StoryEventsTest, RestoredGameDoesntPlayEventsOfTheOldOne) {
  CutsceneManager& scenes = *CutsceneManager::Current();
  Finish("Garden_Tea");
  scenes.StopAllCutScene();
  Run(0.1f);
  Finish("Garden_Pond");
  Run(0.1f);
  User().RefreshByLocalData();
  Run(0.1f);
  EXPECT_FALSE(User().IsFinished("Garden_Pond"));
  EXPECT_FALSE(scenes.Has("DucksAtTea"));
  // No frame passes between finishing the task and restoring the data, so anything the task has
  // just set off is still pending when the well is taken back.
  Finish("Garden_Well");
  User().RefreshByLocalData();
  EXPECT_FALSE(TutorialManager::Current()->Tutorial())
      << "The hint about looks is shown although the restored game has no well.";
}

TEST_F(StoryEventsTest, ConditionsDependOnTasksStarsAndScenes) {
  const Ref<SceneObject> object = Scene::Create("Conditions");
  const Ref<UserModelConditionTask> task = object->Add<UserModelConditionTask>();
  task->task = "Garden_Gate";
  task->status = TaskStatus::Finish;
  const Ref<UserModelConditionStar> stars = object->Add<UserModelConditionStar>();
  // The number to compare with keeps its default. `LessEqual` and `Greater` are opposites, so
  // exactly one of them holds for the same stars.
  stars->compareType = CompareType::LessEqual;
  const Ref<CutsceneConditionPlay> scene = object->Add<CutsceneConditionPlay>();
  scene->cutsceneId = "Garden_Gate";
  const Ref<ConditionListener> listener = object->Add<ConditionListener>();
  EXPECT_FALSE(listener->IsSatisfy(&User()));
  Finish("Garden_Gate");
  EXPECT_TRUE(listener->IsSatisfy(&User()));
  EXPECT_FALSE(listener->IsSatisfy(nullptr));
  // From here on, one condition at a time is broken. `play` is set back before the stars are
  // changed, so each failure has a single cause.
  scene->play = false;
  EXPECT_FALSE(listener->IsSatisfy(&User()));
  scene->play = true;
  stars->compareType = CompareType::Greater;
  EXPECT_FALSE(listener->IsSatisfy(&User()));
}

}  // namespace
}  // namespace tansy
