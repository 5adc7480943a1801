#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace tansy {

/// Copies a PNG file without the chunks that its pixels don't need: notes and colour profiles may be packed
/// in such a way that the decoder needs minutes for them. Returns nullopt if the last chunk, IEND, is missing
/// or incomplete: the decoder would never finish such a file.
std::optional<std::string> PlainPng(std::string_view png);

/// Whether the compressed data of a PNG file takes at most `most` bytes when it is unpacked. A file may hold
/// more data than its picture needs, and the decoder unpacks all of it.
bool PngUnpacksTo(std::string_view png, size_t most);

}  // namespace tansy
