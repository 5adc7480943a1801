/*
 * Searches the sprites in order, skipping empty entries; if several share a name, the first one
 * wins.
 */
#include "engine/ui/SpriteList.h"

namespace tansy {

COMPONENT(SpriteList)
MEMBERS_OF(SpriteList, sprites)

std::shared_ptr<const Sprite> SpriteList::Find(std::string_view name) const {
  for (const std::shared_ptr<const Sprite>& sprite : sprites)
    if (sprite && sprite->name == name) return sprite;
  return nullptr;
}

}  // namespace tansy
