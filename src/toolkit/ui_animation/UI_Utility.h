#pragma once

#include <memory>
#include <string>

#include "engine/graphics/Sprite.h"

namespace tansy::OspreyCore {

/// What the window tools share. Nothing in this game calls it.
class UI_Utility {
 public:
  static constexpr Vec2 CenterPivot{0.5f, 0.5f};

  /// The game shows no pictures from outside its content, so both give none.
  static std::shared_ptr<const Texture> LoadTextureFromExternalResource(const std::string& /*filePath*/) {
    return nullptr;
  }
  static std::shared_ptr<const Sprite> LoadSpriteFromExternalResource(const std::string& /*filePath*/) {
    return nullptr;
  }
};

}  // namespace tansy::OspreyCore
