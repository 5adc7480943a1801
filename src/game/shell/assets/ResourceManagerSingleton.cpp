/*
 * Works through a queue of files, one request at a time. `LoadResources` and `LoadConfigs` only
 * append to `_waitingItems`; `OnFrame` starts the next request, polls it, and passes a finished
 * answer to `Store`, which files the content in the map of its type. `_loadingItem` and `_loader`
 * belong together: both are set while a request is running, and both are cleared before its result
 * is handled.
 */
#include "game/shell/assets/ResourceManagerSingleton.h"

#include "base/Guard.h"
#include "engine/files/Folders.h"
#include "game/shell/tables/GameConfig.h"
#include "toolkit/crypto/Crypter.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

COMPONENT(ResourceManagerSingleton)

std::string ResourceManagerSingleton::streamingAssetsURL() { return Folders::Shipped() + "/"; }

void ResourceManagerSingleton::LoadResources(const std::vector<ResourceItem>& items) {
  _waitingItems.insert(_waitingItems.end(), items.begin(), items.end());
}

void ResourceManagerSingleton::LoadConfigs(const std::vector<std::string>& names) {
  const int group = GameConfig::Instance()->groupID();
  // Group 2 reads from "config2/", while group 0 or a negative group reads from "config/".
  const std::string folder = streamingAssetsURL() + "config" + (group > 0 ? std::to_string(group) : "") + "/";
  for (const std::string& name : names)
    _waitingItems.push_back({name, ResourceType::Json, folder + name + ".conf", true});
}

bool ResourceManagerSingleton::IsResourceLoaded(const std::string& name, ResourceType type) const {
  switch (type) {
    case ResourceType::Text:
      return _texts.Has(name);
    case ResourceType::Json:
      return _jsons.Has(name);
    case ResourceType::Bin:
      return _bins.Has(name);
    case ResourceType::Texture:
      return _textures.Has(name);
    default:
      return false;
  }
}

void ResourceManagerSingleton::BeginNext() {
  // Keeps the running request: a second one would overwrite `_loader` and lose its answer.
  if (_loadingItem || _waitingItems.empty()) return;
  _loadingItem = _waitingItems.front();
  _waitingItems.pop_front();
  _loader = WebRequest::Get(_loadingItem->url);
}

void ResourceManagerSingleton::OnFrame() {
  BeginNext();
  if (!_loadingItem || !_loader->IsDone()) return;
  // Empties `_loadingItem` first, because `BeginNext` below starts nothing while it is set.
  const ResourceItem item = *std::exchange(_loadingItem, std::nullopt);
  const std::shared_ptr<WebRequest> answer = std::move(_loader);
  // Reading fails if the file was encrypted with another password. Log the error and continue with the next
  // file.
  if (answer->Succeeded()) RunGuarded("Reading " + item.url, [&] { Store(item, *answer); });
  ItemLoadComplete.Raise(item);
  // Runs after the handlers of `ItemLoadComplete`, so files that a handler adds are loaded before
  // `AllLoadComplete` is raised.
  BeginNext();
  if (!_loadingItem) AllLoadComplete.Raise();
}

void ResourceManagerSingleton::Store(const ResourceItem& item, const WebRequest& answer) {
  const auto plain = [&](const std::string& whole) {
    // Encrypted content is decrypted from the raw bytes of the answer, and `whole` is ignored.
    return item.isEncrypted ? Crypter::DecryptToString(answer.Bytes(), Password) : whole;
  };
  switch (item.type) {
    case ResourceType::Text:
      return _texts.Set(item.name, plain(answer.Text()));
    case ResourceType::Json:
      return _jsons.Set(item.name, CustomJSON::Deserialize(plain(answer.Text()), true));
    case ResourceType::Bin:
      return _bins.Set(item.name, plain(answer.Bytes()));
    case ResourceType::Texture:
      return _textures.Set(item.name, answer.DecodeTexture());
    case ResourceType::Template:
      break;
  }
}

}  // namespace tansy
