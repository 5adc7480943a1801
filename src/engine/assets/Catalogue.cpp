#include "engine/assets/Catalogue.h"

#include <algorithm>

#include "base/Log.h"
#include "base/RunState.h"
#include "engine/assets/ContentJson.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace tansy {

namespace {

constexpr std::string_view Root = "Assets/";
constexpr std::string_view TemplateEnding = ".prefab", ItemEnding = ".item";

/// Folders whose files all end in ".json". The keys of their assets do not end in ".json", but in the ending
/// that is given here for the folder.
constexpr std::pair<std::string_view, std::string_view> EndingsOfFolders[] = {{"templates/", TemplateEnding},
                                                                              {"scenes/", ".scene"},
                                                                              {"atlases/", ".spriteatlas"},
                                                                              {"items/", ItemEnding}};
/// Folders that hold no assets. The code that needs their files reads them by path or by name.
constexpr std::string_view NoAssets[] = {"shipped/", "device/", "tables/", "texts/"};

std::string EndingOf(const std::string& file) {
  for (const std::string_view folder : NoAssets)
    if (file.starts_with(folder)) return "";
  const size_t dot = file.rfind('.');
  if (dot == std::string::npos || file.find('/') == std::string::npos ||
      file.find('/', dot) != std::string::npos)
    return "";
  for (const auto& [folder, ending] : EndingsOfFolders)
    if (file.starts_with(folder)) return file.ends_with(".json") ? std::string(ending) : "";
  return file.substr(dot);
}

/// Converts `Entry::ending` to the ending of the asset's key. The two differ only for items, whose keys end
/// like those of templates.
std::string_view ShownEnding(std::string_view ending) {
  return ending == ItemEnding ? TemplateEnding : ending;
}

/// Whether the space-separated list contains the ending. An empty list contains every ending.
bool Has(std::string_view list, std::string_view ending) {
  for (size_t at = 0; (at = list.find(ending, at)) != std::string_view::npos; at += ending.size())
    if (at + ending.size() == list.size() || list[at + ending.size()] == ' ') return true;
  return list.empty();
}

RunState<Catalogue> Current;

}  // namespace

const Catalogue& Catalogue::OfRun() { return *Current; }

Catalogue::Catalogue() {
  const std::vector<std::string> files = Files::List(Folders::Data());
  entries_.reserve(files.size());
  for (size_t i = 0; i < files.size(); ++i) {
    // A file such as "Panel.png.json" is no asset of its own: it only holds details of the picture
    // "Panel.png".
    if (i > 0 && files[i] == files[i - 1] + ".json") continue;
    const std::string ending = EndingOf(files[i]);
    if (ending == ItemEnding)
      AddItems(files[i]);
    else if (!ending.empty())
      Add(files[i].substr(0, files[i].rfind('.')), files[i], ending);
  }
  keys_.reserve(entries_.size());
  for (const Entry& entry : entries_) keys_.push_back(entry.key);
  std::sort(keys_.begin(), keys_.end());
}

void Catalogue::AddItems(const std::string& file) {
  const Json items = ReadContent(file);
  if (!items.IsObject()) {
    Log::Warning("[Content] " + file + ": an object with a line for each item is expected");
    return;
  }
  for (const JsonMember& item : items.Members())
    Add("items/" + item.name, file, std::string(ItemEnding), item.value);
}

void Catalogue::Add(std::string path, std::string file, std::string ending, Json line) {
  Entry entry{std::string(Root) + path, std::move(file), std::move(ending), std::move(line)};
  entry.name = entry.key.rfind('/') + 1;
  entry.nameEnd = entry.key.size();
  entry.key += ShownEnding(entry.ending);
  const int index = static_cast<int>(entries_.size());
  const auto [last, isNew] = lastOfName_.try_emplace(std::string(entry.Name()), index);
  if (!isNew) entry.previous = std::exchange(last->second, index);
  entries_.push_back(std::move(entry));
}

const Catalogue::Entry* Catalogue::Find(std::string_view key, std::string_view endings) const {
  if (const Entry* const entry = Search(key, "", endings)) return entry;
  const size_t dot = key.rfind('.');
  return dot == std::string_view::npos ? nullptr : Search(key.substr(0, dot), key.substr(dot), endings);
}

const Catalogue::Entry* Catalogue::Search(std::string_view path, std::string_view ending,
                                          std::string_view endings) const {
  const auto last = lastOfName_.find(std::string(path.substr(path.rfind('/') + 1)));
  const Entry* found = nullptr;
  for (int i = last == lastOfName_.end() ? -1 : last->second; i >= 0;
       i = entries_[static_cast<size_t>(i)].previous) {
    const Entry& entry = entries_[static_cast<size_t>(i)];
    const std::string_view whole = std::string_view(entry.key).substr(0, entry.nameEnd);
    const bool fits = whole.ends_with(path) &&
                      (whole.size() == path.size() || whole[whole.size() - path.size() - 1] == '/') &&
                      (ending.empty() || ShownEnding(entry.ending) == ending) && Has(endings, entry.ending);
    if (fits && entry.ending == TemplateEnding) return &entry;
    if (fits && !found) found = &entry;
  }
  return found;
}

}  // namespace tansy
