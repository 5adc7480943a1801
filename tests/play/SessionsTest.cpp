#include <algorithm>
#include <gmock/gmock.h>
#include <string>

#include "engine/files/Files.h"
#include "engine/play/PlayScript.h"
#include "engine/play/ScriptPlayer.h"
#include "game/shell/manager/GameLoader.h"
#include "support/Contradictions.h"
#include "support/EngineTest.h"

namespace tansy {

const std::string Folder = TANSY_CONTENT_FOLDER "/../tests/play";

/// Runs each play script in this folder in a new game.
class SessionsTest : public EngineTest, public ::testing::WithParamInterface<std::string> {};

TEST_P(SessionsTest, PlaysToItsEnd) {
  // Only scripts that begin with "new-" play the tutorials. All others skip them, as `./play --taught` does.
  const bool isNew = GetParam().starts_with("new-");
  const auto open = [isNew] {
    if (isNew) return Scene::Load("Start");
    const Ref<GameLoader> start = GameLoader::Begin();
    while (!start->IsOver()) Engine::Step(1.0f / 60);
  };
  open();
  PlayScript script(Files::Read(Folder + "/" + GetParam()).value_or(""));
  ScriptPlayer player(PersistentFolder() + "/pictures", open);
  EXPECT_TRUE(script.Run(player)) << script.Problem();
  EXPECT_THAT(log, ::testing::IsEmpty()) << "A new player's session must cause no warnings or errors.";
  // Don't check scripts that skip the tutorials. They put items on the board directly, so the board can
  // contradict the rest of the saved game.
  if (isNew) {
    EXPECT_THAT(FindContradictions(), ::testing::IsEmpty());
  }
}

std::string TestName(const ::testing::TestParamInfo<std::string>& script) {
  std::string name = script.param.substr(0, script.param.rfind('.'));
  std::replace(name.begin(), name.end(), '-', '_');
  return name;
}
INSTANTIATE_TEST_SUITE_P(Play, SessionsTest, ::testing::ValuesIn(Files::List(Folder, "*.txt")), TestName);

}  // namespace tansy
