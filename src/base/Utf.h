#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {

/// Texts are UTF-8 in memory. Lengths and positions that players' data relies
/// on count UTF-16 units, so these operations do the counting.
size_t Utf16Length(std::string_view text);
/// `count` units from unit `start` on. A cut inside a surrogate pair drops the half.
std::string Utf16Cut(std::string_view text, size_t start, size_t count = std::string::npos);
std::u16string Utf16Units(std::string_view text);
/// Lone surrogates become U+FFFD.
std::string FromUtf16(std::u16string_view units);

/// Reads one character at `position` and moves past it. Invalid bytes read as U+FFFD.
char32_t NextCharacter(std::string_view text, size_t& position);
void AppendCharacter(std::string& text, char32_t character);
/// The text with invalid bytes replaced by U+FFFD.
std::string ValidUtf8(std::string_view text);

/// Letter case of ASCII letters only, as keys and names use it.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

std::string_view Trim(std::string_view text);
/// "a,,b" gives three pieces; the empty text gives one empty piece.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& pieces, std::string_view separator);
std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to);

}  // namespace tansy
