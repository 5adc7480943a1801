// Packs the configuration tables in FOLDER into the single file DOCUMENT, which ships with the game.
// Usage: tansy-pack FOLDER DOCUMENT

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>

#include "base/Json.h"
#include "base/JsonComments.h"

using namespace tansy;

namespace {

Json Read(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  std::string text{std::istreambuf_iterator<char>(stream), {}};
  // The iterators read the buffer directly and don't mark the stream as failed at its end, so this
  // catches a file that couldn't be opened.
  if (!stream) throw Error("it can't be read");
  BlankComments(text);
  return Json::Parse(text);
}

}  // namespace

// Returns 2 for a wrong number of arguments and 1 if a table or the target fails. All tables are
// read before the target is opened, so a bad table leaves it as it was.
int main(int count, char** arguments) {
  if (count != 3) return 2;
  const std::filesystem::path folder = arguments[1], target = arguments[2];
  std::vector<std::filesystem::path> files;
  for (const auto& entry : std::filesystem::directory_iterator(folder))
    if (entry.path().extension() == ".json") files.push_back(entry.path());
  // The directory lists its entries in no fixed order. Sorting makes the result repeatable.
  std::sort(files.begin(), files.end());

  Json document = Json::Object();
  for (const std::filesystem::path& file : files) {
    try {
      const Json json = Read(file);
      // `Shop.json` would become the member "Shop", but the members of `Document.json` go directly
      // to the top level.
      if (file.stem() != "Document")
        document.Set(file.stem().string(), json);
      else
        for (const JsonMember& member : json.Members()) document.Set(member.name, member.value);
    } catch (const Error& error) {
      std::cerr << file.string() << ": " << error.Message() << '\n';
      return 1;
    }
  }
  std::filesystem::create_directories(target.parent_path());
  std::ofstream written(target, std::ios::binary);
  // Flushing now makes a failed write show in the stream before it is tested.
  written << document.Text() << '\n' << std::flush;
  if (written) return 0;
  std::cerr << target.string() << " can't be written\n";
  return 1;
}
