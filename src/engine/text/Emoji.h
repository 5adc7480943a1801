#pragma once

#include <string_view>

namespace tansy {

class FontFamily;

/// Whether one character, as EndOfCharacter delimits it, is shown as a coloured picture.
bool IsEmoji(std::string_view character, FontFamily& family);

}  // namespace tansy
