#pragma once

#include <optional>
#include <string_view>

namespace tansy {

enum class PictureKind { Png, Jpeg, WebP };

struct PictureSize {
  int width = 0, height = 0;
  PictureKind kind = PictureKind::Png;
};

/// Reads the size that a PNG, JPEG or WebP file claims to have, without decoding it. Returns
/// nullopt for anything else.
std::optional<PictureSize> ReadPictureSize(std::string_view bytes);

}  // namespace tansy
