#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// A list of sprites for a panel or a cell that shows one of them at a time.
class ImageSpritesContainer : public Component {
 public:
  std::vector<std::shared_ptr<const Sprite>> img_sprites;

  /// Returns the sprite with this name; nullptr if there is none.
  std::shared_ptr<const Sprite> GetSprite(std::string_view name) const;
  /// Returns the sprite at this index. If the index is past the end, returns the first sprite.
  std::shared_ptr<const Sprite> GetSprite(size_t index) const;

  HAS_MEMBERS(ImageSpritesContainer)
};

}  // namespace tansy
