#pragma once

#include <cstddef>
#include <string_view>

namespace tansy {

/// A range of characters that one script writes with.
struct Script {
  char32_t first;
  char32_t last;
  /// The four letters of ISO 15924, by which shaping finds the script's rules.
  const char* tag;
  /// The Noto family that draws it, without "NotoSans" or "NotoSerif".
  const char* font;
};

/// None for Latin, Greek and Cyrillic and for what all scripts share.
const Script* ScriptOf(char32_t character);
bool IsRightToLeft(char32_t character);
/// Han and kana, which have no blanks between words.
bool IsIdeograph(char32_t character);

/// Where the character that begins at `position` ends for a reader: with its
/// accents and vowel signs, with all that a joined emoji or a flag consists of.
size_t EndOfCharacter(std::string_view text, size_t position);
/// In UTF-16 units, as long as a character gets that somebody writes: a family of four in all colours. More
/// marks on a letter are no writing.
inline constexpr size_t LongestCharacter = 32;
/// Line breaks are not counted.
int CountCharacters(std::string_view text);
/// Whether there is more in it than blanks of all kinds and signs without a shape.
bool CanBeSeen(std::string_view text);

}  // namespace tansy
