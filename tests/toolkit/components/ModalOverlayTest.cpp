#include <gmock/gmock.h>

#include "engine/core/Screen.h"
#include "engine/input/PointerEvents.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/controls/Button.h"
#include "toolkit/components/AssetManager.h"
#include "toolkit/components/ModalOverlay.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;

class ModalOverlayTest : public InterfaceTest {
 protected:
  Ref<Button> AddButton(std::string name, Ref<SceneObject> parent, Color color, Vec2 middle) {
    const Ref<Button> button = AddBox(name, parent, color, middle)->Object().Add<Button>();
    button->Clicked.Add(this, [this, name] { Note(name); });
    return button;
  }
  Ref<ModalOverlay> Cover(Color color) {
    const Ref<ModalOverlay> overlay = Scene::Create("Overlay", canvas->GetNode())->Add<ModalOverlay>();
    overlay->color = color;
    overlay->clickHandler = {this, [this] { Note("overlay"); }};
    return overlay;
  }

  Ref<SceneObject> canvas = AddCanvas("Canvas");
  Ref<Button> beneath = AddButton("beneath", canvas, Red, {0, 0});
};

TEST_F(ModalOverlayTest, OverlayCoversOnlyWhatIsBeneath) {
  const Ref<ModalOverlay> overlay = Cover(Blue);
  const Ref<SceneObject> object = overlay->Object();
  AddButton("above", object, Green, {300, 0});
  Frame();
  for (const Vec2 corner : {Vec2(0, 0), Vec2(-539, -959), Vec2(539, 959)}) EXPECT_EQ(SeenAt(corner), "blue");
  EXPECT_EQ(SeenAt({300, 0}), "green");
  Tap("beneath");
  Tap("above");
  Tap(PixelOf({539, 959}));
  EXPECT_THAT(Happened(), ElementsAre("overlay", "above", "overlay"));

  overlay->SetEnabled(false);
  EXPECT_EQ(SeenAt({0, 0}), "red");
  Tap("beneath");
  EXPECT_THAT(Happened(), ElementsAre("beneath"));

  overlay->SetEnabled(true);
  Tap("beneath");
  overlay->DestroyComponent();
  Frame();
  Tap("beneath");
  EXPECT_THAT(Happened(), ElementsAre("overlay", "beneath"));
  EXPECT_FALSE(object->Get<Image>());
  EXPECT_FALSE(object->Get<BoxCollider>());
}

TEST_F(ModalOverlayTest, ClearOverlayIsInvisibleButCatchesTaps) {
  Cover(Color::Clear);
  Frame();
  EXPECT_EQ(SeenAt({0, 0}), "red");
  Tap("beneath");
  EXPECT_THAT(Happened(), ElementsAre("overlay"));
}

TEST_F(ModalOverlayTest, RemovingTheOverlayKeepsAnEarlierImage) {
  const Ref<Image> image = AddBox("Picture", canvas, Color(1, 1, 1, 0.5f));
  const Ref<ModalOverlay> overlay = image->Object().Add<ModalOverlay>();
  overlay->addCollider = false;
  Frame();
  EXPECT_EQ(image->GetRect()->Size(), canvas->GetRect()->Size());
  EXPECT_FLOAT_EQ(image->Alpha(), 0.5f);
  overlay->DestroyComponent();
  Frame();
  EXPECT_TRUE(image);
}

TEST_F(ModalOverlayTest, OverlayCatchesTapsOnTheWorldToo) {
  const Ref<SceneObject> thing = Scene::Create("Thing");
  thing->Add<BoxCollider>();
  const Camera& camera = *Camera::Main();
  const auto hits = [&](Vec2 point) {
    std::string names;
    for (const WorldHit& hit : PointerEvents::WorldHitsAt(camera, PixelOf(point)))
      names += hit.object->Name() + " ";
    return names;
  };
  EXPECT_EQ(hits({90, 90}), "Thing ");
  EXPECT_EQ(hits({100, 0}), "");
  Cover(Color::Clear);
  Frame();
  EXPECT_EQ(hits({90, 90}), "Overlay Thing ");
  EXPECT_EQ(hits({530, -950}), "Overlay ");
}

TEST(AssetManagerTest, FileAddressesAreEscaped) {
  EXPECT_EQ(AssetManager::GetFileURL("/a b/ü?x=1"), "file:///a%20b/%C3%BC?x=1");
  EXPECT_EQ(AssetManager::GetFileURL("jar:file:///base.apk!/a b"), "jar:file:///base.apk!/a%20b");
}

TEST_F(ModalOverlayTest, SmallTexturesAreShared) {
  const auto texture = AssetManager::GetSmallTexture({1, 0.5f, 0, 0.2f});
  EXPECT_EQ(AssetManager::GetSmallTexture({1, 0.5f, 0, 0.2f}), texture);
  EXPECT_NE(AssetManager::GetSmallTexture({1, 0.5f, 0, 0.3f}), texture);
  EXPECT_EQ(texture->Width(), 4);
  EXPECT_EQ(texture->Get(3, 3), (Pixel{255, 128, 0, 51}));
}

}  // namespace
}  // namespace tansy
