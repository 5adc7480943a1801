/*
 * Checks five small screen behaviours: covering the screen, pulsing, fading in a scene, a waiting
 * canvas and a curtain between maps. The animated ones are instantiated from the templates below
 * and observed after chosen times, while the scaling component is added to a bare object. Two
 * tests depend on state outside their object: the last scene type in GameManager and the single
 * ConnectingServerCanvas instance.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/shell/manager/GameManager.h"
#include "game/widgets/behaviours/AutoScreenScale.h"
#include "game/widgets/behaviours/ConnectingServerCanvas.h"
#include "game/widgets/behaviours/MapSwitchAnim.h"

namespace tansy {
namespace {

class BehavioursTest : public ContentTest {
 protected:
  BehavioursTest()
      : ContentTest(
            {{"templates/Pulse.json", R"({"scale": 0.5, "AutoTweenScale": {}})"},
             {"templates/Dusk.json",
              R"({"Image": {"color": "#ff0000"}, "FullScreenFadeIn": {"_curve": [[0, 1], [0.8, 0]]}})"},
             {"templates/Waiting.json",
              R"({"CanvasGroup": {}, "CanvasGroupFade": {}, "ConnectingServerCanvas": {}})"},
             {"templates/Curtain.json",
              R"({"MapSwitchAnim": {"Anim": "Cloth"}, "children": {"Cloth": {"SkeletalGraphic": {}}}})"}}) {}
};

TEST_F(BehavioursTest, BackgroundsCoverTheScreen) {
  // Without useSelfSize, z keeps its 1; with it, the three axes are scaled alike. A height of 0
  // gives no usable ratio and leaves the scale at 1.
  const struct {
    bool useSelfSize;
    int width, height;
    Vec3 scale;
  } cases[] = {{false, 0, 0, {1.125f, 1.125f, 1}},
               {true, 1080, 2160, {1.125f, 1.125f, 1.125f}},
               {true, 2160, 1080, {2, 2, 2}},
               {true, 1080, 0, {1, 1, 1}}};
  for (const auto& [useSelfSize, width, height, scale] : cases) {
    const Ref<AutoScreenScale> cover = Scene::Create("background")->Add<AutoScreenScale>();
    cover->useSelfSize = useSelfSize;
    cover->mWidth = width;
    cover->mHeight = height;
    Frame();
    EXPECT_EQ(cover->GetNode().LocalScale(), scale) << width << " x " << height;
  }
}

TEST_F(BehavioursTest, PulseRestoresTheOriginalSize) {
  const Ref<SceneObject> object = Assets::Instantiate("Pulse");
  // The pulse goes from 0.5 to 1.2 in one second and back in the next. Ending at 1.2 leaves the
  // object far from its own size when it is deactivated.
  for (const float scale : {1.2f, 0.5f, 1.2f}) {
    Run(1);
    EXPECT_NEAR(object->GetNode().LocalScale().x, scale, 0.01f);
  }
  // Deactivating must bring back the exact size at once, without a frame in between.
  object->SetActive(false);
  EXPECT_EQ(object->GetNode().LocalScale(), Vec3(0.5f, 0.5f, 0.5f));
}

TEST_F(BehavioursTest, OnlyTheFirstSceneFadesIn) {
  const Ref<SceneObject> dusk = Assets::Instantiate("Dusk");
  // The curve falls from 1 to 0 in 0.8 seconds, so alpha is about 0.5 after 0.4 seconds. The red
  // channel must stay as it was.
  Run(0.4f);
  EXPECT_NEAR(dusk->Get<Image>()->Alpha(), 0.5f, 0.03f);
  EXPECT_EQ(dusk->Get<Image>()->GetColor().r, 1);
  Run(0.5f);
  // The reference turns false once the object is gone, which shows that the finished fade removes
  // its object.
  EXPECT_FALSE(dusk);

  // With another scene before this one there is nothing to fade in, and the object is destroyed
  // already while it is instantiated.
  GameManager::Instance()->LastSceneType = SceneType::AreaScene;
  EXPECT_TRUE(Assets::Instantiate("Dusk")->IsDestroyed());
}

TEST_F(BehavioursTest, OnlyOneWaitingCanvasExistsAndItFadesIn) {
  const Ref<SceneObject> first = Assets::Instantiate("Waiting");
  // The second canvas gives way during its own creation, so instance() still returns the first.
  // That one starts hidden until Show is called.
  EXPECT_TRUE(Assets::Instantiate("Waiting")->IsDestroyed());
  const Ref<ConnectingServerCanvas> canvas = ConnectingServerCanvas::instance();
  EXPECT_EQ(canvas, first->Get<ConnectingServerCanvas>());
  EXPECT_FALSE(first->ActiveSelf());
  canvas->Show();
  // Half the alpha after 0.15 seconds means a fade of about 0.3 seconds; at 0.35 it must have
  // stopped at exactly 1.
  Run(0.15f);
  EXPECT_NEAR(first->Get<CanvasGroup>()->Alpha(), 0.5f, 0.06f);
  Run(0.2f);
  EXPECT_EQ(first->Get<CanvasGroup>()->Alpha(), 1);
  // Hiding has no fade: both the object and the flag must be off straight after the call.
  canvas->Hide();
  EXPECT_FALSE(first->ActiveSelf() || canvas->IsShowing());
}

TEST_F(BehavioursTest, CurtainReportsWhenItIsClosedAndWhenItIsOpen) {
  const Ref<MapSwitchAnim> curtain = Assets::Instantiate("Curtain")->Get<MapSwitchAnim>();
  curtain->SetCallback({this, [this](const AnimationEntry& entry) { Note("closed by " + entry.name); }},
                       {this, [this](const AnimationEntry& entry) { Note("open by " + entry.name); }});
  // Folding plays "in" and calls the first callback, unfolding plays "out" and calls the second.
  // The callbacks are set once for three runs, so they must survive being called.
  for (const bool isFolding : {true, false, true}) {
    curtain->Play(isFolding);
    Run(0.6f);
  }
  EXPECT_EQ(happened, (std::vector<std::string>{"closed by in", "open by out", "closed by in"}));
}

}  // namespace
}  // namespace tansy
