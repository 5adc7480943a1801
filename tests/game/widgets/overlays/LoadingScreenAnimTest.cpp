/*
 * Checks the animation of three panels that cover and clear the screen while something loads. The
 * panels get different numbers of skins and different lengths, so that the tests can tell which
 * panel sends a report and which one limits the choice of a skin.
 */
#include <set>

#include "game/widgets/overlays/LoadingScreenAnim.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

class LoadingScreenAnimTest : public EngineTest {
 protected:
  LoadingScreenAnimTest() {
    // The left and middle panels finish after 0.5 s and the right one after 1 s. The skins are
    // numbered from 0, so the last ones are 5, 4 and 6.
    anim->Left = Panel(6, 0.5f);
    anim->Mid = Panel(5, 0.5f);
    anim->Right = Panel(7, 1);
  }

  /// Makes a panel with this number of skins. Each of its two animations takes `seconds`.
  static Ref<SkeletalGraphic> Panel(int skins, float seconds) {
    SkeletalData data;
    for (int i = 0; i < skins; ++i) data.skins[std::to_string(i)];
    for (const char* name : {LoadingScreenAnim::FoldingAnimName, LoadingScreenAnim::UnfoldingAnimName})
      data.animations[name].length = seconds;
    const Ref<SkeletalGraphic> panel = Scene::Create("panel")->Add<SkeletalGraphic>();
    panel->SetData(std::make_shared<SkeletalData>(data));
    return panel;
  }
  Lines Skins() const { return {anim->Left->Skin(), anim->Mid->Skin(), anim->Right->Skin()}; }

  Ref<LoadingScreenAnim> anim = Scene::Create("anim")->Add<LoadingScreenAnim>();
};

TEST_F(LoadingScreenAnimTest, RightPanelReportsTheCoveredScreenAndLeftPanelTheClearOne) {
  anim->SetCallback({this, [this](const AnimationEntry& entry) { Note("covered by " + entry.name); }},
                    {this, [this](const AnimationEntry& entry) { Note("cleared by " + entry.name); }});
  for (const bool isFolding : {true, false, true, false}) {
    anim->Play(isFolding);
    // The dash is noted at 0.75 s, between the two ends. Folding is reported after it, by the
    // right panel at 1 s, and unfolding before it, by the left panel at 0.5 s. Each round lasts
    // 1.25 s, so nothing runs into the next one.
    Run(0.75f);
    Note("-");
    Run(0.5f);
  }
  EXPECT_EQ(happened, (Lines{"-", "covered by tie", "cleared by si", "-", "-", "covered by tie",
                             "cleared by si", "-"}));
}

TEST_F(LoadingScreenAnimTest, ReplacedCallbacksAreNotCalled) {
  anim->SetCallback({this, [this](const AnimationEntry&) { Note("covered for the first"); }}, {});
  anim->Play(true);
  anim->SetCallback({}, {this, [this](const AnimationEntry&) { Note("cleared for the second"); }});
  anim->Play(false);
  // This is longer than the slowest panel needs, so a leftover callback of the first set would
  // have been noted.
  Run(1.2f);
  EXPECT_EQ(happened, Lines{"cleared for the second"});
}

TEST_F(LoadingScreenAnimTest, SkinIsSetUpToTheFirstPanelWithoutIt) {
  EXPECT_TRUE(anim->SetSkin(2));
  EXPECT_EQ(Skins(), (Lines{"2", "2", "2"}));
  EXPECT_FALSE(anim->SetSkin(5));
  // The middle panel has no skin 5. The left one has changed by then, and the right one is no
  // longer reached although it has that skin.
  EXPECT_EQ(Skins(), (Lines{"5", "2", "2"}));

  std::set<std::string> drawn;
  // A negative number draws a skin at random. Skin 0 is never drawn, nor is any above 4, the last
  // one that all panels have. With a hundred even draws, missing one of the four is practically
  // impossible.
  for (int i = 0; i < 100; ++i) {
    EXPECT_TRUE(anim->SetSkin(-1));
    drawn.insert(anim->Right->Skin());
  }
  EXPECT_EQ(drawn, (std::set<std::string>{"1", "2", "3", "4"}));
}

TEST_F(LoadingScreenAnimTest, OnlyScreensWiderThanUsualWidenThePanels) {
  // The ratio here is 16:9, about 1.78, and changes nothing. The ratio 2 below stretches the
  // panels to 1.2, in width only.
  anim->FitTo(1600, 900);
  EXPECT_EQ(anim->Mid->GetNode().LocalScale(), Vec3(1, 1, 1));
  anim->FitTo(2000, 1000);
  EXPECT_EQ(anim->Mid->GetNode().LocalScale(), Vec3(1.2f, 1, 1));
}

}  // namespace
}  // namespace tansy
