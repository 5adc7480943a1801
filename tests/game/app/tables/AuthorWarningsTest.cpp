#include <filesystem>
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "game/app/tables/TableChecks.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/lessons/UI_TutorData.h"
#include "game/shell/tables/TablesTest.h"

namespace tansy {
namespace {

/// Content with mistakes that don't stop the game.
class AuthorWarningsTest : public ContentTest {
 protected:
  AuthorWarningsTest()
      : ContentTest({
            {"Resources/net_config.json",
             R"({"version": 1, "remoteUrl": "", "LevelAndReward": [{"Level": "1"}, {"Level": "3"}]})"},
            {"tables/Document.json", R"({"version": 1, "remoteUrl": ""} // a comment alone changes nothing)"},
            {"tables/LevelAndReward.json", R"([{"Level": "1"}, {"Level": "2"}, {"Level": "3"}])"},
            {"data/MillMoves.json", R"({"type": "AnimatorData", "states": {"Turn": {}}})"},
            {"templates/Mill.json", R"({"Animator": {"data": "MillMoves", "start": "Trun"}})"},
            {"data/People.json", R"({"type": "SkeletalData", "skins": {"Bram": {}}})"},
            {"templates/Miller.json",
             R"({"SkeletalAnim": {"data": "People", "skin": "Barm", "animation": "nod"}})"},
            {"templates/Baker.json",
             R"({"SkeletalAnim": {"data": "People", "skin": "Bram", "animation": "happy"}})"},
            {"data/UI_TutorData.json",
             R"({"type": "UI_TutorData", "tutorials": [{"Name": "Hello", "steps": [{"type": "UI_TutorEnd"}]}]})"},
        }) {
    Osprey::SceneAttachment::AttachRoutine(Osprey::KestrelSdk::Instance().InitAsync());
    Run(0.1f);
    Osprey::Config::ConfigService::Initialize();
  }
};

TEST_F(AuthorWarningsTest, NameTheMistakeAndWhatHappensNow) {
  namespace fs = std::filesystem;
  const fs::path folder = Engine::Options().contentFolder;
  for (const auto& table : fs::directory_iterator(folder / "tables"))
    fs::last_write_time(table,
                        fs::last_write_time(folder / "Resources/net_config.json") + std::chrono::hours(1));
  ExpectError("Hello");

  TellUnpackedTables();
  MergeLevelDefinition::Init();
  for (const char* const name : {"Mill", "Miller", "Baker"}) Assets::Load<SceneObject>(name);
  UI_TutorData::GetData();
  EXPECT_THAT(log,
              ::testing::ElementsAre(
                  "[GameConfig] tables/LevelAndReward.json has changed since Resources/net_config.json was "
                  "packed; the "
                  "game plays the old table until tansy-pack has run",
                  "LevelAndReward has no row for level 2; players who reach it stay there",
                  "[Animator] Mill: its data has no state \"Trun\"; nothing moves",
                  "[SkeletalPlayer] Miller: its data has no animation \"nod\"; the figure stands still",
                  "[SkeletalPlayer] Miller: its data has no skin \"Barm\"; the figure looks as without one",
                  "UI_TutorData, \"Hello\", step 1: it has to be a UI_TutorStart; the tutorial never runs"));
}

}  // namespace
}  // namespace tansy
