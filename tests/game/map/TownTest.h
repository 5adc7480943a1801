#pragma once

#include <string>
#include <utility>

#include "base/Random.h"
#include "game/map/camera/MapCamera.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/user/UserModel.h"
#include "support/GameTest.h"

namespace tansy {

/// Starts the game in the town. The town's people are already walking around.
class TownTest : public GameTest {
 protected:
  /// If `contentFolder` is empty, the game's own content is used.
  explicit TownTest(std::string contentFolder = "") : GameTest(std::move(contentFolder)) { Run(1); }

  static MapManager& Town() { return *MapManager::Current(); }
  static MapCamera& View() { return *Town().mapCamera(); }
  static UIPanel_LevelSelect& Screen() { return *GameManager::Instance()->uIPanel_LevelSelect; }
  static UserModel& User() { return *GameManager::Instance()->User; }
  static MapEnviromentObject& Thing(const std::string& id) { return *Town().GetMapEnviromentObject(id); }

  /// Finishes a task as if the player had paid for it.
  static void Finish(const std::string& task) {
    User().GetTaskInfo(task)->SetStatus(TaskStatus::Finish, true);
    User().WaitExitUIAndPlayCutscene(task);
    if (const Ref<Cutscene> scene = CutsceneManager::Current()->Get(CutsceneStartType::Block)) scene->Skip();
    Screen().DestroyOldTaskStar(task);
  }
};

/// For tests that run the town for an hour. Each test is repeated with several random seeds.
class TownHourTest : public TownTest, public ::testing::WithParamInterface<uint64_t> {
 protected:
  TownHourTest() { Random::Seed(GetParam()); }
};

}  // namespace tansy
