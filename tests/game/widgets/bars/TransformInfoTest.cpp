/*
 * Raises screen orientation changes by hand and checks where TransformInfo puts its object. Turn
 * sends the event through the shared DeviceOrientationInfo instance, and the component answers by
 * applying its portrait or landscape properties. The first test records both sets from a real Rect
 * and copies them to a component on that same Rect; the second uses a plain node without a Rect.
 */
#include "engine/ui/InterfaceTest.h"
#include "game/widgets/bars/TransformInfo.h"
#include "toolkit/components/DeviceOrientationInfo.h"

namespace tansy {
namespace {

class TransformInfoTest : public InterfaceTest {
 protected:
  static void Turn(bool isLandscape) {
    DeviceOrientationInfo::instance()->orientationChanged.Raise(isLandscape);
  }
};

TEST_F(TransformInfoTest, ObjectTakesThePlaceForTheScreenOrientation) {
  const Ref<Rect> rect = AddBox("Box", AddCanvas("Canvas"), Red, {10, 20}, {300, 200})->GetRect();
  const Ref<TransformInfo> info = Scene::Create("holder")->Add<TransformInfo>();
  // The order matters: the portrait set is recorded while the box still has its first layout, the
  // landscape set after the changes below.
  info->propertiesPortrait.SetPropertiesBaseTransform(*rect);
  rect->SetPivot({0, 1});
  rect->SetAnchors({0, 0}, {1, 0});
  rect->SetAnchoredPos({-70, 5});
  rect->SetLocalScale(2);
  info->propertiesLandscape.SetPropertiesBaseTransform(*rect);

  const Ref<TransformInfo> own = rect->Object().Add<TransformInfo>();
  info->propertiesPortrait.CopyTo(own->propertiesPortrait);
  info->propertiesLandscape.CopyTo(own->propertiesLandscape);
  // One component each of pivot, anchor and scale is enough, because the two layouts differ in
  // exactly these.
  const auto look = [&] {
    const Vec2 place = rect->AnchoredPos(), size = rect->SizeDelta();
    return std::vector<float>{
        place.x, place.y, size.x, size.y, rect->Pivot().y, rect->AnchorMax().x, rect->LocalScale().x};
  };
  const std::vector<float> upright{10, 20, 300, 200, 0.5f, 0.5f, 1}, lying{-70, 5, 300, 200, 1, 1, 2};
  Turn(false);
  EXPECT_EQ(look(), upright);
  Turn(true);
  EXPECT_EQ(look(), lying);

  // A hidden object doesn't react if the screen is turned. It changes its position when it is shown again.
  rect->Object().SetActive(false);
  Turn(false);
  EXPECT_EQ(look(), lying);
  rect->Object().SetActive(true);
  EXPECT_EQ(look(), upright);

  // After the switch the portrait set holds the landscape values. The box is upright at this
  // point, so turning to portrait must visibly move it to the other layout.
  own->propertiesPortrait.SwitchTransformProperties(own->propertiesLandscape);
  Turn(false);
  EXPECT_EQ(look(), lying);
}

TEST_F(TransformInfoTest, OutsideTheInterfaceOnlyPositionScaleAndRotationCount) {
  const Ref<TransformInfo> info = Scene::Create("Tree")->Add<TransformInfo>();
  info->propertiesLandscape.localPosition = {1, 2, 3};
  // This value is a decoy: if it were applied to a plain node, the position would be 7, 7, 7.
  info->propertiesLandscape.anchoredPosition3D = {7, 7, 7};
  Turn(true);
  EXPECT_EQ(info->GetNode().LocalPosition(), Vec3(1, 2, 3));
}

}  // namespace
}  // namespace tansy
