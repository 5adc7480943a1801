/*
 * Keeps, for each texture id, a chain of ever smaller premultiplied copies for the painter to
 * sample. Of looks up the entry and has Fill build it anew if it is missing or the texture's
 * version has changed. The entry holds the texture only weakly, and Clean removes entries whose
 * texture is gone.
 */
#include "engine/graphics/MipMaps.h"

#include <algorithm>

#include "engine/graphics/PixelMath.h"

namespace tansy {

namespace {

void Fill(MipMap& map, const Texture& texture) {
  map.levels.clear();
  map.isOpaque = true;
  MipMap::Level first{texture.Width(), texture.Height(), {}};
  first.pixels.reserve(static_cast<size_t>(first.width) * static_cast<size_t>(first.height));
  for (int y = 0; y < first.height; ++y)
    for (const Pixel* pixel = texture.Row(y); pixel != texture.Row(y) + first.width; ++pixel) {
      // Multiplying by alpha before the levels are averaged keeps nearly transparent texels from
      // bleeding their colour into the smaller copies.
      const uint32_t share = pixels::ToShare256(pixel->a);
      const auto part = [share](uint8_t value) { return value * share >> 8; };
      first.pixels.push_back(uint32_t{pixel->a} << 24 | part(pixel->r) << 16 | part(pixel->g) << 8 | part(pixel->b));
      map.isOpaque &= pixel->a == 255;
    }
  map.levels.push_back(std::move(first));
  while (map.levels.back().width > 1 || map.levels.back().height > 1) {
    const MipMap::Level& above = map.levels.back();
    // Sizes round down but stay at least 1: 5 by 1 becomes 2 by 1, then 1 by 1.
    MipMap::Level half{std::max(above.width / 2, 1), std::max(above.height / 2, 1), {}};
    half.pixels.resize(static_cast<size_t>(half.width) * static_cast<size_t>(half.height));
    for (int y = 0; y < half.height; ++y)
      for (int x = 0; x < half.width; ++x) {
        const auto at = [&above](int column, int row) {
          return above.pixels[static_cast<size_t>(std::min(row, above.height - 1)) * static_cast<size_t>(above.width) +
                              static_cast<size_t>(std::min(column, above.width - 1))];
        };
        uint32_t mixed = 0;
        const uint32_t four[] = {at(2 * x, 2 * y), at(2 * x + 1, 2 * y), at(2 * x, 2 * y + 1), at(2 * x + 1, 2 * y + 1)};
        for (int shift = 0; shift < 32; shift += 8) {
          // Starting at 2 rounds to the nearest: 1, 1, 0 and 0 give 4 / 4 = 1 instead of 0.
          uint32_t sum = 2;
          for (const uint32_t pixel : four) sum += pixel >> shift & 255;
          mixed |= sum / 4 << shift;
        }
        half.pixels[static_cast<size_t>(y) * static_cast<size_t>(half.width) + static_cast<size_t>(x)] = mixed;
      }
    map.levels.push_back(std::move(half));
  }
}

}  // namespace

const MipMap& MipMaps::Of(const std::shared_ptr<const Texture>& texture) {
  std::unique_ptr<MipMap>& map = maps_[texture->Id()];
  if (map && map->version == texture->Version()) return *map;
  if (!map) map = std::make_unique<MipMap>();
  // A refill happens in place, so references returned earlier for this texture then show the new
  // pixels.
  map->texture = texture;
  map->version = texture->Version();
  Fill(*map, *texture);
  return *map;
}

void MipMaps::Clean() {
  std::erase_if(maps_, [](const auto& entry) { return entry.second->texture.expired(); });
}

}  // namespace tansy
