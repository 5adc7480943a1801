/*
 * Checks which line a character says when asked at a point. `TalkConfig` remembers earlier
 * answers, so the result of `Ask` depends on the calls before it, and their order in a test
 * matters.
 */
#include <gmock/gmock.h>
#include <map>

#include "game/story/talk/TalkConfig.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;

class TalkConfigTest : public EngineTest {
 protected:
  // The text doubles as the id, which lets `Ask` return something readable. A line without points
  // can be said anywhere.
  static TalkItem Line(std::string text, std::string speaker, std::vector<std::string> points = {}) {
    TalkItem line;
    line.id = std::move(text);
    line.objectId = std::move(speaker);
    line.actions = {"Say"};
    line.points = std::move(points);
    return line;
  }
  static void SetLines(std::vector<TalkItem> lines) {
    TalkConfig::Current().items.Fill("TalkConfig", std::move(lines), &TalkItem::id);
  }
  /// Returns the line that the character says; empty if they are silent.
  static std::string Ask(const char* speaker, const char* point, const char* action = "Say") {
    const TalkConfig::ItemRef line = TalkConfig::Current().GetTalkId(speaker, action, point);
    return line ? line->id : "";
  }
};

TEST_F(TalkConfigTest, CharactersFallSilentWhileTheyStay) {
  // There are two lines because the same line isn't said twice in a row. With a single one, that
  // rule would also cause silence.
  SetLines({Line("Hm.", "Bram"), Line("Yes?", "Bram")});
  std::map<int, int> said;
  // The point changes with each visit, which makes the character talkative again. At the same
  // point, the chance falls to about a tenth with each question: 2000, 200, 20, and then none at
  // all.
  for (int visit = 0; visit < 2000; ++visit)
    for (int ask = 0; ask < 4; ++ask) said[ask] += Ask("Bram", visit % 2 ? "Pond" : "Gate").empty() ? 0 : 1;
  EXPECT_EQ(said[0], 2000);
  EXPECT_NEAR(said[1], 200, 60);
  EXPECT_NEAR(said[2], 20, 19);
  EXPECT_EQ(said[3], 0);
}

TEST_F(TalkConfigTest, LinesOfThePointComeFirstAndNoLineTwiceInARow) {
  SetLines({Line("Ducks!", "Bram", {"Pond"}), Line("Hm.", "Bram"), Line("Nails.", "Ada")});
  // The braces guarantee that the questions are asked from left to right.
  EXPECT_THAT((std::vector{Ask("Bram", "Pond"), Ask("Bram", "Gate"), Ask("Bram", "Pond")}),
              ElementsAre("Ducks!", "Hm.", "Ducks!"));
  EXPECT_EQ(Ask("Bram", "Well", "Hop"), "");
  // Ada has one line and can't repeat it at the next point. After Bram has spoken, she may say it
  // again.
  EXPECT_THAT((std::vector{Ask("Ada", "Gate"), Ask("Ada", "Pond"), Ask("Bram", "Well"), Ask("Ada", "Pond")}),
              ElementsAre("Nails.", "", "Hm.", "Nails."));
}

}  // namespace
}  // namespace tansy
