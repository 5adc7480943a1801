#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Json.h"

namespace tansy {

/// The list that every key looks up: the files in the folders of the content folder,
/// and the lines of its item lists.
class Catalogue {
 public:
  struct Entry {
    /// "Assets/pictures/ui/Coin.png"
    std::string key;
    /// From the content folder on; for an item the list that it stands in.
    std::string file;
    /// As AssetTraits name it: ".png", ".prefab", ".item".
    std::string ending;
    /// What the item list says.
    Json line;
    /// Where the name stands in the key.
    size_t name = 0, nameEnd = 0;
    /// The entry before this one that has the same name.
    int previous = -1;

    std::string_view Name() const { return std::string_view(key).substr(name, nameEnd - name); }
  };

  /// That of the run, read from the content folder when it is first asked for.
  static const Catalogue& OfRun();
  Catalogue();

  /// By any form of its key, and only one that has one of these endings; without any
  /// given all do. Of several a template comes first, then the last one.
  const Entry* Find(std::string_view key, std::string_view endings = "") const;
  const std::vector<std::string>& Keys() const { return keys_; }

 private:
  void Add(std::string path, std::string file, std::string ending, Json line = {});
  void AddItems(const std::string& file);
  /// `ending` is the one that the key has behind its name.
  const Entry* Search(std::string_view path, std::string_view ending, std::string_view endings) const;

  std::vector<Entry> entries_;
  std::vector<std::string> keys_;
  std::unordered_map<std::string, int> lastOfName_;
};

}  // namespace tansy
