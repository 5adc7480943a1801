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

  static bool HasTextureCache(const std::string& uri);
  /// From the kept file when there is one. An empty address calls nobody.
  static void LoadTextureAsync(const std::string& uri, Loaded finishCB, Call failCB = nullptr);
  /// Always from the web, for showing it later.
  static void DownloadTextureAsync(const std::string& uri, Call successCB, Call failCB = nullptr);
  /// With its pivot at the lower left; none for no texture.
  static std::shared_ptr<Sprite> Texture2DToSprite(std::shared_ptr<const Texture> texture);

 private:
  static Routine Routine_LoadTexture(std::string uri, Loaded successCB, Call failCB, bool fromCache);
  static void SaveTextureToLocal(const std::string& localPath, const std::string& bytes);
};

}  // namespace tansy::Osprey::Common
