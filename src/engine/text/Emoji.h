#pragma once

#include <string_view>

namespace tansy {

class FontFamily;

/// Whether a character is drawn as a colour picture, not as a letter of `family`. `character` holds all bytes
/// of a single character (see EndOfCharacter).
bool IsEmoji(std::string_view character, FontFamily& family);

}  // namespace tansy
