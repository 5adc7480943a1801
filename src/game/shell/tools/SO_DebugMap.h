#pragma once

#include <memory>

#include "engine/assets/AssetFields.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// Settings for a test board: whether to open it, and the pictures of its background and its grid.
/// Unused by this game.
struct SO_DebugMap {
  bool Debug_EnterDebugMap = false;
  std::shared_ptr<const Sprite> Debug_MapBgSprite;
  std::shared_ptr<const Sprite> Debug_MapGridSprite;

  /// Called by an editor when `Debug_EnterDebugMap` has changed. Does nothing.
  void OnEnterDebugMapValueChange() {}
  MEMBERS(SO_DebugMap, Debug_EnterDebugMap, Debug_MapBgSprite, Debug_MapGridSprite)
};

}  // namespace tansy
