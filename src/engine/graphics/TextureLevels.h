#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/Vectors.h"

namespace tansy {

class Texture;

/// A part of a texture, in texels from its lower left.
struct TexelArea {
  int left = 0, low = 0, width = 0, height = 0;
  friend bool operator==(const TexelArea&, const TexelArea&) = default;
};

/// A part of a texture as painters read it, at one of the sizes at which it is drawn:
/// colours multiplied by alpha, row 0 the lowest. It has no pixels until it was made.
struct TextureLevel {
  TexelArea area;
  /// How many steps smaller than the area it is or, below 0, larger.
  int stepsAcross = 0, stepsUp = 0;
  int width = 0, height = 0;
  bool isOpaque = true;
  /// Some colours outshine their alpha: what lies below grows lighter there.
  bool isShining = false;
  std::vector<uint32_t> pixels;

  size_t Size() const { return static_cast<size_t>(width) * static_cast<size_t>(height); }
};

/// Which level of a texture serves a size: a moment's picture does with one that is a little larger
/// if that is there already.
enum class LevelFit { Own, Near };

/// The levels of one texture, each made for the frame that first needs it. A careful filter brings a
/// picture close to the size at which it is seen, so that painters need only mix
/// neighbouring pixels. Each part is filtered by itself: what lies beside it in the texture
/// never shines through. Width and height go by steps of their own, since pictures are also
/// stretched.
class TextureLevels {
 public:
  /// `scale` tells how many pixels a texel takes along the width and the height. Whoever reads a level
  /// has it made first.
  std::shared_ptr<TextureLevel> For(const Texture& texture, const TexelArea& area, Vec2 scale,
                                    LevelFit fit = LevelFit::Own);
  /// Gives a level its pixels, unless it has them. Levels of different textures can be made side by side.
  void Make(const Texture& texture, TextureLevel& level);

 private:
  std::shared_ptr<TextureLevel> At(const Texture& texture, const TexelArea& area, int stepsAcross,
                                   int stepsUp);

  /// Those used last come first.
  std::vector<std::shared_ptr<TextureLevel>> levels_;
  uint32_t version_ = 0;
};

}  // namespace tansy
