#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace tansy {

/// Byte buffers travel as std::string.
std::string ToBase64(std::string_view bytes);
/// None when the text is no base64.
std::optional<std::string> FromBase64(std::string_view text);

/// None when the bytes are no gzip stream, or unpack to more than `limit` bytes.
std::optional<std::string> Gunzip(std::string_view bytes, size_t limit = size_t{256} << 20);
std::string Gzip(std::string_view bytes);

/// 32 lower-case hexadecimal digits, drawn from the run's random source.
std::string NewGuid();
std::string ToHex(std::string_view bytes);

/// Percent escapes for everything but letters, digits and "-_.~".
std::string EscapeUri(std::string_view text);
std::string UnescapeUri(std::string_view text);

}  // namespace tansy
