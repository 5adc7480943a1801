#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {

/// Returns the length of a text in UTF-16 units. Texts are UTF-8 in memory, but lengths and positions in the
/// player's data count UTF-16 units.
size_t Utf16Length(std::string_view text);
/// Returns the part of a text that begins at UTF-16 unit `start` and is `count` units long. A character of
/// two units that would be cut in half is left out.
std::string Utf16Cut(std::string_view text, size_t start, size_t count = std::string::npos);
std::u16string Utf16Units(std::string_view text);
/// Converts UTF-16 to UTF-8. Surrogates without a partner become U+FFFD.
std::string FromUtf16(std::u16string_view units);

/// Reads the character at `position` and moves past it. Invalid bytes read as U+FFFD.
char32_t NextCharacter(std::string_view text, size_t& position);
void AppendCharacter(std::string& text, char32_t character);
/// Replaces invalid bytes with U+FFFD.
std::string ValidUtf8(std::string_view text);

// These functions convert or ignore the case of ASCII letters only.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

std::string_view Trim(std::string_view text);
/// Splits "a,,b" into three pieces, and an empty string into one empty piece.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& pieces, std::string_view separator);
std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to);

}  // namespace tansy
