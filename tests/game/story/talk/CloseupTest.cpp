/*
 * Taps through a dialogue and measures where its lines stand and how the words grow. `ShowById`
 * brings the first line, each tap the next one, and a tap after the last line closes the dialogue.
 * The same dialogue is played slowly and quickly, and both must end in the same picture.
 */
#include "game/story/talk/Closeup.h"
#include "game/story/talk/UI_CloseUp.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class CloseupTest : public GameTest {
 protected:
  CloseupTest() { Run(1); }
  static Closeup& Dialogue() { return *Closeup::Current(); }
  /// Returns the lower and the upper edge of each line of the dialogue, beginning with the first line.
  static std::vector<Vec2> Lines() {
    std::vector<Vec2> edges;
    for (const Ref<UI_CloseUp>& line : Dialogue().Object().AllInChildren<UI_CloseUp>()) {
      const auto corners = line->GetRect()->WorldCorners();
      // The first two corners are the lower left and the upper left one. In each result, `x` is
      // therefore the lower edge and `y` the upper edge, not a position on the screen.
      edges.emplace_back(corners[0].y, corners[1].y);
    }
    return edges;
  }
  void TapOn(float seconds) {
    Dialogue().OnClick();
    Run(seconds);
  }
};

TEST_F(CloseupTest, LinesAreStackedWithTheNewestAtTheBottom) {
  Dialogue().ShowById("MillFeast_1");
  Run(1);
  // The lower edge of the only line so far. Each new line has to come to rest here and push the
  // older ones up.
  const float floor = Lines().front().x;
  for (size_t count = 2; count <= 5; ++count) {
    TapOn(1);
    const std::vector<Vec2> lines = Lines();
    ASSERT_EQ(lines.size(), count);
    EXPECT_NEAR(lines.back().x, floor, 0.01f);
    for (size_t i = 1; i < count; ++i)
      EXPECT_GT(lines[i - 1].x, lines[i].y) << "This line overlaps with the one above it: " << i;
  }
  const std::vector<Vec2> slowly = Lines();
  int ends = 0;
  Dialogue().Hided.Add(&Dialogue(), [&ends] { ++ends; });
  // All five lines are shown, so this tap ends the dialogue.
  TapOn(1);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(Dialogue().IsOpen());

  Dialogue().ShowById("MillFeast_1");
  // The taps come every 0.05 seconds, while the lines are still moving. The second after the loop
  // lets them settle before they are compared.
  for (int i = 0; i < 4; ++i) TapOn(0.05f);
  Run(1);
  EXPECT_EQ(Lines().size(), 5u) << "Lines of the previous dialogue are still shown.";
  for (size_t i = 0; i < slowly.size(); ++i)
    EXPECT_NEAR(Lines()[i].x, slowly[i].x, 0.01f)
        << "After quick taps, the lines are at other positions than after slow ones.";
}

TEST_F(CloseupTest, WordsGrowWhenTheSpeakerHasCome) {
  Dialogue().ShowById("MillFeast_1");
  const Ref<Node> words = Dialogue().Object().GetInChildren<UI_CloseUp>()->GetNode().FindChild("Left/Frame");
  std::vector<float> sizes;
  // The times add up: the size is read after 0.25, 0.4 and 0.9 seconds, which is before, during
  // and after the growth.
  for (const float seconds : {0.25f, 0.15f, 0.5f}) {
    Run(seconds);
    sizes.push_back(words->LocalScale().x);
  }
  EXPECT_EQ(sizes[0], 0);
  EXPECT_GT(sizes[1], 0);
  EXPECT_LT(sizes[1], 1);
  EXPECT_EQ(sizes[2], 1);
}

}  // namespace
}  // namespace tansy
