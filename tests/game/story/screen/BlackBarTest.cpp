/*
 * Follows the black bars through showing, sliding and hiding, and records their two events in
 * `happened`. The bars react to `currBlockCutscene` of the cut scene manager, so the test sets
 * that field and needs no real scene.
 */
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/screen/BlackBar.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class BlackBarTest : public GameTest {};

TEST_F(BlackBarTest, BarsShowOnlyDuringBlockingScenes) {
  const Ref<BlackBar> bars = BlackBar::Current();
  bars->Showed.Add(this, [this](Ref<Component>) { Note("showed"); });
  bars->Hided.Add(this, [this](Ref<Component>) { Note("hidden"); });
  // Without a blocking scene this call does nothing and reports nothing. Of the two calls in the
  // loop below, only one is reported, so the list at the end holds a single "showed" before
  // "hidden".
  bars->Show();
  EXPECT_FALSE(bars->IsShow());
  const Ref<CutsceneManager> cutscenes = CutsceneManager::Current();
  cutscenes->currBlockCutscene = cutscenes->Object().Add<Cutscene>();
  for (int i = 0; i < 2; ++i) bars->Show();
  const Ref<SceneObject> above = Object("BlackBar/Content/Above/Content");
  // No frame has run since the bars were shown, so this is still the position where they start.
  const float outside = above->GetNode().Position().y;
  Run(1);
  EXPECT_LT(above->GetNode().Position().y, outside);
  bars->Hide();
  EXPECT_TRUE(above->ActiveInScene()) << "The bars must move out of the screen before they are hidden.";
  EXPECT_FALSE(Object("BlackBar/Skip/Content")->ActiveSelf());
  Run(1);
  EXPECT_FALSE(above->ActiveInScene());
  // The bars can be shown again after they were hidden.
  EXPECT_FALSE(bars->IsShow());
  bars->Show();
  EXPECT_TRUE(above->ActiveInScene());
  EXPECT_EQ(happened, (std::vector<std::string>{"showed", "hidden", "showed"}));
}

}  // namespace
}  // namespace tansy
