#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>

#include "base/RunState.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Material.h"

namespace tansy {

/// Small assets that many objects share.
class AssetManager {
 public:
  /// Returns a texture of 4 x 4 pixels in one colour. Calls with the same colour return the same texture.
  static std::shared_ptr<const Texture> GetSmallTexture(Color c);
  static std::shared_ptr<Material> spritesDefaultMaterial() { return Material::SpriteDefault(); }
  /// Returns the path as a URL that begins with "file://". A path inside an Android package already begins
  /// with "jar:file://" and keeps that. Unused by this game.
  static std::string GetFileURL(const std::string& filePath);

 private:
  static inline RunState<std::map<std::array<float, 4>, std::shared_ptr<const Texture>>> _smallTextures;
};

}  // namespace tansy
