#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// The pictures that a panel or cell chooses from.
class ImageSpritesContainer : public Component {
 public:
  std::vector<std::shared_ptr<const Sprite>> img_sprites;

  /// None for a name that the list lacks.
  std::shared_ptr<const Sprite> GetSprite(std::string_view name) const;
  /// The first one for a place beyond the end.
  std::shared_ptr<const Sprite> GetSprite(size_t index) const;

  HAS_MEMBERS(ImageSpritesContainer)
};

}  // namespace tansy
