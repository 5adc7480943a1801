#include "engine/graphics/ForeignPicture.h"

#include "engine/graphics/PictureSize.h"
#include "engine/graphics/Png.h"
#include "engine/graphics/Texture.h"

namespace tansy {

std::shared_ptr<Texture> DecodeForeignPicture(std::string_view bytes) {
  constexpr int64_t MostPixels = 2048 * 2048;
  const std::optional<PictureSize> size = ReadPictureSize(bytes);
  if (!size || int64_t{size->width} * size->height > MostPixels) return nullptr;
  // Refuse PNG files that unpack to more data than their picture can need: 8 bytes per pixel, and one more
  // byte per row, so never more than 9 bytes per pixel.
  const size_t mostBytes = size_t{9} * static_cast<size_t>(size->width) * static_cast<size_t>(size->height);
  if (size->kind == PictureKind::Png && !PngUnpacksTo(bytes, mostBytes)) return nullptr;
  return Texture::Decode(bytes);
}

}  // namespace tansy
