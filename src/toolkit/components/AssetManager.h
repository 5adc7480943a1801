#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>

#include "base/RunState.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Material.h"

namespace tansy {

/// Small things that many objects can share.
class AssetManager {
 public:
  /// 4 x 4 pixels of one colour, the same texture for the same colour.
  static std::shared_ptr<const Texture> GetSmallTexture(Color c);
  static std::shared_ptr<Material> spritesDefaultMaterial() { return Material::SpriteDefault(); }
  /// The address of a file that ships with the game.
  static std::string GetFileURL(const std::string& filePath);

 private:
  static inline RunState<std::map<std::array<float, 4>, std::shared_ptr<const Texture>>> _smallTextures;
};

}  // namespace tansy
