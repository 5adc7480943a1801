/*
 * Wraps a whole texture in a new sprite that takes over its name and size.
 */
#include "engine/graphics/Sprite.h"

namespace tansy {

std::shared_ptr<Sprite> Sprite::Whole(std::shared_ptr<const Texture> texture) {
  auto sprite = std::make_shared<Sprite>();
  sprite->name = texture->Name();
  sprite->area = {0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
  // Moved last: the lines above still read `texture`.
  sprite->texture = std::move(texture);
  return sprite;
}

}  // namespace tansy
