/*
 * Checks three small effects: a bubble that closes on a touch elsewhere, a reward text that flies
 * to its button, and a red dot that jumps at a corner. Each test builds its objects below the top
 * layer of the UI and samples them at chosen times. The waiting times are therefore tied to the
 * lengths of the animations.
 */
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/PanelTipScale.h"
#include "game/shell/panels/RedPointAnimation.h"
#include "game/shell/panels/UIEffect_Reward.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class PanelEffectsTest : public GameTest {
 protected:
  Ref<SceneObject> Make(const char* name) { return Scene::Create(name, UISystem::Instance().topRootTran); }
};

TEST_F(PanelEffectsTest, TouchOutsideABubbleClosesIt) {
  const Ref<SceneObject> bubble = Make("Bubble"), other = Make("Other");
  bubble->Add<PanelTipScale>();
  const auto touch = [](const std::vector<Ref<SceneObject>>& objects) {
    GameManager::Instance()->InputCheckAction(objects);
  };
  // The second pass shows that a bubble works again after it was closed and reopened.
  for (int i = 0; i < 2; ++i) {
    bubble->SetActive(true);
    Run(0.3f);
    EXPECT_EQ(bubble->GetNode().LocalScale(), Vec3(1));
    // This touch comes 0.3 s after opening and must be ignored. The same touch closes the bubble
    // further below, when it has been open for longer.
    touch({other});
    Run(0.5f);
    EXPECT_TRUE(bubble->ActiveSelf()) << "A double tap must not close the bubble again.";
    // A touch that also hits the bubble itself counts as inside.
    touch({other, bubble});
    Run(0.3f);
    EXPECT_TRUE(bubble->ActiveSelf());
    touch({other});
    Run(0.3f);
    EXPECT_FALSE(bubble->ActiveSelf());
  }

  // Finger 1 is not released, so the tap below comes while another touch is still active.
  Input::Press(1, {20, 300});
  Run(0.3f);
  bubble->SetActive(true);
  Run(1);
  Tap(Vec2(270, 600));
  Run(0.3f);
  EXPECT_FALSE(bubble->ActiveSelf()) << "While a thumb rests on the screen, the bubble doesn't close.";
}

TEST_F(PanelEffectsTest, RewardEffectPlaysOnceAtATimeAndAgainAfterBeingHidden) {
  const Ref<SceneObject> button = Make("Button");
  const Ref<UIEffect_Reward> effect = button->Add<UIEffect_Reward>();
  const auto shown = [&] { return effect->effectGo->ActiveSelf() ? effect->t_count->GetText() : ""; };
  effect->playEff("5");
  Run(0.2f);
  // A call during a running effect is dropped, so the text stays "+5".
  effect->playEff("7");
  Run(0.5f);
  EXPECT_EQ(shown(), "+5");
  Run(2);
  EXPECT_EQ(shown(), "");

  effect->playEff("8");
  Run(0.2f);
  // Hiding the button interrupts the effect. If it still counted as running afterwards, "9" would
  // be dropped just as "7" was above.
  button->SetActive(false);
  button->SetActive(true);
  effect->playEff("9");
  Run(0.7f);
  EXPECT_EQ(shown(), "+9");
  Run(2);

  for (const float place : {-400.0f, 400.0f}) {
    button->GetNode().SetLocalPosition({place, 0, 0});
    effect->playEff("1");
    Run(0.7f);
    // The position is relative to the button. For a button at -400 the effect must start at a
    // positive x, and for one at 400 at a negative x, so the product is negative in both cases.
    EXPECT_LT(effect->effectGo->GetNode().LocalPosition().x * place, 0)
        << "The effect must come from the middle of the screen.";
    Run(2);
  }
}

TEST_F(PanelEffectsTest, RedDotJumpsAtTheCornerOfItsButton) {
  const Ref<SceneObject> button = Make("Button");
  button->MakeRect().SetSize({100, 100});
  const Ref<SceneObject> dot = Assets::Instantiate("Badge", button->GetNode());
  const auto lowerEdge = [&] { return dot->GetRect()->WorldCorners()[0].y; };
  const float unit = button->GetNode().WorldScale().y, rest = lowerEdge();
  // Dividing by the scale gives the height in the button's own units, so the expected values don't
  // depend on the size of the screen.
  const auto height = [&] { return (lowerEdge() - rest) / unit; };
  Run(0.3f);
  EXPECT_NEAR(height(), 0, 0.01f) << "At the start of its jump, the red dot must stay at its position.";
  Run(0.75f);
  EXPECT_NEAR(height(), 4, 0.01f);
  dot->SetActive(false);
  Run(1);
  // The dot stands still while it is inactive.
  EXPECT_NEAR(height(), 4, 0.01f);
  dot->SetActive(true);
  Run(1.8f);
  EXPECT_NEAR(height(), 0, 0.01f);
  // This is 1.8 + 1.15 = 2.95 s after the dot was activated, which is 1.9 s later than the 1.05 s
  // at which it was first found at the top.
  Run(1.15f);
  EXPECT_NEAR(height(), 4, 0.01f) << "The red dot must jump again after a pause.";
  button->GetRect()->SetSize({100, 160});
  Run(1.9f);
  // The button grows by 60 around its middle, so its upper edge rises by 30, and the jump of 4
  // comes on top.
  EXPECT_NEAR(height(), 4 + 30, 0.01f) << "The red dot must follow the corner of its button.";
}

}  // namespace
}  // namespace tansy
