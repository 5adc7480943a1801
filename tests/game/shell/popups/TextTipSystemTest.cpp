#include <algorithm>

#include "engine/core/Camera.h"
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

TEST_F(TextTipSystemTest, FinishedTipsAreUsedAgainUpToTwenty) {
  for (int i = 0; i < 25; ++i) Show();
  Run(0.1f);
  EXPECT_EQ(Tips(Search::ActiveOnly).size(), 25u);
  Run(3);
  EXPECT_EQ(Tips(Search::All).size(), 20u);
  EXPECT_TRUE(Tips(Search::ActiveOnly).empty());
  Show();
  EXPECT_EQ(Tips(Search::ActiveOnly).size(), 1u) << "an idle one comes at once";
}

TEST_F(TextTipSystemTest, ADestroyedTipCostsNoRequest) {
  for (int i = 0; i < 2; ++i) Show();
  Run(3);
  Tips(Search::All).back()->Object().Destroy();
  for (int i = 0; i < 2; ++i) Show();
  Run(0.1f);
  EXPECT_EQ(Tips(Search::ActiveOnly).size(), 2u);
}

TEST_F(TextTipSystemTest, TheTextStaysInsideTheScreen) {
  const Ref<Camera> camera = UISystem::Instance().UICamera;
  const float left = camera->ViewportToWorld({0, 0, 0}).x, right = camera->ViewportToWorld({1, 0, 0}).x;
  // Where the text begins and ends; what is wider than its label goes on in another line.
  const auto edges = [](float x, const std::string& words) {
    Show({x, 0, 0}, words);
    Engine::Step(0.1f);
    const Ref<Text> text = Tips(Search::ActiveOnly).back()->t_Tip;
    const float half = std::min(text->PreferredWidth(), text->GetRect()->Size().x) / 2;
    return Vec2(text->GetNode().ToWorld({-half, 0, 0}).x, text->GetNode().ToWorld({half, 0, 0}).x);
  };
  EXPECT_NEAR(edges(left, "At the edge").x, left + 0.1f, 0.001f);
  EXPECT_NEAR(edges(right, "At the edge").y, right - 0.1f, 0.001f);
  const Vec2 longest = edges(right, std::string(200, 'w'));
  EXPECT_TRUE(longest.x > left && longest.y < right) << longest.x << " " << longest.y;
  const Vec2 middle = edges(0, "In the middle");
  EXPECT_NEAR(middle.x, -middle.y, 0.001f);
}

}  // namespace
}  // namespace tansy
