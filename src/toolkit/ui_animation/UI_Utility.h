#pragma once

#include <memory>
#include <string>

#include "engine/graphics/Sprite.h"

namespace tansy::OspreyCore {

/// Functions for loading pictures from outside the game's content. Unused by this game.
class UI_Utility {
 public:
  static constexpr Vec2 CenterPivot{0.5f, 0.5f};

  // Functions that return nullptr, because the game shows no pictures from outside its content.
  static std::shared_ptr<const Texture> LoadTextureFromExternalResource(const std::string& /*filePath*/) {
    return nullptr;
  }
  static std::shared_ptr<const Sprite> LoadSpriteFromExternalResource(const std::string& /*filePath*/) {
    return nullptr;
  }
};

}  // namespace tansy::OspreyCore
