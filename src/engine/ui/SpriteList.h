#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"

namespace tansy {

/// Sprites that a template keeps at hand for its code to choose from.
class SpriteList final : public Component {
 public:
  std::vector<std::shared_ptr<const Sprite>> sprites;

  /// By exact name; none when there is no such sprite.
  std::shared_ptr<const Sprite> Find(std::string_view name) const;

  HAS_MEMBERS(SpriteList)
};

}  // namespace tansy
