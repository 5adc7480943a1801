#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// The portraits of the characters, and how those look that the player has not met. No panel of this
/// game asks for them.
class CharacterHeadIconCollection : public Component {
 public:
  using SpriteRef = std::shared_ptr<const Sprite>;
  std::vector<SpriteRef> headIcons;
  std::vector<SpriteRef> headHideIcons;
  /// For a place beyond the end of the list.
  SpriteRef headDefaultIcon;

  SpriteRef GetHeadIcon(size_t index, bool hidden) const;

  HAS_MEMBERS(CharacterHeadIconCollection)
};

}  // namespace tansy
