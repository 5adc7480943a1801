/*
 * Checks the overlays that cover the game: the black screen with its round opening, the fade of a
 * canvas group, and the casino. Each test starts an overlay, lets game time pass, and looks at its
 * visibility and at the order of the notes that its listeners leave.
 */
#include "engine/core/Screen.h"
#include "game/widgets/overlays/BlackScreen.h"
#include "game/widgets/overlays/CanvasGroupFade.h"
#include "game/widgets/overlays/Casino.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

class OverlaysTest : public GameTest {
 protected:
  Delegate<> Noting(std::string what) {
    // The text is copied into the delegate, because the parameter is gone by the time an animation
    // ends.
    return {this, [this, what] { Note(what); }};
  }
};

TEST_F(OverlaysTest, OpeningIsRoundOnEveryScreenAndHidesTheOverlay) {
  const Ref<BlackScreen> screen = BlackScreen::Current();
  EXPECT_FALSE(screen->IsShow());
  screen->ZoomIn();
  Run(0.5f);
  screen->ZoomOut();
  // The opening ends between 0.9 and 1 s after `ZoomOut`.
  Run(0.9f);
  EXPECT_TRUE(screen->IsShow());
  Run(0.1f);
  EXPECT_FALSE(screen->IsShow());
  screen->UpdateMaskTex(2);
  const std::shared_ptr<Material> material = Object("BlackScreen/Content")->Get<Image>()->GetMaterial();
  const float shape = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  // The width is scaled by the shape of the screen to keep the hole round. The offset keeps it in
  // the middle: for a shape of 0.5, the scale is 0.25 and the offset 0.375, and 0.375 + 0.25 / 2 =
  // 0.5.
  EXPECT_EQ(material->TextureScale(BlackScreen::MaskTex), Vec2(0.5f * shape, 0.5f));
  EXPECT_EQ(material->TextureOffset(BlackScreen::MaskTex), Vec2(0.5f - 0.25f * shape, 0.25f));
}

TEST_F(OverlaysTest, ListenerOfAClosedScreenCanOpenItAgain) {
  const Ref<BlackScreen> screen = BlackScreen::Current();
  screen->ZoomIn();
  screen->Hided.Add(this, [this, screen](Ref<Component>) {
    Note("hidden");
    // The listener starts the next animation while it is still being called. The condition lets it
    // do so only once, otherwise the screen would never come to rest.
    if (happened.size() == 1) screen->ZoomOut();
  });
  Run(4);
  EXPECT_FALSE(screen->IsShow());
  EXPECT_EQ(happened, (Lines{"hidden", "hidden"}));
}

TEST_F(OverlaysTest, NewFadeReplacesTheRunningOne) {
  const Ref<CanvasGroupFade> fade = Scene::Create("faded")->Add<CanvasGroupFade>();
  fade->FadeInAnim(Noting("in"));
  Run(0.15f);
  EXPECT_NEAR(fade->canvasGroup->Alpha(), 0.5f, 0.06f);
  fade->FadeInAnim(Noting("ignored"));
  fade->FadeOutAnim(Noting("out"));
  Note("later");
  Run(0.12f);
  EXPECT_EQ(fade->canvasGroup->Alpha(), 0);
  fade->ActionAnim(0, Noting("at once"));
  fade->ResetAlpha();
  EXPECT_EQ(fade->canvasGroup->Alpha(), 1);
  // The second fade-in is dropped together with its delegate. The first one still reports, before
  // "later", although it is replaced half way. A fade of no length reports without waiting for a
  // frame.
  EXPECT_EQ(happened, (Lines{"in", "later", "out", "at once"}));
}

TEST_F(OverlaysTest, TouchClosesTheCasino) {
  const Ref<SceneObject> canvas = Scene::Create("Above all");
  // The high sorting order puts the casino above other canvases, so that the tap in the middle
  // reaches it.
  canvas->Add<Canvas>()->SetSortingOrder(99);
  Assets::Instantiate("Casino", canvas->GetNode());
  Frame();
  const Ref<Casino> casino = Casino::Current();
  EXPECT_FALSE(casino->IsShow());
  casino->Show();
  // Showing it twice must not build its content twice.
  casino->Show();
  EXPECT_EQ(Object("Casino/Content")->GetNode().ChildCount(), 1u);
  Frame();
  Tap(Vec2(Screen::Width() / 2.0f, Screen::Height() / 2.0f));
  EXPECT_FALSE(casino->IsShow());
  EXPECT_EQ(Object("Casino/Content")->GetNode().ChildCount(), 0u);
}

}  // namespace
}  // namespace tansy
