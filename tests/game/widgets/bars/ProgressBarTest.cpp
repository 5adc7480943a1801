/*
 * Drives progress bars built from small in-memory JSON templates and checks their text, fill,
 * position and callbacks. The tests get their bar from Make, which links finishedCallback to the
 * note "full"; the tween callbacks add their own notes to the same `happened` list. Comparing that
 * whole list checks the order and the number of reports at once. Frame and Run let time pass
 * between setting a value and checking it.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/widgets/bars/ProgressBar.h"

namespace tansy {
namespace {

class ProgressBarTest : public ContentTest {
 protected:
  // LateBar takes its parts and settings from Bar and changes just invokeFinishImmedia, so a
  // difference in behaviour comes from that setting.
  ProgressBarTest()
      : ContentTest(
            {{"templates/Bar.json",
              R"({"ProgressBar": {"fillImage": "Fill", "progressText": "Percent", "progressType": "Step"},
                          "children": {"Fill": {"Image": {"type": "Filled"}}, "Percent": {"Text": ""}}})"},
             {"templates/LateBar.json",
              R"({"template": "Bar", "ProgressBar": {"invokeFinishImmedia": false}})"},
             {"templates/TallBar.json", R"({
                        "MaskedProgressBar": {"fillImage": "Fill", "direction": "Vertical", "maxValue": 4},
                        "children": {"Fill": {"size": [30, 200], "pos": [7, 0], "Image": {}}}})"}}) {}

  Ref<ProgressBar> Make(const std::string& name) {
    const Ref<ProgressBar> bar = Assets::Instantiate(name)->Get<ProgressBar>();
    bar->finishedCallback = {this, [this] { Note("full"); }};
    return bar;
  }
};

TEST_F(ProgressBarTest, ImmediateValueShowsAtOnceAndAFullBarIsReportedOnce) {
  const Ref<ProgressBar> bar = Make("Bar");
  const Ref<Text> percent = Object("Percent")->Get<Text>();
  EXPECT_EQ(percent->GetText(), "0%");
  bar->SetValueImmedia(1.0f / 3);
  EXPECT_EQ(percent->GetText(), "33%");
  EXPECT_EQ(Object("Fill")->Get<Image>()->FillAmount(), 1.0f / 3);
  // 1.5 lies above the maximum and is shown as 100%. The later step down to 0.5 must not add a
  // second "full".
  bar->SetValueImmedia(1.5f);
  Run(0.1f);
  EXPECT_EQ(percent->GetText(), "100%");
  bar->SetValueImmedia(0.5f);
  EXPECT_EQ(happened, std::vector<std::string>{"full"});
}

TEST_F(ProgressBarTest, BarGrowsInStepsAndReportsEachTarget) {
  const Ref<ProgressBar> bar = Make("Bar");
  bar->SetValueTween(0.8f, {this, [this] { Note("there"); }});
  // The target 0.8 is missed after 15 frames and met in the 16th, which fits equal steps of 0.05
  // per frame.
  for (int frame = 0; frame < 15; ++frame) Frame();
  EXPECT_TRUE(happened.empty());
  Frame();
  EXPECT_EQ(happened, std::vector<std::string>{"there"});
  EXPECT_EQ(bar->CurrValue(), 0.8f);
  // The second request follows before a frame has passed. Both targets are still reported, in the
  // order of the requests, and "full" comes before the callback of the request that filled the
  // bar.
  bar->SetValueTween(0.5f, {this, [this] { Note("passed"); }});
  bar->SetValueTween(7, {this, [this] { Note("end"); }});
  Run(1);
  EXPECT_EQ(happened, (std::vector<std::string>{"there", "passed", "full", "end"}));
  EXPECT_FALSE(bar->IsActive()) << "The bar must not run in each frame while nothing changes.";
}

TEST_F(ProgressBarTest, FullBarCanBeReportedAFrameLater) {
  const Ref<ProgressBar> bar = Make("LateBar");
  bar->SetValueImmedia(1);
  EXPECT_TRUE(happened.empty());
  Frame();
  EXPECT_EQ(happened, std::vector<std::string>{"full"});
  // Leaving the full value makes a second "full" possible. The object is inactive by then, so the
  // report can't wait for a frame and must come at once.
  bar->SetValueImmedia(0);
  bar->Object().SetActive(false);
  bar->SetValueImmedia(1);
  EXPECT_EQ(happened, (std::vector<std::string>{"full", "full"}));
}

TEST_F(ProgressBarTest, MaskedImageSlidesWithTheValue) {
  const Ref<ProgressBar> bar = Make("TallBar");
  const Ref<Rect> fill = Object("Fill")->GetRect();
  // At value 0 the fill is shifted down by its whole height of 200. Value 3 of 4 leaves a quarter
  // of that, -200 * (1 - 3/4) = -50, while x keeps the 7 of the template.
  EXPECT_EQ(fill->AnchoredPos(), Vec2(7, -200));
  bar->SetValueImmedia(3);
  EXPECT_EQ(fill->AnchoredPos(), Vec2(7, -50));
}

}  // namespace
}  // namespace tansy
