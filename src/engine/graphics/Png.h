#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace tansy {

/// Copies a PNG file without the chunks that its pixels don't need: notes and colour profiles may be packed
/// so that the decoder spends minutes on them. Returns nothing unless every chunk up to the last one, IEND,
/// lies inside the file: the decoder would read the last chunk of a cut file again and again, forever.
std::optional<std::string> PlainPng(std::string_view png);

/// Whether the packed pixels of a PNG file take at most `most` bytes. The decoder unpacks all there is, even
/// if the picture is full.
bool PngUnpacksTo(std::string_view png, size_t most);

}  // namespace tansy
