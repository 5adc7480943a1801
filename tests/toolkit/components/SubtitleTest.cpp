#include <gmock/gmock.h>

#include "base/Errors.h"
#include "base/Format.h"
#include "engine/core/Clock.h"
#include "engine/ui/InterfaceTest.h"
#include "toolkit/components/SubtitlePlayer.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

std::vector<std::string> Parsed(const std::string& text) {
  std::vector<std::string> read;
  for (const Subtitle& one : SubRipParser::Parse(text))
    read.push_back(Format("{0}-{1} {2}", one.StartTime.TotalSeconds(), one.EndTime.TotalSeconds(), one.Text));
  return read;
}

TEST(SubRipParserTest, ReadsWellFormedSubtitles) {
  const std::pair<std::string, std::vector<std::string>> cases[] = {
      {"1\r\n00:00:01,000-->00:00:02,500\r\nHello\r\n\r\n2\r\n00:01:00,000-->01:00:75,000\r\nyou\r\n",
       {"1-2.5 Hello", "60-3675 you"}},
      {"7\n00:00:01,000-->00:00:02,000\ntwo\nlines", {"1-2 two\nlines"}},
      {"1\n00:00:01,000 --> 00:00:02,000\nblanks\n\n1\n00:00:03,000-->00:00:04,000\nnone\n\n", {"3-4 none"}},
      {"x12\n00:00:01,000-->00:00:02,000\na\n\n\nrest", {"1-2 a"}},
      {"1\n00:00:01,000-->00:00:02,000\n", {}},
      {"1\n00:00:01,000-->00:00:02,00", {}},
      {"", {}},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(Parsed(text), expected) << text;
  EXPECT_THROW(SubRipParser::Parse(std::nullopt), ArgumentError);
  EXPECT_THROW(SubRipParser::ParseTimeSpan("0:00:01,000"), FormatError);
}

class SubtitlePlayerTest : public InterfaceTest {
 protected:
  /// Runs for `seconds`. Adds each new text of the label to `happened`, with the seconds since `begin`.
  void Watch(float seconds) {
    for (double end = Clock::Time() + seconds; Clock::Time() < end;) {
      Engine::Step(0.0625f);
      if (shown == label->GetText()) continue;
      shown = label->GetText();
      Note(Format("{0:f2} {1}", Clock::Time() - begin, shown));
    }
  }
  Ref<SubtitlePlayer> player = Assets::Instantiate("SubtitlePlayer")->Get<SubtitlePlayer>();
  Ref<Text> label = Object("_text")->Get<Text>();
  std::string shown;
  double begin = 0;
};

TEST_F(SubtitlePlayerTest, ShowsEachSubtitleInItsTimeAndSkipsThoseOfAPause) {
  player->UnPause();
  EXPECT_EQ(player->GetState(), SubtitlePlayer::State::Stopped);
  player->Subtitle = "1\n00:00:01,000-->00:00:02,000\none\n\n2\n00:00:02,000-->00:00:03,000\ntwo\n";
  label->SetText("old");
  Frame();
  player->Play();
  begin = Clock::Time();
  Watch(4);
  EXPECT_THAT(Happened(), ElementsAre("1.06 one", "2.06 ", "2.12 two", "3.06 "));
  EXPECT_EQ(player->GetState(), SubtitlePlayer::State::Stopped);

  player->Play();
  begin = Clock::Time();
  Watch(1.5f);
  player->Pause();
  Watch(5);
  player->UnPause();
  Watch(1);
  EXPECT_THAT(happened, ElementsAre("1.06 one", "6.56 "));
  EXPECT_EQ(player->GetState(), SubtitlePlayer::State::Stopped);
}

}  // namespace
}  // namespace tansy
