#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// Portraits of the characters, and placeholders for characters that the player hasn't met yet.
/// Unused by this game.
class CharacterHeadIconCollection : public Component {
 public:
  using SpriteRef = std::shared_ptr<const Sprite>;
  std::vector<SpriteRef> headIcons;
  std::vector<SpriteRef> headHideIcons;
  /// Returned by `GetHeadIcon` if `index` is too large.
  SpriteRef headDefaultIcon;

  SpriteRef GetHeadIcon(size_t index, bool hidden) const;

  HAS_MEMBERS(CharacterHeadIconCollection)
};

}  // namespace tansy
