#include <gtest/gtest.h>

#include "base/Utf.h"

namespace tansy {
namespace {

TEST(Utf, CountsAndCutsInUtf16Units) {
  const std::string text = "a\u00e9\u20ac\U0001F338z";
  EXPECT_EQ(Utf16Length(text), 6u);
  EXPECT_EQ(Utf16Units(text), u"a\u00e9\u20ac\U0001F338z");
  EXPECT_EQ(FromUtf16(Utf16Units(text)), text);

  const struct {
    size_t start, count;
    const char* expected;
  } cuts[] = {
      {0, std::string::npos, "a\u00e9\u20ac\U0001F338z"},
      {1, 2, "\u00e9\u20ac"},
      {3, 2, "\U0001F338"},
      // The flower U+1F338 consists of two UTF-16 units. If a range contains only one of them, the flower is
      // left out.
      {0, 4, "a\u00e9\u20ac"},
      {4, 5, "z"},
      {5, std::string::npos, "z"},
      {6, 1, ""},
      {99, 1, ""},
  };
  for (const auto& [start, count, expected] : cuts)
    EXPECT_EQ(Utf16Cut(text, start, count), expected) << start << " " << count;
}

TEST(Utf, InvalidBytesBecomeReplacementCharacters) {
  const std::pair<std::string, std::string> cases[] = {
      {"caf\u00e9", "caf\u00e9"},
      {"a\xFFz", "a\uFFFDz"},
      // Invalid UTF-8: a sequence that is cut short, one that is longer than needed, half of a surrogate
      // pair, and a code point beyond the last valid one.
      {"a\xC3", "a\uFFFD"},
      {"\xC0\xAF", "\uFFFD\uFFFD"},
      {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},
      {"\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},
  };
  for (const auto& [bytes, expected] : cases) EXPECT_EQ(ValidUtf8(bytes), expected);
  EXPECT_EQ(FromUtf16(std::u16string{0xD83C, 'x', 0xDF38}), "\uFFFDx\uFFFD");
}

TEST(Utf, SplitsJoinsTrimsAndComparesTexts) {
  using Pieces = std::vector<std::string>;
  EXPECT_EQ(Split("a,,b", ","), (Pieces{"a", "", "b"}));
  EXPECT_EQ(Split("", ","), Pieces{""});
  EXPECT_EQ(Split("a||b|", "||"), (Pieces{"a", "b|"}));
  EXPECT_EQ(Join({"a", "", "b"}, ", "), "a, , b");
  EXPECT_EQ(ReplaceAll("aaa", "aa", "a"), "aa");
  EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
  EXPECT_EQ(Trim(" \n"), "");
  EXPECT_TRUE(EqualsIgnoringCase("UIPanel_Shop", "uipanel_SHOP"));
  EXPECT_FALSE(EqualsIgnoringCase("shop", "shops"));
  EXPECT_EQ(ToUpper("\u00e9a"), "\u00e9A");
}

}  // namespace
}  // namespace tansy
