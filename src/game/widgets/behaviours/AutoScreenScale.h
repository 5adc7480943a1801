#pragma once

#include <cstdint>

#include "engine/core/Component.h"

namespace tansy {

/// Scales a background so that it covers the screen, whatever its shape. Runs once,
/// when its object begins. Unused by this game.
class AutoScreenScale : public Component {
 public:
  /// Size of the screen that the background was drawn for.
  static constexpr int BaseScreenWidth = 1080;
  static constexpr int BaseScreenHeight = 2160;

  /// Whether the background has the size `mWidth` x `mHeight`. If false,
  /// it is as large as the screen it was drawn for.
  bool useSelfSize = false;
  int32_t mWidth = 0;
  int32_t mHeight = 0;

  void OnBegin() override;

  HAS_MEMBERS(AutoScreenScale)
};

}  // namespace tansy
