/*
 * Checks that saved data, tables and the server time are ready when a panel is created, and that a
 * start can open a panel or a scene. The panel of the test reads these things in OnCreate and
 * keeps them in fields, which the test examines afterwards.
 */
#include "game/shell/panels/UIPanelBase.h"
#include "sdk/foundation/core/ConfigService.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {

namespace {

struct UIPanel_Greeting final : UIPanelBase {
  /// What it finds as it opens.
  int visits = 0;
  std::string tables;
  void OnCreate() override {
    // Saves one more than it finds. After the restart the result is 2 only if the first visit was
    // really saved.
    visits = Osprey::SaveData::SaveUtils::GetInt("visits") + 1;
    Osprey::SaveData::SaveUtils::SetInt("visits", visits);
    tables = Osprey::Config::ConfigService::GetJson("LevelAndReward");
  }
};
COMPONENT(UIPanel_Greeting)

}  // namespace

class GameStartTest : public GameTest {};

TEST_F(GameStartTest, APanelFindsEverythingThatItNeeds) {
  for (const int visit : {1, 2}) {
    const Ref<UIPanel_Greeting> panel = Show<UIPanel_Greeting>();
    ASSERT_TRUE(panel);
    EXPECT_EQ(panel->visits, visit);
    EXPECT_FALSE(panel->tables.empty());
    EXPECT_TRUE(Osprey::Timer::TimerSystem::IsGetServerUtcSuccess());
    Restart();
  }
  EXPECT_EQ(log, std::vector<std::string>());
}

class OpeningTest : public EngineTest {};

TEST_F(OpeningTest, OpensAPanelOrASceneAfterwards) {
  for (const char* key : {"UIPanel_Greeting", "Start"}) {
    const Ref<GameStart> start = GameStart::Begin(key);
    Run(2);
    EXPECT_TRUE(start->IsOver());
    Ref<UIPanel_Greeting> panel;
    // Only the key that starts with 'U' names a panel. The other one must load the scene and open
    // no panel.
    EXPECT_EQ(UISystem::Instance().TryGetUI("UIPanel_Greeting", panel), *key == 'U');
    EXPECT_EQ(Scene::Current(), *key == 'U' ? "" : "Start");
    Restart();
  }
}

}  // namespace tansy
