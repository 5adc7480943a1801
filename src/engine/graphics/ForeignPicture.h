#pragma once

#include <memory>
#include <string_view>

namespace tansy {

class Texture;

/// Decodes a picture from the internet, which may be made to freeze the game or to fill its memory.
/// So it has to be much smaller than the game's own pictures, and a PNG file must not hold more
/// pixels than it shows. Returns nullptr for anything else.
std::shared_ptr<Texture> DecodeForeignPicture(std::string_view bytes);

}  // namespace tansy
