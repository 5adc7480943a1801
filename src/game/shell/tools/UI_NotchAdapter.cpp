/*
 * Measures how far the safe area lies below the upper edge of the screen, and applies this
 * distance to each listed rectangle in the way its entry asks for. Except for
 * `eSizeDeltaY_Set_AdaptY`, the adjustments are relative to the current values, so each further
 * call of `DoAdapterLogic` would add the distance again.
 */
#include "game/shell/tools/UI_NotchAdapter.h"

#include "engine/core/SceneObject.h"
#include "engine/core/Screen.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

COMPONENT(UI_NotchAdapter)
MEMBERS_OF(UI_NotchAdapter, mAdaptDatas_)
MEMBERS_OF(UI_NotchAdapter::UI_NA_Data, mRectTransform_, mAdapterType_)

Vec2 UI_NotchAdapter::GetNotchVector() {
  const Area safe = Screen::SafeArea();
  if (Screen::Height() == static_cast<int>(safe.height)) return {0, 0};
  // With a screen height of 2400 and a safe area that ends at 2300, the result is 100.
  return {0, static_cast<float>(Screen::Height()) - safe.Top()};
}

void UI_NotchAdapter::DoAdapterLogic() const {
  // Converts pixels to units of the canvas: at 2 pixels per unit, 100 pixels become 50.
  const Vec2 inset = GetNotchVector() / Screen::PixelsPerUnit();
  for (const UI_NA_Data& data : mAdaptDatas_) {
    const Ref<Rect> rect = data.mRectTransform_;
    if (!rect) continue;
    switch (data.mAdapterType_) {
      case AdapterType::ePosY_Minus_AdaptY:
        rect->SetLocalPosition(rect->LocalPosition() - Vec3(inset, 0));
        break;
      case AdapterType::eOffsetMaxY_Minus_AdaptY:
        rect->SetOffsetMax(rect->OffsetMax() - inset);
        break;
      case AdapterType::eSizeDeltaY_Set_AdaptY:
        rect->SetSizeDelta({rect->SizeDelta().x, inset.y});
        break;
      case AdapterType::eSizeDeltaY_Minus_AdaptY:
        rect->SetSizeDelta(rect->SizeDelta() - inset);
        break;
      case AdapterType::ePaddingTop_Plus_AdaptY:
        // A rectangle without a layout group is left unchanged.
        if (const Ref<LayoutGroup> group = rect->Get<LayoutGroup>())
          group->SetPadding(group->Padding() + Vec4(0, 0, 0, inset.y));
        break;
    }
  }
}

}  // namespace tansy
