#include "engine/files/Files.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/popups/UIPanel_Loading.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/talk/Closeup.h"
#include "game/widgets/overlays/BlackScreen.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/FullDisk.h"
#include "support/GameTest.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

class GameLoaderTest : public GameTest {};

TEST_F(GameLoaderTest, DeletesOnlySavesOfAnOlderGame) {
  const std::string mark = "TANSY2_NEWDATATAG2", secondMark = "A_NEWDATATAG2";
  EXPECT_TRUE(SaveUtils::HasKey(mark));
  SaveUtils::SetInt("mine", 5);
  // The game marks its saves with two keys. Saves that have neither key come from an older game and are
  // deleted. If only one key is missing, the file may be damaged, so the save must be kept.
  for (const std::string& lost : {mark, secondMark}) {
    SaveUtils::DeleteKey(lost);
    Restart();
    EXPECT_EQ(SaveUtils::GetInt("mine"), 5)
        << "The saved game was deleted because it lacks the mark " << lost;
  }
  SaveUtils::DeleteKey(mark);
  SaveUtils::DeleteKey(secondMark);
  Restart();
  EXPECT_FALSE(SaveUtils::HasKey("mine"));
}

TEST_F(GameLoaderTest, StartEndsOnTheMapWithoutTheLoadingPanel) {
  EXPECT_TRUE((*GameLoader::Instance)->IsLoadingFinish);
  Run(2);
  Ref<UIPanelBase> panel;
  EXPECT_FALSE(UISystem::Instance().TryGetUI("UIPanel_Loading", panel));
  EXPECT_EQ(Scene::Current(), "AreaScene");
  EXPECT_EQ(log, std::vector<std::string>());
}

TEST_F(GameLoaderTest, LeavingDuringTheStartLosesNoProgress) {
  NewDailyTaskSystem::Instance().weekPoint = 9;
  NewDailyTaskSystem::Instance().SaveData(true);
  EngineTest::Restart();
  GameLoader::Begin();
  // Wait until the store can be read. The daily goals are not loaded yet.
  while (!SaveUtils::HasKey(Consts::SaveKey_DailyTaskData)) Frame();
  Restart();
  EXPECT_EQ(NewDailyTaskSystem::Instance().weekPoint, 9);
}

TEST_F(GameLoaderTest, FullDiskCostsThePlayerNoPictures) {
  const std::string photo = PersistentFolder() + "/pictures/holiday/beach.png";
  Files::MakeFolder(Files::FolderOf(photo));
  Files::Write(photo, "sea");
  ExpectError("The progress can't be written");
  const FullDisk disk;
  SaveUtils::SetString("ballast", std::string(2 << 20, 'x'));
  Frame();
  EXPECT_TRUE(Files::Exists(photo));
}

class OpeningTest : public EngineTest {
 protected:
  enum class Film { Skips, IsKilledIn };
  /// Starts the game. Returns "film" if the opening video was shown, and "circle" if the town then appears
  /// in a growing circle. With `IsKilledIn`, it returns while the video is playing, so that the test can kill
  /// the game.
  std::string Open(Film film = Film::Skips) {
    Scene::Load("Start");
    std::string seen;
    for (int i = 0; i < 600 && !(*GameLoader::Instance && (*GameLoader::Instance)->IsLoadingFinish); ++i) {
      Run(0.05f);
      const Ref<UIPanel_Loading> panel = Scene::FindFirst<UIPanel_Loading>();
      if (!panel || !panel->skipBtn->Object().ActiveInScene()) continue;
      seen += "film ";
      if (film == Film::IsKilledIn) return seen;
      Tap(panel->skipBtn->Object());
    }
    return seen + (BlackScreen::Current()->IsShow() ? "circle" : "");
  }
};

TEST_F(OpeningTest, NewPlayerSeesTheFilmAndThenTheCircle) { EXPECT_EQ(Open(), "film circle"); }

TEST_F(OpeningTest, KillDuringTheFilmStillOpensTheTownFromACircle) {
  EXPECT_EQ(Open(Film::IsKilledIn), "film ");
  Kill();
  EXPECT_EQ(Open(), "circle");
  SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstEnterScene, true);
  Restart();
  EXPECT_EQ(Open(), "") << "The film or the circle was shown again at a later start.";
}

TEST_F(OpeningTest, FirstTutorialWaitsForTheRestOfASkippedDialogue) {
  Open();
  for (int i = 0; i < 1200 && !Closeup::Current()->IsOpen(); ++i) Frame();
  CutsceneManager::Current()->Get("FirstScene")->Skip();
  Run(1);
  EXPECT_FALSE(UI_TutorManager::IsTutoring());
  while (Closeup::Current()->IsOpen()) Closeup::Current()->OnClick();
  Run(0.1f);
  EXPECT_TRUE(UI_TutorManager::IsTutoring());
}

TEST_F(OpeningTest, StartCanBeLeftAtAnyMoment) {
  for (int frames = 1; frames < 8; ++frames) {
    Scene::Load("Start");
    for (int i = 0; i < frames; ++i) Frame();
    Engine::Pause();
    Engine::Resume();
    Restart();
  }
  EXPECT_EQ(log, std::vector<std::string>());
}

TEST_F(OpeningTest, BeginOpensASceneAfterwards) {
  const Ref<GameLoader> start = GameLoader::Begin("Start");
  Run(30);
  EXPECT_TRUE(start->IsOver());
  EXPECT_EQ(Scene::Current(), "Start");
}

}  // namespace tansy
