#include "sdk/foundation/assets/RemoteTextureSystem.h"

#include "base/Utf.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/web/WebRequest.h"
#include "sdk/foundation/assets/SystemHostEvent.h"

namespace tansy::Osprey::Common {

namespace {

constexpr int LongestDownload = 30;

/// The file of an address, below a folder named like its host. None for an
/// address that would lead out of the persistent folder.
std::optional<std::string> CachePath(const std::string& uri) {
  return Files::Inside(Folders::Persistent(), ReplaceAll(ReplaceAll(uri, "https://", ""), "http://", ""));
}

}  // namespace

bool RemoteTextureSystem::HasTextureCache(const std::string& uri) {
  const std::optional<std::string> path = CachePath(uri);
  return path && Files::Exists(*path);
}

void RemoteTextureSystem::LoadTextureAsync(const std::string& uri, Loaded finishCB, Call failCB) {
  if (!uri.empty()) SystemHostEvent::Instance()->Start(Routine_LoadTexture(uri, std::move(finishCB), std::move(failCB), HasTextureCache(uri)));
}

void RemoteTextureSystem::DownloadTextureAsync(const std::string& uri, Call successCB, Call failCB) {
  if (uri.empty()) return;
  const Loaded loaded = [successCB = std::move(successCB)](const std::shared_ptr<Texture>&) {
    if (successCB) successCB();
  };
  SystemHostEvent::Instance()->Start(Routine_LoadTexture(uri, loaded, std::move(failCB), false));
}

Routine RemoteTextureSystem::Routine_LoadTexture(std::string uri, Loaded successCB, Call failCB, bool fromCache) {
  if (fromCache) {
    co_await NextFrame();
    const std::optional<std::string> kept = Files::Read(CachePath(uri).value_or(""));
    if (const std::shared_ptr<Texture> texture = kept ? Texture::Decode(*kept) : nullptr) {
      if (successCB) successCB(texture);
      co_return;
    }
    // What was kept is damaged: it is fetched anew and replaced.
  }
  const std::shared_ptr<WebRequest> request = WebRequest::Get(uri, {.timeout = LongestDownload});
  co_await request;
  const std::shared_ptr<Texture> texture = request->Succeeded() ? request->DecodeTexture() : nullptr;
  if (!texture) {
    if (failCB) failCB();
    co_return;
  }
  if (const std::optional<std::string> path = CachePath(uri)) SaveTextureToLocal(*path, request->Bytes());
  if (successCB) successCB(texture);
}

void RemoteTextureSystem::SaveTextureToLocal(const std::string& localPath, const std::string& bytes) {
  if (!bytes.empty() && Files::MakeFolder(Files::FolderOf(localPath))) Files::Write(localPath, bytes);
}

std::shared_ptr<Sprite> RemoteTextureSystem::Texture2DToSprite(std::shared_ptr<const Texture> texture) {
  if (!texture) return nullptr;
  std::shared_ptr<Sprite> sprite = Sprite::Whole(std::move(texture));
  sprite->pivot = {0, 0};
  return sprite;
}

}  // namespace tansy::Osprey::Common
