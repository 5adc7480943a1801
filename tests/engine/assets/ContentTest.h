#pragma once

#include <filesystem>
#include <fstream>
#include <stdlib.h>
#include <string>
#include <utility>
#include <vector>

#include "support/EngineTest.h"

namespace tansy {

/// Runs the engine on a small content folder that the test defines.
class ContentTest : public EngineTest {
 protected:
  using Files = std::vector<std::pair<std::string, std::string>>;
  explicit ContentTest(const Files& files) : EngineTest(Write(files)) {}
  ~ContentTest() override { std::filesystem::remove_all(Engine::Options().contentFolder); }

  /// Returns the warnings that were logged since the last call, without the prefix that all of them have.
  std::vector<std::string> Warnings() {
    for (std::string& line : log) line = line.substr(line.find("] ") + 2);
    return std::exchange(log, {});
  }

 private:
  static std::string Write(const Files& files) {
    std::string folder = (std::filesystem::temp_directory_path() / "tansy-content-XXXXXX").string();
    if (!mkdtemp(folder.data())) throw std::runtime_error("no folder for the test's content");
    for (const auto& [name, text] : files) {
      const std::filesystem::path path = std::filesystem::path(folder) / name;
      std::filesystem::create_directories(path.parent_path());
      std::ofstream(path, std::ios::binary) << text;
    }
    return folder;
  }
};

}  // namespace tansy
