#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/graphics/Sprite.h"
#include "engine/routines/Routine.h"

namespace tansy::Osprey::Common {

/// Pictures from the web, kept as files once they were downloaded.
class RemoteTextureSystem {
 public:
  using Loaded = std::function<void(std::shared_ptr<Texture>)>;
  using Call = std::function<void()>;

  /// Seconds after which a download counts as failed.
  static inline float LongestDownload = 30;

  static bool HasTextureCache(const std::string& uri);
  /// From the kept file when there is one. An empty address calls nobody.
  static void LoadTextureAsync(const std::string& uri, const Loaded& finishCB, const Call& failCB = nullptr);
  /// Always from the web, for showing it later.
  static void DownloadTextureAsync(const std::string& uri, Call successCB, Call failCB = nullptr);
  /// Also takes the full path of a kept file. What is no address calls nobody.
  static Routine Routine_LoadTexture(std::string uri, Loaded successCB, Call failCB, bool saveLocal);
  /// A file that can't be written is left out; the picture is then fetched again.
  static void SaveTextureToLocal(const std::string& localPath, const std::string& bytes);
  /// Deletes the kept files that this run has read or written. They are fetched again when they are needed.
  static void DeleteTextureCache();
  /// With its pivot at the lower left; none for no texture.
  static std::shared_ptr<Sprite> Texture2DToSprite(std::shared_ptr<const Texture> texture);
};

}  // namespace tansy::Osprey::Common
