/*
 * Checks how a box gives way to a notch at the top of the screen. Each case covers part of the
 * screen, builds a new canvas with one box, runs the adapter on it and compares one property of
 * the box with the height of the notch. The screen must be covered before the box is adapted.
 */
#include "engine/core/Screen.h"
#include "engine/ui/Canvas.h"
#include "game/shell/tools/UI_NotchAdapter.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using AdapterType = UI_NotchAdapter::AdapterType;

class UI_NotchAdapterTest : public EngineTest {
 protected:
  /// Makes a box in the middle of the canvas, 200 units high. Returns it after `UI_NotchAdapter` has moved or
  /// resized it.
  static Ref<Rect> Adapted(AdapterType type) {
    const Ref<SceneObject> canvas = Scene::Create("Canvas");
    canvas->Add<Canvas>();
    const Ref<SceneObject> box = Scene::Create("Box", canvas->GetNode());
    box->GetRect()->SetSizeDelta({100, 200});
    UI_NotchAdapter& adapter = *box->Add<UI_NotchAdapter>();
    // The entry without a rect comes first, so the test also shows that it is passed over and the
    // next one still handled.
    adapter.mAdaptDatas_ = {{nullptr, type}, {box->GetRect(), type}};
    adapter.DoAdapterLogic();
    return box->GetRect();
  }
};

TEST_F(UI_NotchAdapterTest, BoxesAreMovedOrShrunkBelowTheNotch) {
  // Only the part covered above counts: with 0 above and 40 below, the height is 0 and the box
  // keeps its place.
  const struct {
    int above, below;
    float height;
  } screens[] = {{60, 0, 60}, {60, 40, 60}, {0, 40, 0}, {0, 0, 0}};
  for (const auto& [above, below, height] : screens) {
    SCOPED_TRACE(std::to_string(above) + " above, " + std::to_string(below) + " below");
    Screen::SetCovered(above, below);
    EXPECT_EQ(UI_NotchAdapter::GetNotchVector(), Vec2(0, height));
    // The notch is measured in pixels, the box in canvas units.
    const float units = height / Screen::PixelsPerUnit();
    EXPECT_EQ(Adapted(AdapterType::ePosY_Minus_AdaptY)->LocalPosition().y, -units);
    // The box is 200 units high around the middle, so its upper edge starts at 100.
    EXPECT_EQ(Adapted(AdapterType::eOffsetMaxY_Minus_AdaptY)->OffsetMax().y, 100 - units);
    EXPECT_EQ(Adapted(AdapterType::eSizeDeltaY_Set_AdaptY)->SizeDelta().y, units);
    EXPECT_EQ(Adapted(AdapterType::eSizeDeltaY_Minus_AdaptY)->SizeDelta().y, 200 - units);
  }
}

}  // namespace
}  // namespace tansy
