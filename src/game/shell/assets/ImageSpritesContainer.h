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

  /// Returns nullptr for an unknown name.
  std::shared_ptr<const Sprite> GetSprite(std::string_view name) const;
  /// Returns the first picture if the index is past the end.
  std::shared_ptr<const Sprite> GetSprite(size_t index) const;

  HAS_MEMBERS(ImageSpritesContainer)
};

}  // namespace tansy
