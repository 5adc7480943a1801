#pragma once

#include <memory>
#include <string_view>

namespace tansy {

class Texture;

/// Reads a picture by address. Whoever made it may want to freeze the game or to fill its memory, so it has
/// to be much smaller than the game's own, and a PNG file may hold no more pixels than it shows. Returns
/// nullptr for anything else.
std::shared_ptr<Texture> DecodeForeignPicture(std::string_view bytes);

}  // namespace tansy
