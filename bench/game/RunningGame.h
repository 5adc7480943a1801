#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>
#include <unistd.h>

#include "engine/core/Engine.h"
#include "game/shell/manager/GameLoader.h"

namespace tansy {

/// The complete game of a new player, without a window. If `asWithWindow` is true, the engine draws each
/// frame automatically and unpacks pictures in the background, as it does for a window.
class RunningGame {
 public:
  static constexpr float Frame = 1.0f / 60;

  explicit RunningGame(int width = 540, int height = 960, bool asWithWindow = false) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    std::string folder = (std::filesystem::temp_directory_path() / "tansy-bench-XXXXXX").string();
    folder_ = mkdtemp(folder.data());
    Engine::Start({.contentFolder = TANSY_CONTENT_FOLDER,
                   .persistentFolder = folder_,
                   .window = asWithWindow,
                   .width = width,
                   .height = height});
    const Ref<GameLoader> start = GameLoader::Begin();
    while (!start->IsOver()) Engine::Step(0.1f);
  }
  ~RunningGame() {
    Engine::Quit();
    std::filesystem::remove_all(folder_);
  }
  static void Run(int frames) {
    for (int i = 0; i < frames; ++i) Engine::Step(Frame);
  }

 private:
  std::string folder_;
};

}  // namespace tansy
