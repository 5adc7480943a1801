#include <filesystem>

#include "engine/files/Files.h"
#include "engine/play/LeaveAndReturn.h"
#include "engine/play/PlayScript.h"
#include "engine/play/ScriptPlayer.h"
#include "game/shell/start/GameLoader.h"
#include "support/EngineTest.h"

namespace tansy {

class SessionsTest : public EngineTest {};

TEST_F(SessionsTest, EveryScriptHerePlaysToItsEnd) {
  const std::string folder = Engine::Options().contentFolder + "/../tests/play";
  const std::vector<std::string> files = Files::List(folder, "*.txt");
  EXPECT_FALSE(files.empty());
  for (const std::string& file : files) {
    // Each begins with a new game. Most are played by somebody who knows it all the same.
    LeaveAndReturn(0, [this] {
      std::filesystem::remove_all(PersistentFolder());
      std::filesystem::create_directories(PersistentFolder());
    });
    const bool isNew = file.starts_with("new-");
    const auto open = [isNew] {
      if (isNew) return Scene::Load("Start");
      const Ref<GameLoader> start = GameLoader::Begin();
      while (!start->IsOver()) Engine::Step(1.0f / 60);
    };
    open();
    PlayScript script(Files::Read(folder + "/" + file).value_or(""));
    ScriptPlayer player(PersistentFolder() + "/pictures", open);
    EXPECT_TRUE(script.Run(player)) << file << ": " << script.Problem();
  }
}

}  // namespace tansy
