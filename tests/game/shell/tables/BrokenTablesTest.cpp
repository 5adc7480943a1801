#include <fstream>

#include "base/Log.h"
#include "engine/assets/ContentTest.h"
#include "engine/files/Files.h"
#include "game/shell/tables/GameConfig.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/ConfigService.h"
#include "sdk/foundation/util/SceneAttachment.h"

namespace tansy {

/// Reads the shipped tables with one of them broken.
class BrokenTablesTest : public ContentTest {
 protected:
  BrokenTablesTest() : ContentTest({{"Resources/net_config.json", "{}"}}) {}

  /// The readers that gave up.
  std::vector<std::string> FailedWith(const Json& document) {
    Files::Write(Engine::Options().contentFolder + "/Resources/net_config.json", document.Text(),
                 DiskWait::No);
    Restart();
    Osprey::SceneAttachment::AttachRoutine(Osprey::KestrelSdk::Instance().InitAsync());
    Run(0.1f);
    Osprey::Config::ConfigService::Initialize();
    std::vector<std::string> failed;
    const Log::Listener before = Log::Listen([&failed](LogLevel, std::string_view line) {
      if (line.find(" failed: ") != std::string_view::npos) failed.emplace_back(line);
    });
    GameConfig::Instance()->LoadAllConfig();
    Log::Listen(before);
    return failed;
  }

  using Files = tansy::Files;
};

TEST_F(BrokenTablesTest, NoTableKeepsTheOthersFromBeingRead) {
  const Json shipped = Json::Parse(*Files::Read(TANSY_SHIPPED_TABLES));
  const Json broken[] = {nullptr, Json::List(), "text", Json::Object{{"a", 5}},
                         Json::List{5, Json::Object{{"PrefabName", Json::List{1}}, {"Id", "x"}}}};
  for (const char* const table : {"TaskConfig", "AreaConfig", "LootTable", "MergeObjectConfig",
                                  "MergeMapConfig", "LevelAndReward", "order"}) {
    ASSERT_FALSE(shipped[table].IsNull()) << table;
    for (const Json& instead : broken) {
      Json document = shipped;
      document.Set(table, instead);
      EXPECT_EQ(FailedWith(document), std::vector<std::string>()) << table << " is " << instead.Text();
    }
  }
}

}  // namespace tansy
