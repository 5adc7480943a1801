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

  /// Seconds after which a download counts as failed.
  static inline float LongestDownload = 30;

  static bool HasTextureCache(const std::string& uri);
  /// Loads from the cached file if there is one. Calls neither callback if `uri` is not an address.
  static void LoadTextureAsync(const std::string& uri, const Loaded& finishCB, const Call& failCB = nullptr);
  /// Downloads the picture in any case and caches it, so that it can be shown later.
  static void DownloadTextureAsync(const std::string& uri, Call successCB, Call failCB = nullptr);
  /// Takes an address or the full path of a cached file. Calls neither callback if `uri` is something else.
  static Routine Routine_LoadTexture(std::string uri, Loaded successCB, Call failCB, bool saveLocal);
  /// If the file can't be written, the picture is downloaded again the next time.
  static void SaveTextureToLocal(const std::string& localPath, const std::string& bytes);
  /// Deletes all cached files. The pictures are downloaded again when they are needed.
  static void DeleteTextureCache();
  /// Returns a sprite with its pivot at the lower left, or nullptr without a texture.
  static std::shared_ptr<Sprite> Texture2DToSprite(std::shared_ptr<const Texture> texture);
};

}  // namespace tansy::Osprey::Common
