/*
 * Checks the short texts that appear over the game and fade by themselves. The helpers show a tip
 * and collect the tip objects below the top layer, either the active ones or all, which separates
 * visible tips from finished ones that are kept for reuse. The tests control the time, because the
 * age of a tip decides whether the same text may appear again.
 */
#include <algorithm>

#include "engine/core/Camera.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/popups/TextTipSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class TextTipSystemTest : public GameTest {
 protected:
  static void Show(Vec3 position = Vec3(0), const std::string& text = "No room") {
    TextTipSystem::Instance().ShowTip(position, text);
  }
  static std::vector<Ref<UI_TextTip>> Tips(Search search) {
    return UISystem::Instance().topRootTran->Object().AllInChildren<UI_TextTip>(search);
  }
};

TEST_F(TextTipSystemTest, UpToTwentyFinishedTipsAreReused) {
  Show();
  Run(0.1f);
  Show();
  // Together with the two calls above, this makes 26 requests. The repeated "No room" is skipped,
  // which leaves 25 visible tips. Only 20 of them are kept once they have finished.
  for (int i = 1; i < 25; ++i) Show(Vec3(0), std::to_string(i));
  Run(0.1f);
  EXPECT_EQ(Tips(Search::ActiveOnly).size(), 25u) << "The same text must not be shown over itself.";
  Run(3);
  EXPECT_EQ(Tips(Search::All).size(), 20u);
  EXPECT_TRUE(Tips(Search::ActiveOnly).empty());
  Show();
  EXPECT_EQ(Tips(Search::ActiveOnly).size(), 1u) << "A finished tip must be reused immediately.";
}

TEST_F(TextTipSystemTest, SameTextComesAgainWhenTheFirstOneFades) {
  Show();
  // By now the first tip is old enough for its text to be shown again. After another 0.6 seconds
  // only the second one is left, fully opaque.
  Run(1.9f);
  Show();
  Run(0.6f);
  EXPECT_EQ(Tips(Search::ActiveOnly).size(), 1u);
  EXPECT_EQ(Tips(Search::ActiveOnly).front()->t_Tip->Alpha(), 1);
}

TEST_F(TextTipSystemTest, DestroyedTipIsReplacedByANewOne) {
  for (const char* text : {"No room", "No energy"}) Show(Vec3(0), text);
  Run(3);
  // One of the two kept tips is gone, so showing both texts again needs a new object for one of
  // them.
  Tips(Search::All).back()->Object().Destroy();
  for (const char* text : {"No room", "No energy"}) Show(Vec3(0), text);
  Run(0.1f);
  EXPECT_EQ(Tips(Search::ActiveOnly).size(), 2u);
}

TEST_F(TextTipSystemTest, TipStaysInsideTheScreen) {
  const Ref<Camera> camera = UISystem::Instance().UICamera;
  const float left = camera->ViewportToWorld({0, 0, 0}).x, right = camera->ViewportToWorld({1, 0, 0}).x;
  // Shows a tip at `x`, and returns the left and the right edge of its background.
  const auto edges = [](float x, const std::string& words) {
    Show({x, 0, 0}, words);
    Engine::Step(0.1f);
    const Ref<Rect> plate = Tips(Search::ActiveOnly).back()->plate->GetRect();
    return Vec2(plate->WorldCorners()[0].x, plate->WorldCorners()[2].x);
  };
  const float first = edges(left, "At the edge").x, last = edges(right, "At the edge").y;
  EXPECT_TRUE(first > left && first < left + 0.3f) << first - left;
  EXPECT_TRUE(last < right && last > right - 0.3f) << last - right;
  const Vec2 longest = edges(right, std::string(200, 'w'));
  EXPECT_TRUE(longest.x > left && longest.y < right) << longest.x << " " << longest.y;
  // A tip at x = 0 must be centered, so its left edge is the negative of its right edge.
  const Vec2 middle = edges(0, "In the middle");
  EXPECT_NEAR(middle.x, -middle.y, 0.001f);
}

}  // namespace
}  // namespace tansy
