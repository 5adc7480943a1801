/*
 * Runs the show, hide, press and breathe actions of UIElementEffect on an element with one child,
 * `view`, and checks what they leave behind when they end or are cut off. A test first adds
 * actions with their roles while the element is inactive, then calls Begin, which activates it and
 * starts the notes. After that it triggers actions and lets time pass. The scale, alpha, rotation
 * and active state of `view` show the effect, and `happened` shows how the actions ended.
 */
#include <cmath>

#include "base/Numbers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "game/widgets/effects/UIElementEffect.h"
#include "game/widgets/effects/UIElementEffectActions.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

class UIElementEffectTest : public EngineTest {
 protected:
  template <class Action>
  Ref<Action> Add(UIElementEffectRole role) {
    // The role has to be set before Begin, because the effect collects its actions when the
    // element is activated.
    const Ref<Action> action = element->Add<Action>();
    action->role = role;
    return action;
  }
  /// Activates the element, so that its effect finds the actions that the test has added. From then on, each
  /// action that ends is noted in `happened`.
  UIElementEffect& Begin() {
    element->SetActive(true);
    // While the callback runs, the effect still answers for the action that has just ended, so the
    // name can be asked from it. "breathe" is what remains if the other four don't apply.
    effect->actionFinishCallback = {this, [this](bool interrupted) {
                                      const char* const name = effect->IsShowAction()   ? "show"
                                                               : effect->IsHideAction() ? "hide"
                                                               : effect->IsDownAction() ? "down"
                                                               : effect->IsUpAction()   ? "up"
                                                                                        : "breathe";
                                      Note(std::string(name) + (interrupted ? " interrupted" : " over"));
                                    }};
    return *effect;
  }
  std::string Width() const { return NumberText(std::round(view->LocalScale().x * 100) / 100); }

  // Members are initialized from top to bottom: the view and the effect below need the element to
  // exist, and it must be inactive before the effect is added.
  Ref<SceneObject> element = [] {
    const Ref<SceneObject> made = Scene::Create("element");
    made->SetActive(false);
    return made;
  }();
  Ref<Node> view = Scene::Create("Content", element->GetNode())->GetNode();
  Ref<UIElementEffect> effect = element->Add<UIElementEffect>();
};

TEST_F(UIElementEffectTest, PressedButtonShrinksAndReturnsToItsSize) {
  element->Add<Button>();
  view->SetLocalScale(2);
  Begin();
  Lines widths;
  // The test adds no action for down or up, so the effect brings its own. It shrinks to 0.85 of
  // the size set above: 2 * 0.85 = 1.7.
  effect->OnDown(element);
  Run(0.2f);
  widths.push_back(Width());
  effect->OnUp(element);
  // Letting go must not make the size jump; the growth back to 2 starts from the 1.7 already
  // reached.
  widths.push_back(Width());
  Run(0.15f);
  widths.push_back(Width());
  EXPECT_EQ(widths, (Lines{"1.7", "1.7", "2"}));
  EXPECT_FLOAT_EQ(effect->HideAnim(), 1);
  effect->OnDown(element);
  EXPECT_TRUE(effect->IsHideAction()) << "A press must not stop the animation that hides the element.";
  EXPECT_EQ(happened, (Lines{"down over", "up over"}));
}

TEST_F(UIElementEffectTest, ButtonHiddenWhilePressedReturnsInItsFullSize) {
  element->Add<Button>();
  Begin();
  // The button is hidden once during the shrinking and once after it has had time to finish.
  for (const float held : {0.05f, 0.3f}) {
    effect->OnDown(element);
    Run(held);
    EXPECT_LT(view->LocalScale().x, 1);
    // No OnUp arrives here. Switching the element off and on must therefore be enough to bring the
    // size back.
    element->SetActive(false);
    element->SetActive(true);
    Run(0.3f);
    EXPECT_EQ(Width(), "1") << held;
    // With nothing left to animate, the effect is disabled.
    EXPECT_FALSE(effect->Enabled());
  }
}

TEST_F(UIElementEffectTest, ElementAppearsBreathesAndHidesByItself) {
  effect->activeChange = true;
  effect->autoHideTimeLength = 0.5f;
  Add<UIElementEffectFadeInAction>(UIElementEffectRole::Show);
  Add<UIElementEffectFadeOutAction>(UIElementEffectRole::Hide);
  // The 9 seconds outlast the test, so breathing can't end by itself and must be interrupted by
  // the automatic hiding.
  Add<UIElementEffectStableAction>(UIElementEffectRole::Breathe)->delayTime = 9;
  Begin();
  // With activeChange set, the content is switched off until it is shown.
  EXPECT_FALSE(view->Object().ActiveSelf());
  effect->ShowAnim();
  Run(0.3f);
  EXPECT_TRUE(effect->IsBreatheAction());
  EXPECT_TRUE(view->Object().ActiveSelf());
  Run(0.5f);
  EXPECT_FALSE(view->Object().ActiveSelf());
  EXPECT_EQ(happened, (Lines{"show over", "breathe interrupted", "hide over"}));
}

TEST_F(UIElementEffectTest, InterruptedActionRestoresTheElement) {
  effect->activeChange = true;
  const Ref<CanvasGroup> group = view->Object().Add<CanvasGroup>();
  Add<UIElementEffectTagAction>(UIElementEffectRole::Show);
  Add<UIElementEffectPendantSwayHideAction>(UIElementEffectRole::Hide);
  Begin();
  effect->ShowAnim();
  Run(0.05f);
  EXPECT_LT(group->Alpha(), 1);
  // Starting another action first ends the running one and undoes its changes, so alpha and width
  // are whole again before a frame passes.
  effect->HideAnim();
  EXPECT_FLOAT_EQ(group->Alpha(), 1);
  EXPECT_EQ(Width(), "1");
  Run(0.1f);
  effect->ShowAnim();
  EXPECT_TRUE(view->Object().ActiveSelf());
  // The sway turns the view around z. Cut off after 0.1 seconds, it must leave no tilt behind.
  EXPECT_FLOAT_EQ(view->LocalEuler().z, 0);
  // Reset also interrupts the running show action, and the element goes back to being hidden.
  effect->Reset();
  EXPECT_FALSE(view->Object().ActiveSelf());
  EXPECT_EQ(happened, (Lines{"show interrupted", "hide interrupted", "show interrupted"}));
}

TEST_F(UIElementEffectTest, FadedElementIsVisibleAgainWithAnyShowAction) {
  effect->activeChange = true;
  const Ref<CanvasGroup> group = view->Object().Add<CanvasGroup>();
  Add<UIElementEffectPendantJellyPopAction>(UIElementEffectRole::Show);
  Add<UIElementEffectFadeOutAction>(UIElementEffectRole::Hide);
  Begin();
  for (const float seconds : {0.05f, 0.3f}) {
    effect->HideAnim();
    Run(seconds);
    EXPECT_LT(group->Alpha(), 1);
    // The show action here is not a fade, yet alpha must be 1 at once. It is tried after a short
    // and a longer part of the fade-out.
    effect->ShowAnim();
    EXPECT_EQ(group->Alpha(), 1) << seconds;
  }
}

TEST_F(UIElementEffectTest, CallbackCanStartTheNextAction) {
  Add<UIElementEffectNoneAction>(UIElementEffectRole::Show);
  Add<UIElementEffectStableAction>(UIElementEffectRole::Hide)->delayTime = 1;
  Begin();
  // Replaces the callback that takes notes. The show action ends inside ShowAnim, so HideAnim is
  // called before ShowAnim has returned, and the state set there must not be overwritten. Hiding
  // lasts a second, which keeps it running for the check.
  effect->actionFinishCallback = {this, [this](bool) { effect->HideAnim(); }};
  effect->ShowAnim();
  EXPECT_TRUE(effect->IsHideAction());
}

}  // namespace
}  // namespace tansy
