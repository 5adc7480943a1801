#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "engine/web/WebRequest.h"
#include "game/shell/assets/ResourceItem.h"
#include "toolkit/json/CustomJSONObject.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Loads files that are installed with the app, one after another, and stores their content by name.
/// `GameConfig` and `Assets` load the game's tables and assets instead. Unused by this game.
class ResourceManagerSingleton : public SceneSingleton<ResourceManagerSingleton> {
 public:
  /// Password of the encrypted files: ten letters and digits.
  static inline std::string Password;

  /// Raised for each file, even if it could not be loaded.
  Multicast<const ResourceItem&> ItemLoadComplete;
  /// Raised when all files have been loaded or have failed.
  Multicast<> AllLoadComplete;

  void LoadResources(const std::vector<ResourceItem>& items);
  /// Loads encrypted tables from the folder of the player's A/B test group.
  void LoadConfigs(const std::vector<std::string>& names);

  bool IsResourceLoaded(const std::string& name, ResourceType type) const;
  bool IsConfigLoaded(const std::string& name) const { return IsResourceLoaded(name, ResourceType::Json); }

  // These functions return the loaded content with this name, or an empty value if nothing with this name was
  // loaded. If `remove` is true, the content is also removed from memory.
  std::string GetText(const std::string& name, bool remove = false) { return Take(_texts, name, remove); }
  CustomJSONObject GetJson(const std::string& name, bool remove = false) {
    return Take(_jsons, name, remove);
  }
  CustomJSONObject GetConfig(const std::string& name, bool remove = false) { return GetJson(name, remove); }
  std::string GetBytes(const std::string& name, bool remove = false) { return Take(_bins, name, remove); }
  std::shared_ptr<Texture> GetTexture(const std::string& name, bool remove = false) {
    return Take(_textures, name, remove);
  }
  /// Always returns null, since no file contains a template.
  Ref<SceneObject> GetTemplate(const std::string& /*name*/, bool /*remove*/ = false) { return {}; }

  static std::string streamingAssetsURL();
  void OnFrame() override;

 private:
  template <class T>
  static T Take(OrderedMap<std::string, T>& store, const std::string& name, bool remove) {
    const T* const found = store.Find(name);
    if (!found) return {};
    const T value = *found;
    if (remove) store.Remove(name);
    return value;
  }
  void BeginNext();
  void Store(const ResourceItem& item, const WebRequest& answer);

  OrderedMap<std::string, std::string> _texts;
  OrderedMap<std::string, CustomJSONObject> _jsons;
  OrderedMap<std::string, std::string> _bins;
  OrderedMap<std::string, std::shared_ptr<Texture>> _textures;
  std::deque<ResourceItem> _waitingItems;
  /// The file that is being loaded.
  std::optional<ResourceItem> _loadingItem;
  std::shared_ptr<WebRequest> _loader;
};

}  // namespace tansy
