#pragma once

#include <optional>
#include <string_view>

namespace tansy {

struct PictureSize {
  int width = 0, height = 0;
};

/// The size that a PNG, JPEG or WebP file claims to have, read without unpacking it. None
/// for anything else.
std::optional<PictureSize> ReadPictureSize(std::string_view bytes);

}  // namespace tansy
