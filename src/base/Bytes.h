#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace tansy {

/// Encodes bytes as base64.
std::string ToBase64(std::string_view bytes);
/// Decodes base64. Returns nullopt if the text is not valid base64.
std::optional<std::string> FromBase64(std::string_view text);

/// Unpacks a gzip stream. Returns nullopt if the bytes are not a gzip stream or unpack to more than `limit`
/// bytes.
std::optional<std::string> Gunzip(std::string_view bytes, size_t limit = size_t{256} << 20);
std::string Gzip(std::string_view bytes);

/// Returns a random UUID as 32 lower-case hexadecimal digits without dashes. Uses the random numbers of
/// `Random`.
std::string NewGuid();
std::string ToHex(std::string_view bytes);

/// Percent-encodes every byte except ASCII letters, digits and "-_.~".
std::string EscapeUri(std::string_view text);
std::string UnescapeUri(std::string_view text);

}  // namespace tansy
