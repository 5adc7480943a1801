#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/graphics/Sprite.h"
#include "engine/routines/Routine.h"

namespace tansy::Osprey::Common {

/// Loads pictures from the web and caches each download as a file.
class RemoteTextureSystem {
 public:
  using Loaded = std::function<void(std::shared_ptr<Texture>)>;
  using Call = std::function<void()>;

  static bool HasTextureCache(const std::string& uri);
  /// Loads a picture from its cached file, or downloads it if it isn't cached. Calls neither callback if
  /// `uri` can't be requested, for example because it is empty.
  static void LoadTextureAsync(const std::string& uri, const Loaded& finishCB, const Call& failCB = nullptr);
  /// Downloads a picture even if it is cached, and caches it, so that it can be shown later.
  static void DownloadTextureAsync(const std::string& uri, Call successCB, Call failCB = nullptr);
  /// Loads a picture from a URL, or a cached file from its full path. If `uri` is neither a URL nor a full
  /// path, no callback is called. If `saveLocal` is true, the loaded picture is cached.
  static Routine Routine_LoadTexture(std::string uri, Loaded successCB, Call failCB, bool saveLocal);
  /// Writes a picture to the cache. If that fails, the picture is downloaded again the next time.
  static void SaveTextureToLocal(const std::string& localPath, const std::string& bytes);
  /// Returns a sprite with its pivot at the lower left, or nullptr without a texture.
  static std::shared_ptr<Sprite> Texture2DToSprite(std::shared_ptr<const Texture> texture);
};

}  // namespace tansy::Osprey::Common
