#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace tansy {

/// A writing system, such as Arabic or Thai. The values are those of `UScriptCode` in the ICU library.
enum class Script : int {
  /// Characters that belong to no single script, such as digits. Also used for Latin, Greek and Cyrillic,
  /// because the interface font draws all of them.
  Common = 0
};

/// Returns the script of a character. Chinese and Japanese punctuation counts as a script of its own.
Script ScriptOf(char32_t character);
/// Returns the four-letter code of the script (ISO 15924), such as "Arab". SDL_ttf needs it to choose the
/// shapes of letters.
const char* TagOf(Script script);
/// Returns the part of a font's file name that stands for the script: "Thai" for "NotoSansThai-Bold".
std::string FontOf(Script script);
/// Whether the script is used for Chinese, Japanese or Korean: Han, kana, Hangul, or their punctuation.
bool HasManyStrokes(Script script);
/// Whether the character is Han, kana or their punctuation. Texts in these scripts have no spaces between
/// words.
bool IsIdeograph(char32_t character);

/// Returns the position after the character that begins at `position`. Everything that readers see as one
/// character counts as one: a letter with its accents and vowel signs, a flag, or an emoji made of several
/// others.
size_t EndOfCharacter(std::string_view text, size_t position);
/// The largest length of a single character in UTF-16 units. This is enough for every real character, even
/// for the emoji of a family of four with skin colours. Longer ones are letters with a pile of accents, which
/// would cover other texts.
inline constexpr size_t LongestCharacter = 32;
/// Returns the number of characters, as EndOfCharacter separates them. Line breaks are not counted.
int CountCharacters(std::string_view text);
/// Whether the text has at least one visible character. Spaces of all kinds and control characters are
/// invisible.
bool CanBeSeen(std::string_view text);

}  // namespace tansy
