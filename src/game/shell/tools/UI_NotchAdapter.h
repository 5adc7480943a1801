#pragma once

#include <vector>

#include "base/EnumNames.h"
#include "engine/core/Component.h"

namespace tansy {

/// Moves or resizes parts of a panel below the notch at the top of
/// the screen. Runs once, when its object begins.
class UI_NotchAdapter : public Component {
 public:
  /// How the height of the notch changes a rectangle.
  enum class AdapterType {
    ePosY_Minus_AdaptY,
    eOffsetMaxY_Minus_AdaptY,
    eSizeDeltaY_Set_AdaptY,
    eSizeDeltaY_Minus_AdaptY,
    /// Adds the height to the top padding of a layout group. Widgets with an enter animation need this type,
    /// since the animation returns them to the position where they were created.
    ePaddingTop_Plus_AdaptY
  };
  struct UI_NA_Data {
    Ref<Rect> mRectTransform_;
    AdapterType mAdapterType_ = AdapterType::ePosY_Minus_AdaptY;
    HAS_MEMBERS(UI_NA_Data)
  };
  std::vector<UI_NA_Data> mAdaptDatas_;

  void OnBegin() override { DoAdapterLogic(); }
  void DoAdapterLogic() const;
  /// Returns the height above the safe area in pixels as `y`; `x` is 0.
  static Vec2 GetNotchVector();

  HAS_MEMBERS(UI_NotchAdapter)
};
ENUM_NAMES(UI_NotchAdapter::AdapterType, ePosY_Minus_AdaptY, eOffsetMaxY_Minus_AdaptY, eSizeDeltaY_Set_AdaptY,
           eSizeDeltaY_Minus_AdaptY, ePaddingTop_Plus_AdaptY)

}  // namespace tansy
