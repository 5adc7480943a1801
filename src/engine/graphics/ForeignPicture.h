#pragma once

#include <memory>
#include <string_view>

namespace tansy {

class Texture;

/// Decodes a picture that was downloaded from the internet. Somebody may have built the file so that decoding
/// it takes minutes or fills the memory. So pictures of more than 2048 x 2048 pixels are refused, and so are
/// PNG files whose compressed data unpacks to more bytes than their pixels need. Returns nullptr for a
/// refused or unreadable file.
std::shared_ptr<Texture> DecodeForeignPicture(std::string_view bytes);

}  // namespace tansy
