#include "sdk/foundation/assets/RemoteTextureSystem.h"

#include "base/Utf.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/web/WebRequest.h"
#include "sdk/foundation/assets/SystemHostEvent.h"

namespace tansy::Osprey::Common {

namespace {

/// The folder of the cached pictures, with a subfolder for each host.
constexpr const char* CacheFolder = "pictures";

/// Returns the path of the cached file for a URL, in the subfolder of its host. Returns nullopt if the URL
/// doesn't name a file on a host, or if the path would lead out of the cache.
std::optional<std::string> CachePath(const std::string& uri) {
  const size_t schemeEnd = std::min(uri.find("://"), uri.size());
  std::string name = ToLower(uri.substr(0, schemeEnd)) + uri.substr(schemeEnd);
  name = ReplaceAll(ReplaceAll(name, "https://", ""), "http://", "");
  const size_t hostEnd = name.find('/');
  if (hostEnd == std::string::npos || name.find_first_not_of('.') >= hostEnd) return {};
  return Files::PathInside(Folders::Persistent(), std::string(CacheFolder) + "/" + name);
}

/// Returns whether a real picture was loaded. A texture of 8 by 8 pixels doesn't count: it is the placeholder
/// for a missing picture.
bool IsPicture(const std::shared_ptr<Texture>& texture) {
  return texture && (texture->Width() != 8 || texture->Height() != 8);
}

}  // namespace

bool RemoteTextureSystem::HasTextureCache(const std::string& uri) {
  const std::optional<std::string> path = CachePath(uri);
  return path && Files::Exists(*path);
}

void RemoteTextureSystem::LoadTextureAsync(const std::string& uri, const Loaded& finishCB,
                                           const Call& failCB) {
  const auto load = [](const std::string& from, const Loaded& finish, const Call& fail, bool saveLocal) {
    SystemHostEvent::Instance()->Start(Routine_LoadTexture(from, finish, fail, saveLocal));
  };
  if (!HasTextureCache(uri)) return load(uri, finishCB, failCB, true);
  // Loads the cached file. If the file is damaged, the picture is downloaded again, and replaces the file.
  load(
      *CachePath(uri), finishCB, [=] { load(uri, finishCB, failCB, true); }, false);
}

void RemoteTextureSystem::DownloadTextureAsync(const std::string& uri, Call successCB, Call failCB) {
  const Loaded loaded = [successCB = std::move(successCB)](const std::shared_ptr<Texture>&) {
    if (successCB) successCB();
  };
  SystemHostEvent::Instance()->Start(Routine_LoadTexture(uri, loaded, std::move(failCB), true));
}

Routine RemoteTextureSystem::Routine_LoadTexture(std::string uri, Loaded successCB, Call failCB,
                                                 bool saveLocal) {
  if (!WebRequest::IsAddress(uri)) co_return;
  const std::shared_ptr<WebRequest> request = WebRequest::Get(uri);
  co_await request;
  const std::shared_ptr<Texture> texture = request->Succeeded() ? request->DecodeTexture() : nullptr;
  if (!IsPicture(texture)) {
    if (failCB) failCB();
    co_return;
  }
  const std::optional<std::string> path = saveLocal ? CachePath(uri) : std::nullopt;
  if (path) SaveTextureToLocal(*path, request->Bytes());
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
