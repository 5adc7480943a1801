#pragma once

#include <cstdint>

#include "engine/core/Component.h"

namespace tansy {

/// Makes a background so large that it covers the screen, whatever its shape. Once, as its
/// object begins. No template of this game has one.
class AutoScreenScale : public Component {
 public:
  /// The screen that it was drawn for.
  static constexpr int BaseScreenWidth = 1080;
  static constexpr int BaseScreenHeight = 2160;

  /// Measures the element by its own size, in units of that screen, and not by the whole of it.
  bool useSelfSize = false;
  int32_t mWidth = 0;
  int32_t mHeight = 0;

  void OnBegin() override;

  HAS_MEMBERS(AutoScreenScale)
};

}  // namespace tansy
