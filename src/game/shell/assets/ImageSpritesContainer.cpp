/*
 * Finds a sprite of the list by name or by index.
 */
#include "game/shell/assets/ImageSpritesContainer.h"

#include <algorithm>

#include "engine/assets/AssetFields.h"

namespace tansy {

COMPONENT(ImageSpritesContainer)
MEMBERS_OF(ImageSpritesContainer, img_sprites)

std::shared_ptr<const Sprite> ImageSpritesContainer::GetSprite(std::string_view name) const {
  // Entries may be null, so each is checked before its name is read. Among equal names, the first
  // wins.
  const auto found = std::ranges::find_if(
      img_sprites, [name](const auto& sprite) { return sprite && sprite->name == name; });
  return found == img_sprites.end() ? nullptr : *found;
}

std::shared_ptr<const Sprite> ImageSpritesContainer::GetSprite(size_t index) const {
  // The fallback below reads element 0, which an empty list doesn't have.
  if (img_sprites.empty()) return nullptr;
  return img_sprites[index < img_sprites.size() ? index : 0];
}

}  // namespace tansy
