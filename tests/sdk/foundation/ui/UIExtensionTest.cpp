/*
 * Checks how buttons animate their scale and derive their hit margins, and how texts take over a
 * shared font. The fixture passes small JSON templates to ContentTest, and the tests instantiate
 * them by name under one canvas. The scale tests change the input or the activation, let Run
 * advance the time and only then read the scale, so their waits have to match the length of the
 * animations.
 */
#include <gmock/gmock.h>

#include "engine/assets/ContentTest.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "sdk/foundation/ui/extension/AutoChangeTextFont.h"
#include "sdk/foundation/ui/extension/UIButtonScale.h"

namespace tansy::Osprey::UIExtension {
namespace {

using ::testing::FloatNear;
using ::testing::Pointwise;

class UIExtensionTest : public ContentTest {
 protected:
  UIExtensionTest()
      : ContentTest({{"templates/Play.json", R"({
                        "size": 200, "scale": 1.2, "Image": {},
                        "Osprey::UIExtension::UIButtonScale": {"tweenTarget": "Face"},
                        "children": {"Face": {"size": 50, "scale": 1.5}}})"},
                     {"templates/Breath.json", R"({
                        "size": 200, "scale": 2, "Image": {},
                        "Osprey::UIExtension::UIButtonScale": {"needBreath": true}})"},
                     {"templates/Wide.json", R"({
                        "Image": {}, "Osprey::UIExtension::UIButtonScale": {"needRaycastPadding": true}})"},
                     {"templates/Title.json", R"({"Text": "Hello", "AutoChangeTextFont": {}})"}}) {
    canvas->Add<Canvas>();
  }
  Ref<SceneObject> Make(const std::string& name) { return Assets::Instantiate(name, canvas->GetNode()); }
  static float ScaleOf(const Ref<SceneObject>& object) { return object->GetNode().LocalScale().x; }

  const Ref<SceneObject> canvas = Scene::Create("Canvas");
};

TEST_F(UIExtensionTest, PressedButtonShrinksAndSpringsBack) {
  const Ref<SceneObject> button = Make("Play");
  const Ref<SceneObject> face = Object("Canvas/Play/Face");
  const Vec2 finger = MiddleOf(*button);
  Input::Press(0, finger);
  Run(0.1f);
  // The pressed size is relative to the face's own scale: 1.5 * 0.9 = 1.35.
  EXPECT_FLOAT_EQ(ScaleOf(face), 1.35f);
  Input::Release(0, finger);
  Run(0.1f);
  EXPECT_FLOAT_EQ(ScaleOf(face), 1.5f);

  // If the button is deactivated while it is pressed, its face returns to the normal size. The button's own
  // scale stays the same.
  Input::Press(0, finger);
  // The button is switched off after 0.04 seconds, sooner than the 0.1 seconds that the checks
  // above allow for the shrinking.
  Run(0.04f);
  button->SetActive(false);
  Run(0.1f);
  EXPECT_FLOAT_EQ(ScaleOf(face), 1.5f);
  EXPECT_FLOAT_EQ(ScaleOf(button), 1.2f);
}

TEST_F(UIExtensionTest, ButtonBreathesUntilPressed) {
  const Ref<SceneObject> button = Make("Breath");
  std::vector<float> scales;
  // Wait until the animation starts. Then note the scale at the end of each of its steps, and after the first
  // step of its repetition.
  for (const float wait : {1.0f, 0.35f, 0.55f, 0.35f, 0.35f, 0.35f}) {
    Run(wait);
    scales.push_back(ScaleOf(button));
  }
  // The steps end at 0.94, 1.1, 0.98 and 1 times the normal scale, for example 2 * 0.94 = 1.88.
  // One round lasts 0.35 + 0.55 + 0.35 + 0.35 = 1.6 seconds, and the sixth value shows that the
  // next round starts with 0.94 again.
  EXPECT_THAT(scales, Pointwise(FloatNear(0.01f), {2.0f, 1.88f, 2.2f, 1.96f, 2.0f, 1.88f}));
  Tap(*button);
  Run(3);
  EXPECT_FLOAT_EQ(ScaleOf(button), 2);
  button->SetActive(false);
  button->SetActive(true);
  // Activating the button again starts the breathing from its beginning: after 1 second of
  // waiting, the first step takes 0.35 seconds.
  Run(1.35f);
  EXPECT_NEAR(ScaleOf(button), 1.88f, 0.01f);
}

TEST_F(UIExtensionTest, SmallButtonsGetLargerHitMargins) {
  // The 60 by 40 button gets a quarter of its size on each side: 60 * 0.25 = 15 and 40 * 0.25 =
  // 10. The two larger ones get 12 percent, for example 200 * 0.12 = 24 and 80 * 0.12 = 9.6.
  const std::pair<Vec2, Vec4> cases[] = {{{60, 40}, {-15, -10, -15, -10}},
                                         {{100, 50}, {-12, -6, -12, -6}},
                                         {{200, 80}, {-24, -9.6f, -24, -9.6f}}};
  for (const auto& [size, margins] : cases) {
    const Ref<SceneObject> off = Scene::Create("Off", canvas->GetNode());
    // While the parent is inactive, the button can't become active, so the size is already set
    // when it first does.
    off->SetActive(false);
    const Ref<SceneObject> button = Assets::Instantiate("Wide", off->GetNode());
    button->GetRect()->SetSize(size);
    off->SetActive(true);
    EXPECT_LT(glm::distance(button->Get<Image>()->HitMargins(), margins), 1e-4f) << size.x;
  }
}

TEST_F(UIExtensionTest, TextsFollowTheSharedFont) {
  const Ref<AutoChangeTextFont> title = Make("Title")->Get<AutoChangeTextFont>();
  const Ref<Text> text = title->Get<Text>();
  text->SetFont("own");
  title->RefreshFont();
  EXPECT_EQ(text->Font(), "own") << "The font was replaced before a shared font was set.";
  const Delegate<> refresh(&*title, &AutoChangeTextFont::RefreshFont);
  AutoChangeTextFont::AddListener(refresh);
  AutoChangeTextFont::SetTextFont("title");
  EXPECT_EQ(text->Font(), "title");
  // Once the listener is removed, a change of the shared font no longer reaches this text.
  AutoChangeTextFont::RemoveListener(refresh);
  AutoChangeTextFont::SetTextFont("");
  EXPECT_EQ(text->Font(), "title");
}

}  // namespace
}  // namespace tansy::Osprey::UIExtension
