#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Json.h"

namespace tansy {

/// All assets by key: the files in the folders of the content folder, and the entries of its item lists.
class Catalogue {
 public:
  struct Entry {
    /// The full key: "Assets/pictures/ui/Coin.png".
    std::string key;
    /// Path of the file, relative to the content folder. For an item, the path of its item list.
    std::string file;
    /// The ending of the key, such as ".png" or ".prefab". For items, it is ".item", although their keys end
    /// in ".prefab".
    std::string ending;
    /// The item's description in its item list; null for all other assets.
    Json line;
    /// Position of the asset's name within `key`: its first character, and the position after its last.
    size_t name = 0, nameEnd = 0;
    /// Index of the previous entry with the same name; -1 if there is none.
    int previous = -1;

    std::string_view Name() const { return std::string_view(key).substr(name, nameEnd - name); }
  };

  /// Returns the catalogue of the content folder. It is read at the first call in each game session.
  static const Catalogue& OfRun();
  Catalogue();

  /// Finds an entry by its key, which may lack its first folders and its ending, such as "ui/Coin" or "Coin".
  /// `endings` limits the result to entries with one of these endings, separated by spaces; if it is empty,
  /// any ending fits. If several entries fit, templates are preferred, then the entry whose file path comes
  /// last in the alphabet.
  const Entry* Find(std::string_view key, std::string_view endings = "") const;
  const std::vector<std::string>& Keys() const { return keys_; }

 private:
  void Add(std::string path, std::string file, std::string ending, Json line = {});
  void AddItems(const std::string& file);
  /// Finds an entry by its key without the ending. `ending` is the ending that the caller's key has, or
  /// empty. `endings` lists the allowed endings, as for `Find`.
  const Entry* Search(std::string_view path, std::string_view ending, std::string_view endings) const;

  std::vector<Entry> entries_;
  std::vector<std::string> keys_;
  std::unordered_map<std::string, int> lastOfName_;
};

}  // namespace tansy
