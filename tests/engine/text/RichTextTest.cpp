/*
 * Checks how tags in a text become stretches of equal style, and where an overlong text is cut.
 * `Describe` turns a parsed text into one compact string, so that each case is a pair of source
 * and expected description. All cases start from the same marks with a size of 50.
 */
#include <gtest/gtest.h>

#include "base/Format.h"
#include "base/Json.h"
#include "base/Members.h"
#include "engine/text/RichText.h"

namespace tansy {
namespace {

/// Splits the text wherever its style changes. Returns the parts as "style:text", such as "b:a | bi:b". For
/// a sprite, the text is its name in brackets.
std::string Describe(const RichText& rich) {
  std::string described;
  size_t begin = 0;
  // A stretch stores only where it ends; it begins where the one before it ended.
  for (const auto& [end, marks] : rich.stretches) {
    if (!described.empty()) described += " | ";
    if (marks.bold) described += 'b';
    if (marks.italic) described += 'i';
    if (marks.underlined) described += 'u';
    if (marks.struck) described += 's';
    if (marks.colored) described += WriteRecord(marks.color).ToText();
    // 50 is the size that the test starts with, so only other sizes are written out.
    if (marks.size != 50) described += Format("{0}", marks.size);
    described +=
        ':' + (marks.sprite.empty() ? rich.text.substr(begin, end - begin) : "(" + marks.sprite + ")");
    begin = end;
  }
  return described;
}

TEST(RichTextTest, TagsStyleTheirContentAndUnknownTagsStayText) {
  const struct {
    std::string source, expected;
  } cases[] = {
      {"plain", ":plain"},
      {"a<b>b<i>c</i></b>d", ":a | b:b | bi:c | :d"},
      {"<b>a<i>b</b>c</i>d", "b:a | bi:b | i:c | :d"},
      {"<s>12.99</s> 4.99", "s:12.99 | : 4.99"},
      {"<u>a</u><color=#ff8000>b</color><color=#FF800080>c", "u:a | #ff8000ff:b | #ff800080:c"},
      {"<color=\"red\">a<color=white>b</color>c</color>d", "#ff0000ff:a | #ffffffff:b | #ff0000ff:c | :d"},
      {"<size=40>a<size=120%>b</size>c", "40:a | 60:b | 40:c"},
      {"<size=2000>a<size=900%>b", "100:ab"},
      {"1<sprite=coin>2<sprite name=\"a b\"/>", ":1 | :(coin) | :2 | :(a b)"},
      {"a<br>b<BR/>c\nd", ":a\nb\nc\nd"},
      {"a</b></color>b", ":ab"},
      {"1 < 2 > 1 <3 <foo> <b", ":1 < 2 > 1 <3 <foo> <b"},
      {"<color=nosuch>a<color=#12>b<size=-1>c<size=x%>d<b=1>e<sprite=>f",
       ":<color=nosuch>a<color=#12>b<size=-1>c<size=x%>d<b=1>e<sprite=>f"},
      {"a\xFF\xF0\x9F"
       "b\x01\x7F\r\tc",
       ":a\uFFFD\uFFFD\uFFFD"
       "b c"},
      {"", ""},
      {"<b></b>", ""},
  };
  TextMarks start;
  // Has to match the number in `Describe`. Percentages refer to this size, not to the enclosing
  // tag: 120% inside a size of 40 gives 60. With this start, 2000 and 900% are both limited to 100
  // and form one stretch.
  start.size = 50;
  for (const auto& [source, expected] : cases)
    EXPECT_EQ(Describe(ParseRichText(source, start, true)), expected) << source;

  // With `false` as the last argument, tags are kept as ordinary text.
  EXPECT_EQ(Describe(ParseRichText("<b>a</b>", start, false)), ":<b>a</b>");
}

TEST(RichTextTest, ShortTextIsCutOnlyBetweenCharacters) {
  // Brings the text close to the limit, so that the cut falls into the ending. A tag or a joined
  // emoji that doesn't fit is dropped as a whole, while of two flags the first one stays.
  const std::string letters(1995, 'a');
  for (const char* const whole : {"", "<b>Hi</b> \u00e9", "<size"}) EXPECT_EQ(ShortText(whole), whole);
  for (const char* const last : {"<color=red>", "👩‍👩‍👧‍👦", "🇩🇪🇩🇪"})
    EXPECT_EQ(ShortText(letters + last + "b").substr(letters.size()), last == std::string("🇩🇪🇩🇪") ? "🇩🇪" : "")
        << last;
  EXPECT_EQ(ShortText("a" + std::string(40, '\n') + "e\u0301"), "a" + std::string(40, '\n') + "e\u0301");
}

}  // namespace
}  // namespace tansy
