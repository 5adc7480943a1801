#pragma once

#include "engine/core/Component.h"

namespace tansy {

enum class ScaleMode { ConstantPixelSize, ScaleWithScreenSize, ConstantPhysicalSize };
ENUM_NAMES(ScaleMode, ConstantPixelSize, ScaleWithScreenSize, ConstantPhysicalSize)

enum class ScreenMatchMode { MatchWidthOrHeight, Expand, Shrink };
ENUM_NAMES(ScreenMatchMode, MatchWidthOrHeight, Expand, Shrink)

/// How a canvas would like to follow the screen's size. Every canvas has the same
/// size here, so the wishes are kept and read back, and change nothing.
class CanvasScaler final : public Component {
 public:
  ScaleMode scaleMode = ScaleMode::ConstantPixelSize;
  ScreenMatchMode screenMatchMode = ScreenMatchMode::MatchWidthOrHeight;
  Vec2 referenceResolution{800, 600};
  float referencePixelsPerUnit = 100;
  /// 0 follows the screen's width, 1 its height.
  float matchWidthOrHeight = 0;

  HAS_MEMBERS(CanvasScaler)
};

}  // namespace tansy
