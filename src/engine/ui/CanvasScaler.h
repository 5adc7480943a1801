#pragma once

#include "engine/core/Component.h"

namespace tansy {

enum class ScaleMode { ConstantPixelSize, ScaleWithScreenSize, ConstantPhysicalSize };
ENUM_NAMES(ScaleMode, ConstantPixelSize, ScaleWithScreenSize, ConstantPhysicalSize)

enum class ScreenMatchMode { MatchWidthOrHeight, Expand, Shrink };
ENUM_NAMES(ScreenMatchMode, MatchWidthOrHeight, Expand, Shrink)

/// Settings for how a canvas follows the screen's size. They can be set
/// and read but have no effect, since every canvas has the same size.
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
