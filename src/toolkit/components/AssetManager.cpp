/*
 * Creates one-colour textures on demand and keeps them in a map for reuse, and turns file paths
 * into escaped URLs.
 */
#include "toolkit/components/AssetManager.h"

#include "base/Bytes.h"
#include "base/Numbers.h"

namespace tansy {

std::shared_ptr<const Texture> AssetManager::GetSmallTexture(Color c) {
  // For a new colour, `operator[]` inserts an empty pointer. Because `texture` is a reference, the
  // assignment below fills that entry.
  std::shared_ptr<const Texture>& texture = (*_smallTextures)[{c.r, c.g, c.b, c.a}];
  if (texture) return texture;
  // A share of 0.2 becomes the byte 51.
  const auto byte = [](float share) { return static_cast<uint8_t>(RoundToInt(ToShare(share) * 255)); };
  return texture = std::make_shared<Texture>(4, 4, Pixel{byte(c.r), byte(c.g), byte(c.b), byte(c.a)});
}

std::string AssetManager::GetFileURL(const std::string& filePath) {
  // These characters separate the parts of a URL, so they are not escaped.
  constexpr std::string_view Reserved = ";/?:@&=+$,#[]!'()*";
  std::string address;
  for (const char c : filePath.starts_with("jar:file://") ? filePath : "file://" + filePath)
    address += Reserved.find(c) != std::string_view::npos ? std::string(1, c) : EscapeUri({&c, 1});
  return address;
}

}  // namespace tansy
