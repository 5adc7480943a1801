#include <fstream>
#include <gmock/gmock.h>

#include "base/Log.h"
#include "engine/assets/ContentTest.h"
#include "engine/files/Files.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/tables/GameConfig.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/ConfigService.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/util/SceneAttachment.h"
#include "support/GameTest.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

/// Reads the tables that ship with the game, one of which is damaged.
class BrokenTablesTest : public ContentTest {
 protected:
  BrokenTablesTest() : ContentTest({{"Resources/net_config.json", "{}"}}) {}

  /// Starts the game with the tables of this document. Returns the logged errors about tables that are
  /// missing or can't be read.
  std::vector<std::string> FailedWith(const Json& document) {
    Files::Write(Engine::Options().contentFolder + "/Resources/net_config.json", document.Text(),
                 DiskWait::No);
    Restart();
    Osprey::SceneAttachment::AttachRoutine(Osprey::KestrelSdk::Instance().InitAsync());
    Run(0.1f);
    Osprey::Config::ConfigService::Initialize();
    std::vector<std::string> failed;
    const Log::Listener before = Log::SetListener([&failed](LogLevel, std::string_view line) {
      constexpr std::string_view table = "[GameConfig] The table ";
      if (line.starts_with(table)) failed.emplace_back(line.substr(table.size()));
      if (line.find(" failed: ") != std::string_view::npos) failed.emplace_back(line);
    });
    GameConfig::Instance()->LoadAllConfig();
    Log::SetListener(before);
    return failed;
  }

  using Files = tansy::Files;
};

TEST_F(BrokenTablesTest, BrokenTableDoesntStopTheOthersFromLoading) {
  const Json shipped = Json::Parse(*Files::Read(TANSY_SHIPPED_TABLES));
  const std::pair<Json, std::string> broken[] = {
      {nullptr, " is missing"},
      {Json::List(), " has no rows: \"[]\""},
      {"text", " has no rows: \"text\""},
      {Json::Object{{"a", 5}}, " has no rows: \"{\"a\":5}\""},
      {Json::List{5, Json::Object{{"PrefabName", Json::List{1}}, {"Id", "x"}}}, ""},
      {Json::Object{{"sheet", Json::Object{{"x", Json::Object{{"Prefab", Json::List{1}}}}}}}, ""}};
  for (const char* const table : {"TaskConfig", "AreaConfig", "LootTable", "MergeObjectConfig",
                                  "MergeMapConfig", "LevelAndReward", "order"}) {
    ASSERT_FALSE(shipped[table].IsNull()) << table;
    for (const auto& [instead, problem] : broken) {
      // Some tables are a list of rows, others an object that contains the rows. Skip valid replacements that
      // have the other form, because the game wouldn't read their rows.
      if (problem.empty() && instead.IsList() != shipped[table].IsList()) continue;
      Json document = shipped;
      document.Set(table, instead);
      std::vector<std::string> expected;
      if (!problem.empty()) expected.push_back(table + problem);
      EXPECT_EQ(FailedWith(document), expected) << table << " was replaced by " << instead.Text();
      EXPECT_EQ(GameConfig::IsLoaded(table), problem.empty());
    }
  }
}

TEST_F(BrokenTablesTest, EachMissingTableIsReported) {
  Json document = Json::Parse(*Files::Read(TANSY_SHIPPED_TABLES));
  std::vector<std::string> expected;
  for (const JsonMember& table : Json(document).Members()) {
    // The tables of the album are only read when a season begins, and the game works without the facts about
    // characters, so they are not reported.
    if (!table.value.Count() || table.name == "prod_segment" || table.name == "FunFacts" ||
        table.name.ends_with("CollectCards"))
      continue;
    expected.push_back(table.name + " is missing");
    document.Remove(table.name);
  }
  EXPECT_THAT(FailedWith(document), ::testing::UnorderedElementsAreArray(expected));
}

/// Starts the game with tables that were downloaded by an update.
class BrokenUpdateTest : public GameTest {
 protected:
  void StartWith(const Json& document) {
    SaveUtils::SetString("net_config_999", document.Text());
    SaveUtils::SetLong("net_config_lastversion", 999);
    EngineTest::Restart();
    // Ignore the log. One table in `document` is broken, and each part of the game that needs this table logs
    // an error.
    const Log::Listener before = Log::SetListener([](LogLevel, std::string_view) {});
    const Ref<GameLoader> start = GameLoader::Begin();
    for (int frame = 0; frame < 200 && !start->IsOver(); ++frame) Engine::Step(0.1f);
    Log::SetListener(before);
    EXPECT_TRUE(start->IsOver());
    EXPECT_EQ(Scene::Current(), "AreaScene");
  }
};

TEST_F(BrokenUpdateTest, GameStartsWithABrokenTableAndThePlayerKeepsEverything) {
  const Ref<GameManager> game = GameManager::Instance();
  game->User->GetTaskInfo("Garden_Gate")->SetStatus(TaskStatus::Finish, true);
  game->GiveRewardList({{"A_a2", 2, ""}, {"coins", 30, ""}}, "test", Vec3(0), false, "MergeMapConfig", false,
                       false);
  Json shipped = Json::Parse(*Files::Read(TANSY_SHIPPED_TABLES));
  shipped.Set("version", 999);
  for (const JsonMember& table : shipped.Members()) {
    if (!table.value.IsList() && !table.value.IsObject()) continue;
    for (const Json& instead : {Json(), Json(Json::List()), Json("text")}) {
      SCOPED_TRACE(table.name + " is " + instead.Text());
      Json document = shipped;
      document.Set(table.name, instead);
      StartWith(document);
    }
  }
  SaveUtils::DeleteKey("net_config_lastversion");
  Restart();
  EXPECT_TRUE(GameManager::Instance()->User->IsFinished("Garden_Gate"));
  EXPECT_EQ(RewardBoxManager::Instance().rewardItemDic.At("MergeMapConfig").size(), 2u);
  EXPECT_EQ(Currencies::Coins(), 30);
}

TEST_F(BrokenUpdateTest, BrokenUpdateDuringPlayChangesNoSavedData) {
  Json torn = Json::Parse(*Files::Read(TANSY_SHIPPED_TABLES));
  torn.Set("TaskConfig", nullptr);
  SaveUtils::SetString("net_config_999", torn.Text());
  SaveUtils::SetLong("net_config_lastversion", 999);
  Osprey::Config::ConfigService::LoadNetConfig();
  ASSERT_EQ(Osprey::Config::ConfigService::GetJson("TaskConfig"), "");
  GameManager::Instance()->User->GetTaskInfo("Garden_Gate")->SetStatus(TaskStatus::Finish, true);
  GameManager::Instance()->SaveData();
  SaveUtils::DeleteKey("net_config_lastversion");
  Restart();
  EXPECT_TRUE(GameManager::Instance()->User->IsFinished("Garden_Gate"));
}

}  // namespace tansy
