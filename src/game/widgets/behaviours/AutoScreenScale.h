#pragma once

#include <cstdint>

#include "engine/core/Component.h"

namespace tansy {

/// Scales a background so that it covers a screen of any shape. Runs once, before the first frame of its
/// object. Unused by this game.
class AutoScreenScale : public Component {
 public:
  /// Width and height in pixels of the screen for which the background was made.
  static constexpr int BaseScreenWidth = 1080;
  static constexpr int BaseScreenHeight = 2160;

  /// Whether `mWidth` and `mHeight` are the size of the background. If false, the background has the size
  /// `BaseScreenWidth` x `BaseScreenHeight`.
  bool useSelfSize = false;
  int32_t mWidth = 0;
  int32_t mHeight = 0;

  void OnBegin() override;

  HAS_MEMBERS(AutoScreenScale)
};

}  // namespace tansy
