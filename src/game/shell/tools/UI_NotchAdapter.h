#pragma once

#include <vector>

#include "base/EnumNames.h"
#include "engine/core/Component.h"

namespace tansy {

/// Moves or resizes parts of a panel, so that the notch at the top of the screen doesn't cover them. Does so
/// only once, when this component first becomes active.
class UI_NotchAdapter : public Component {
 public:
  /// How a rectangle makes room for the notch. `AdaptY` in the names stands for the height of the notch.
  enum class AdapterType {
    ePosY_Minus_AdaptY,
    eOffsetMaxY_Minus_AdaptY,
    eSizeDeltaY_Set_AdaptY,
    eSizeDeltaY_Minus_AdaptY,
    /// Adds the height of the notch to the top padding of a layout group. Use this type for widgets with an
    /// enter animation. The animation moves a widget back to the position where it was created, and would
    /// therefore undo a change of the widget's own position.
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
  /// Returns the height of the notch in pixels as `y`: the distance from the upper edge of the screen to the
  /// safe area. `x` is 0.
  static Vec2 GetNotchVector();

  HAS_MEMBERS(UI_NotchAdapter)
};
ENUM_NAMES(UI_NotchAdapter::AdapterType, ePosY_Minus_AdaptY, eOffsetMaxY_Minus_AdaptY, eSizeDeltaY_Set_AdaptY,
           eSizeDeltaY_Minus_AdaptY, ePaddingTop_Plus_AdaptY)

}  // namespace tansy
