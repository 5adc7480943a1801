/*
 * Runs three developer tools in a small test scene: one hides texts that overflow their rectangle,
 * one offers buttons for a figure's skins and animations, and one projects a square from one plane
 * onto another. Each test builds its objects in code, lets frames pass and then reads the result
 * back from the scene. Keys and taps are simulated, and a reported key takes effect in the next
 * frame.
 */
#include "engine/assets/Assets.h"
#include "engine/core/Camera.h"
#include "engine/input/Input.h"
#include "support/EngineTest.h"
#include "toolkit/devtools/CheckLangConfig.h"
#include "toolkit/devtools/EditorTransformImage.h"
#include "toolkit/devtools/SkeletonAnimationTest.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

class InspectionTest : public EngineTest {};

TEST_F(InspectionTest, TextsThatDontFitAreHidden) {
  const auto make = [](const char* words, bool bestFit) {
    const Ref<Text> text = Scene::Create("text")->Add<Text>();
    text->GetRect()->SetSize({200, 60});
    text->SetFontSize(40);
    text->SetText(words);
    text->SetBestFit(bestFit);
    return text;
  };
  // The four texts share a 200 by 60 rectangle and font size 40. They cover a text that fits, one
  // that fits after shrinking, the same words without shrinking, and one that is too long even
  // when shrunk.
  const Ref<Text> fits = make("Shop", false), shrinks = make("Sunny Gardens", true),
                  tooLong = make("Sunny Gardens", false),
                  hopeless = make("All the words of a whole chapter", true);
  Scene::Create("checker")->Add<CheckLangConfig>();
  Run(0.9f);
  // Nothing is hidden after 0.9 s, but the check has run by 1.1 s.
  EXPECT_EQ(tooLong->GetColor(), Color::White);
  Run(0.2f);
  EXPECT_EQ(fits->GetColor(), Color::White);
  EXPECT_EQ(shrinks->GetColor(), Color::White);
  EXPECT_EQ(tooLong->GetColor(), Color::Clear);
  EXPECT_EQ(hopeless->GetColor(), Color::Clear);
  // The checker must leave the settings of a text that it measures unchanged.
  EXPECT_TRUE(shrinks->BestFit());
  EXPECT_EQ(shrinks->FontSize(), 40);
}

TEST_F(InspectionTest, EachSkinAndAnimationHasAButton) {
  const Ref<SkeletalAnim> figure = Scene::Create("figure")->Add<SkeletalAnim>();
  figure->SetData(std::make_shared<SkeletalData>(ReadRecord<SkeletalData>(Json::Parse(R"({
      "skins": {"Winter": {}}, "animations": {"nod": {"parts": {"": {"angle": [[0, 0], [1, 15]]}}}}})"))));
  const Ref<SkeletonAnimationTest> test = figure->Object().Add<SkeletonAnimationTest>();
  Frame();
  Tap("SkeletonAnimationTest/Skin_Winter");
  EXPECT_EQ(figure->Skin(), "Winter");
  for (const char* button : {"Anim_nod", "Anim_Clear_nod", "Anim_Pose_nod", "Anim_Pose_Render_nod"}) {
    Tap("SkeletonAnimationTest/" + std::string(button));
    EXPECT_EQ(figure->CurrentAnimation(), "nod") << button;
    // Clearing the tracks after each button proves that the next one starts "nod" by itself.
    Tap("SkeletonAnimationTest/ClearTracks");
    EXPECT_EQ(figure->CurrentAnimation(), "") << button;
  }
  test->SetEnabled(false);
  Frame();
  EXPECT_FALSE(Scene::Find("SkeletonAnimationTest"));
}

TEST_F(InspectionTest, SquareIsProjectedOntoAnotherPlane) {
  // The camera looks down at 45 degrees. The planes of `primitive` and `target` are both parallel to the
  // ground, so the square keeps its shape.
  const Ref<SceneObject> primitive = Scene::Create("primitive"), target = Scene::Create("target");
  primitive->GetNode().LookAlong({0, 1, 0});
  target->GetNode().LookAlong({0, -1, 0});
  Camera::Main()->GetNode().SetEuler({45, 0, 0});
  const Ref<EditorTransformImage> tool = Scene::Create("tool")->Add<EditorTransformImage>();
  tool->PrimitiveTransform = primitive->GetNode();
  tool->TargetTransform = target->GetNode();
  tool->planeSize = 20;
  for (int i = 0; i < 4; ++i) {
    tool->LengthInfoArr.push_back(Scene::Create("length")->Add<Text>());
    tool->pointInfoArr.push_back(Scene::Create("angle")->Add<Text>());
  }
  Input::AllowDeveloperKeys(true);
  Input::ReportKey("Q", true);
  Frame();
  for (int i = 0; i < 4; ++i) {
    // `sizeof` counts the bytes of the label and its final zero, so subtracting 1 skips exactly
    // the label and leaves the number for `stof`.
    EXPECT_NEAR(std::stof(tool->LengthInfoArr[i]->GetText().substr(sizeof("长度:") - 1)), 10, 0.001f);
    EXPECT_NEAR(std::stof(tool->pointInfoArr[i]->GetText().substr(sizeof("角度:") - 1)), 90, 0.01f);
  }
  EXPECT_EQ(tool->resultGo->GetNode().ChildCount(), 16u);

  tool->planeSize = 1;
  // Q is released for one frame, so that the second report is a new press and not a key still
  // held.
  Input::ReportKey("Q", false);
  Frame();
  Input::ReportKey("Q", true);
  Frame();
  EXPECT_EQ(tool->resultGo->GetNode().ChildCount(), 0u)
      << "The square must not be projected onto a plane that is too small.";
}

}  // namespace
}  // namespace tansy
