#pragma once

#include <vector>

#include "base/EnumNames.h"
#include "engine/core/Component.h"

namespace tansy {

/// Moves or resizes parts of a panel for the strip that a notch takes from the top of the
/// screen. Once, as its object begins.
class UI_NotchAdapter : public Component {
 public:
  /// What the strip's height does to a rectangle.
  enum class AdapterType {
    ePosY_Minus_AdaptY,
    eOffsetMaxY_Minus_AdaptY,
    eSizeDeltaY_Set_AdaptY,
    eSizeDeltaY_Minus_AdaptY,
    /// For a layout group: so much more stays free above its children. What has an entrance needs this one,
    /// since it returns to where it was created.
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
  /// 0 and the height of what lies above the safe area, in pixels.
  static Vec2 GetNotchVector();

  HAS_MEMBERS(UI_NotchAdapter)
};
ENUM_NAMES(UI_NotchAdapter::AdapterType, ePosY_Minus_AdaptY, eOffsetMaxY_Minus_AdaptY, eSizeDeltaY_Set_AdaptY,
           eSizeDeltaY_Minus_AdaptY, ePaddingTop_Plus_AdaptY)

}  // namespace tansy
