#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/graphics/Texture.h"

namespace tansy {

/// A texture as the painter samples it: premultiplied, at its own size and at
/// every halving of it, row 0 the lowest.
struct MipMap {
  struct Level {
    int width = 0, height = 0;
    std::vector<uint32_t> pixels;
  };
  std::vector<Level> levels;
  uint32_t version = 0;
  bool isOpaque = false;
  std::weak_ptr<const Texture> texture;
};

/// The mip maps of all textures in use. Made when a texture is first drawn or has
/// changed, dropped with the texture.
class MipMaps {
 public:
  const MipMap& Of(const std::shared_ptr<const Texture>& texture);
  /// Forgets what belongs to textures that are gone.
  void Clean();

 private:
  std::unordered_map<uint64_t, std::unique_ptr<MipMap>> maps_;
};

}  // namespace tansy
