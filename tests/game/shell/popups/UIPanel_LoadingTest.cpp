/*
 * Checks the progress bar, the changing hints and the intro film of the loading panel. The fixture
 * opens a panel for each test, and the tests move the time forward and read the parts of the panel
 * directly. The film runs as a routine whose handle becomes false when it is over.
 */
#include <set>

#include "engine/audio/VideoPlayer.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/popups/UIPanel_Loading.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class UIPanel_LoadingTest : public GameTest {
 protected:
  Ref<UIPanel_Loading> panel = Show<UIPanel_Loading>();
};

TEST_F(UIPanel_LoadingTest, BarMovesToItsLatestValue) {
  panel->SetLoadingProcess(0.4f, 0);
  EXPECT_EQ(panel->slider_loading->Value(), 0.4f);
  // This slow move is replaced after half a second. The bar must still be at 0.5 a second after
  // the new move has ended, so the old one must not continue.
  panel->SetLoadingProcess(1, 5);
  Run(0.5f);
  panel->SetLoadingProcess(0.5f, 0.1f);
  Run(0.2f);
  EXPECT_EQ(panel->slider_loading->Value(), 0.5f);
  Run(1);
  EXPECT_EQ(panel->slider_loading->Value(), 0.5f);
}

TEST_F(UIPanel_LoadingTest, TipChangesEveryFiveSeconds) {
  std::set<std::string> tips;
  std::string last = panel->text_chat->GetText();
  // Starts high so that the first change passes the check, whenever it comes. Later changes must
  // be at least 49 steps of 0.1 seconds apart, one step less than five seconds to allow for
  // rounding.
  int steps = 100;
  for (int i = 0; i < 2000; ++i, ++steps) {
    Engine::Step(0.1f);
    const std::string tip = panel->text_chat->GetText();
    if (tip == last) continue;
    EXPECT_GE(steps, 49);
    tips.insert(last = tip);
    steps = 0;
  }
  EXPECT_EQ(tips.size(), 5u);
}

TEST_F(UIPanel_LoadingTest, IntroEndsByItselfOrWhenSkipped) {
  for (const bool isSkipped : {true, false}) {
    const RoutineHandle intro = panel->Start(panel->PlayVideo());
    Run(0.5f);
    ASSERT_TRUE(intro);
    EXPECT_TRUE(panel->videoTansyRawImage->Object().ActiveInScene());
    if (isSkipped)
      Tap(MiddleOf(panel->skipBtn->Object()));
    else
      for (int second = 0; second < 20; ++second) Engine::Step(1);
    Frame();
    EXPECT_FALSE(intro);
    EXPECT_FALSE(panel->videoTansy->IsPlaying());
    EXPECT_FALSE(panel->skipBtn->Object().ActiveInScene());
    EXPECT_FALSE(panel->videoTansyRawImage->Object().ActiveInScene())
        << "The last picture of the film is still visible after its end.";
  }
}

TEST_F(UIPanel_LoadingTest, IntroThatCantPlayEndsAtOnce) {
  const RoutineHandle intro = panel->Start(panel->PlayVideo());
  // Stop the video, as it does automatically if its file is missing.
  panel->videoTansy->Stop();
  for (int i = 0; i < 5; ++i) {
    Frame();
    EXPECT_FALSE(panel->skipBtn->Object().ActiveSelf()) << "The skip button is shown although no film plays.";
  }
  EXPECT_FALSE(intro);
}

}  // namespace
}  // namespace tansy
