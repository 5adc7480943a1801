/*
 * Tests particles and the colour effect by what can be seen: the tests capture the picture and
 * measure its pixels. The fixture puts an effect on a canvas, where it starts playing by itself.
 * `Covered` turns a capture into a number that tests compare between moments or between two ways
 * of drawing.
 */
#include <gmock/gmock.h>

#include "engine/core/Screen.h"
#include "engine/effects/ColorEffect.h"
#include "engine/effects/Particles.h"
#include "engine/ui/InterfaceTest.h"

namespace tansy {
namespace {

class ParticlesTest : public InterfaceTest {
 protected:
  /// Returns the share of the screen that particles cover, in hundredths of a percent.
  long Covered() {
    const std::shared_ptr<Texture> picture = Interface::Capture();
    long lit = 0;
    for (int y = 0; y < picture->Height(); ++y)
      for (int x = 0; x < picture->Width(); ++x) lit += picture->Get(x, y).r > 127;
    // A pixel counts if its red value is above 127. Multiplying before the integer division keeps
    // small shares: one lit pixel in 200 gives 50.
    return lit * 10000 / (picture->Width() * picture->Height());
  }

  Ref<Particles> particles = Scene::Create("Effect", AddCanvas("Canvas")->GetNode())->Add<Particles>();
};

TEST_F(ParticlesTest, PlayingBurstsOnceAndEnds) {
  EXPECT_TRUE(particles->IsPlaying());
  Run(0.2f);
  EXPECT_GT(Covered(), 50);
  Run(2);
  EXPECT_TRUE(particles->HasStopped());
  EXPECT_EQ(Covered(), 0);
  // Several calls of `Play` in one frame start only one burst.
  particles->Play();
  Run(0.2f);
  const long once = Covered();
  Run(2);
  particles->Play();
  particles->Play();
  Run(0.2f);
  // The tolerance lets two bursts differ a little, but is meant to reveal a doubled one.
  EXPECT_NEAR(Covered(), once, once / 3);
}

TEST_F(ParticlesTest, StopPauseAndClearControlWhatIsShown) {
  // `stopped` and `seen` are expected right after the action, and `seenLater` two seconds after
  // it. A plain `Stop` lets the visible particles live to their end, even after `Pause`, while
  // `Stop(true)` removes them at once.
  const struct {
    const char* what;
    std::function<void(Particles&)> act;
    bool stopped, seen, seenLater;
  } cases[] = {
      {"stop", [](Particles& p) { p.Stop(); }, false, true, false},
      {"clear", [](Particles& p) { p.Stop(true); }, true, false, false},
      {"pause", [](Particles& p) { p.Pause(); }, false, true, true},
      {"pause and stop", [](Particles& p) { p.Pause(), p.Stop(); }, false, true, false},
      {"switch off", [](Particles& p) { p.Object().SetActive(false); }, true, false, false},
      {"a very long frame", [](Particles&) { Engine::Step(1e5f); }, true, false, false},
  };
  for (const auto& one : cases) {
    // An earlier case may have switched the object off or paused it, so each case starts a new
    // burst.
    particles->Object().SetActive(true);
    particles->Play();
    Run(0.2f);
    one.act(*particles);
    EXPECT_EQ(particles->HasStopped(), one.stopped) << one.what;
    EXPECT_EQ(Covered() > 0, one.seen) << one.what;
    Run(2);
    EXPECT_EQ(Covered() > 0, one.seenLater) << one.what;
  }
  particles->SetEmitting(false);
  // Remove what the last case left, so that anything seen later would be newly emitted.
  particles->Stop(true);
  particles->Play();
  Run(0.2f);
  EXPECT_EQ(Covered(), 0);
}

TEST_F(ParticlesTest, LookTheSameOnACanvasAndInTheWorld) {
  Run(0.2f);
  const long below = Covered();
  // The first effect must be gone before the next capture, or both would be counted. Both are
  // measured at the same age of 0.2 seconds.
  particles->Object().DestroyNow();
  Scene::Create("Effect")->Add<Particles>();
  Run(0.2f);
  EXPECT_EQ(Covered(), below);
}

TEST_F(ParticlesTest, LengthScaleStretchesParticlesForward) {
  // A single particle that doesn't move. It reaches from the middle of the screen upwards, and is about 100
  // units wide and 500 high.
  particles->Object().DestroyNow();
  const Ref<SceneObject> object = Scene::Create("Beam");
  // The object stays inactive until its values are read, so that the effect starts with them and
  // not with its defaults.
  object->SetActive(false);
  const Ref<Particles> beam = object->Add<Particles>();
  ReadContext context;
  ReadMembers(
      TypeOf<Particles>().record(*beam), MembersOf<Particles>(),
      Json::Parse(
          R"({"burst": 1, "speed": 0, "gravity": 0, "startSize": 100, "endSize": 1, "lengthScale": 5})"),
      context);
  object->SetActive(true);
  Run(0.2f);
  // The first point shows all three colours, which means white. The beam reaches it only because
  // its size of 100 is stretched by 5. The points below and beside it stay black.
  EXPECT_EQ(SeenAt({0, 300}) + SeenAt({0, -150}) + SeenAt({150, 0}), "redgreenblueblackblack");
  beam->SetLengthScale(0);
  EXPECT_EQ(SeenAt({0, 20}), "black");
}

TEST_F(ParticlesTest, ColorEffectTintsWithoutChangingTheImagesColor) {
  const Ref<Image> image = AddBox("Box", AddCanvas("Above", 1), Color::White);
  const Ref<ColorEffect> effect = image->Object().Add<ColorEffect>();
  const auto blue = [] { return Interface::Capture()->Get(Screen::Width() / 2, Screen::Height() / 2).b; };
  const int tinted = blue();
  effect->SetFactor(0.5f);
  const int half = blue();
  effect->SetEnabled(false);
  EXPECT_EQ(blue(), 255);
  // The default factor tints the white box most, half the factor less, and a disabled effect not
  // at all.
  EXPECT_LT(tinted, half);
  EXPECT_LT(half, 255);
  EXPECT_EQ(image->GetColor(), Color::White);
}

}  // namespace
}  // namespace tansy
