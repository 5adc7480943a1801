#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace tansy {

/// A script of Unicode. The values are those of ICU's UScriptCode.
enum class Script : int {
  /// Also stands for Latin, Greek and Cyrillic, which the interface font draws.
  Common = 0
};

/// Returns the script of a character. Japanese and Chinese punctuation is a script of its own.
Script ScriptOf(char32_t character);
/// Returns the four letters of ISO 15924 by which shaping finds the script's rules.
const char* TagOf(Script script);
/// Returns the Noto family that draws the script, without "NotoSans" or "NotoSerif".
std::string FontOf(Script script);
/// Whether the script is Han, kana or Hangul, or their punctuation.
bool HasManyStrokes(Script script);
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
