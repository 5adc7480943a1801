#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {
namespace {

namespace fs = std::filesystem;

/// Returns the name of the type whose definition begins on this line, or an empty string if none does.
std::string_view TypeBegunBy(std::string_view line) {
  if (line.ends_with(';') && line.find('{') == std::string_view::npos) return {};
  for (const std::string_view kind : {"enum class ", "enum ", "class ", "struct "}) {
    if (!line.starts_with(kind)) continue;
    line.remove_prefix(kind.size());
    const std::string_view name = line.substr(0, line.find(' '));
    // Specializations of templates and nested types don't count.
    return name.find_first_of("<:") == std::string_view::npos ? name : std::string_view();
  }
  return {};
}

// If two types have the same name, the linker treats them as one type and may call the functions of the wrong
// one, without any error.
TEST(TypeNames, EachNameIsDefinedOncePerNamespace) {
  std::map<std::string, std::string> places;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(TANSY_SOURCE_FOLDER)) {
    if (entry.path().extension() != ".h") continue;
    std::vector<std::string> spaces;
    std::ifstream file(entry.path());
    for (std::string line; std::getline(file, line);) {
      if (line.starts_with("namespace "))
        spaces.push_back(line.substr(10, line.find(" {") - 10) + "::");
      else if (line.starts_with("}  // namespace") && !spaces.empty())
        spaces.pop_back();
      if (TypeBegunBy(line).empty()) continue;
      std::string name;
      for (const std::string& space : spaces) name += space;
      const auto [known, isNew] = places.try_emplace(name.append(TypeBegunBy(line)), entry.path().string());
      EXPECT_TRUE(isNew) << name << " is defined in " << known->second << " and in " << entry.path();
    }
  }
  EXPECT_GT(places.size(), 500u);
}

}  // namespace
}  // namespace tansy
