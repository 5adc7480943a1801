#include <algorithm>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <string>
#include <vector>

namespace tansy {
namespace {

namespace fs = std::filesystem;

// The lowest layer comes first. A folder may include files of its own layer and of those before it.
const std::vector<std::vector<std::string>> Layers = {
    {"base"},
    {"engine"},
    {"device"},
    {"toolkit"},
    {"sdk/foundation"},
    {"sdk/online"},
    // All features include files of these two folders, but these folders include no feature.
    // `GameLoader.Connections.cpp` connects them to the features.
    {"game/shell", "game/widgets"},
    // These three folders don't include the features in the lines below. `GameLoader.Connections.Board.cpp`
    // connects the board to them.
    {"game/board", "game/lessons", "game/orders"},
    {"game/map", "game/story", "game/tasks"},
    {"game/book", "game/economy", "game/events", "game/goals", "game/profile"},
    {"game/app"},
    {"player"}};

/// Returns the index of the layer that a path belongs to, or -1 if it belongs to none.
int LayerOf(const std::string& path) {
  const auto layer = std::ranges::find_if(Layers, [&](const std::vector<std::string>& folders) {
    return std::ranges::any_of(folders,
                               [&](const std::string& folder) { return path.starts_with(folder + "/"); });
  });
  return layer == Layers.end() ? -1 : static_cast<int>(layer - Layers.begin());
}

/// Returns the included paths of a file, each with its quotes or angle brackets.
std::vector<std::string> IncludesOf(const fs::path& file) {
  std::vector<std::string> includes;
  std::ifstream lines(file);
  for (std::string line; std::getline(lines, line);)
    if (line.starts_with("#include ")) includes.push_back(line.substr(9));
  return includes;
}

TEST(IncludeDirections, FoldersIncludeOnlyTheirOwnAndLowerLayers) {
  const fs::path source = TANSY_SOURCE_FOLDER;
  int files = 0;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(source)) {
    if (!entry.is_regular_file()) continue;
    const std::string path = fs::relative(entry.path(), source).generic_string();
    const int own = LayerOf(path);
    EXPECT_GE(own, 0) << path << " is in a folder that isn't in the list of layers";
    ++files;
    for (const std::string& include : IncludesOf(entry.path())) {
      if (include[0] == '"') {
        EXPECT_LE(LayerOf(include.substr(1)), own)
            << path << " includes " << include
            << ", which is in a higher layer. Pass what it needs as a parameter, raise a signal, or let the "
               "higher layer set a callback. Or move one of the files.";
        EXPECT_GE(LayerOf(include.substr(1)), 0)
            << path << " includes " << include << ", which is in no folder of the list of layers";
      } else if (path.ends_with(".h")) {
        EXPECT_TRUE(include.find(".h>") == std::string::npos || path == "base/Vectors.h")
            << path << " includes " << include
            << ", which every file that includes this header then includes, too";
      }
    }
  }
  EXPECT_GT(files, 100);
}

TEST(IncludeDirections, RecordsOfTheBoardIncludeNeitherRulesNorViews) {
  int files = 0;
  for (const fs::directory_entry& entry :
       fs::directory_iterator(fs::path(TANSY_SOURCE_FOLDER) / "game/board/record")) {
    ++files;
    for (const std::string& include : IncludesOf(entry.path()))
      EXPECT_FALSE(include.starts_with("\"game/board/rules/") || include.starts_with("\"game/board/view/"))
          << entry.path().filename() << " includes " << include
          << ". BoardOnScreen has what the records need from the board that is shown.";
  }
  EXPECT_GT(files, 5);
}

}  // namespace
}  // namespace tansy
