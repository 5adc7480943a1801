#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "engine/assets/AssetHandle.h"

namespace tansy {

/// An asset bundle that must stay loaded while it has tags. Each user of the bundle adds a tag, and removes
/// the tag when the bundle is no longer needed. Unused by this game.
class LoadedAssetBundle {
 public:
  LoadedAssetBundle(std::string name, AssetHandle bundle, const std::string& tag = "")
      : _name(std::move(name)), _bundle(std::move(bundle)) {
    AddTag(tag);
  }

  const std::string& name() const { return _name; }
  const AssetHandle& bundle() const { return _bundle; }
  bool unloadable() const { return _tags.Count() == 0; }

  void AddTag(const std::string& tag) {
    if (!tag.empty()) _tags.Add(tag);
  }
  /// Removes a tag. Returns whether the bundle had the tag.
  bool RemoveTag(const std::string& tag) { return _tags.Remove(tag); }

 private:
  std::string _name;
  AssetHandle _bundle;
  OrderedSet<std::string> _tags;
};

}  // namespace tansy
