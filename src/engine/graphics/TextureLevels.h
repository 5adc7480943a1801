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

/// A part of a texture in one of the sizes at which it is drawn. Colours are multiplied by alpha,
/// and row 0 is the lowest. `pixels` is empty until TextureLevels::MakePixels has filled it.
struct TextureLevel {
  TexelArea area;
  /// Number of steps by which the level is smaller than `area`, along the width and the height; negative if
  /// it is larger. Four steps halve a length.
  int stepsAcross = 0, stepsUp = 0;
  int width = 0, height = 0;
  bool isOpaque = true;
  /// Whether any channel exceeds its alpha. Where such pixels are drawn, the colours below get lighter.
  bool isShining = false;
  std::vector<uint32_t> pixels;

  size_t Size() const { return static_cast<size_t>(width) * static_cast<size_t>(height); }
};

/// Which level, or resized copy of a texture, to use for a size on the screen. `Own`: the level that is made
/// for this size. `Near`: a slightly larger one if it exists already, for frames that are shown only for a
/// moment.
enum class LevelFit { Own, Near };

/// The resized copies, called levels, of a texture. Each is made when a frame first needs it, almost in the
/// size that it has on the screen, so that painters only have to mix neighbouring pixels. Each part of a
/// texture is resized separately, so that the texels around it are never visible. Width and height have
/// separate steps, because pictures may be stretched.
class TextureLevels {
 public:
  /// Returns the level for a part of the texture at this `scale`, given as pixels per texel along the width
  /// and the height. The level may have no pixels yet: call Make before reading it.
  std::shared_ptr<TextureLevel> For(const Texture& texture, const TexelArea& area, Vec2 scale,
                                    LevelFit fit = LevelFit::Own);
  /// Makes the pixels of a level if it has none yet. Levels of different textures can be made in parallel.
  void MakePixels(const Texture& texture, TextureLevel& level);

 private:
  std::shared_ptr<TextureLevel> FindOrAddLevel(const Texture& texture, const TexelArea& area, int stepsAcross,
                                               int stepsUp);

  /// The levels that exist, with the most recently used one first.
  std::vector<std::shared_ptr<TextureLevel>> levels_;
  uint32_t version_ = 0;
};

}  // namespace tansy
