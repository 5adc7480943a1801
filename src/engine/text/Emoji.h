#pragma once

#include <string_view>

namespace tansy {

class FontFamily;

/// Whether the character is drawn as a colour picture. The caller passes all its bytes,
/// up to EndOfCharacter.
bool IsEmoji(std::string_view character, FontFamily& family);

}  // namespace tansy
