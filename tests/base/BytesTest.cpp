/*
 * Checks conversions of byte strings: Base64, gzip, GUIDs and percent-escapes. Most tests convert
 * a value, convert it back and compare, then pass malformed input, which has to give an empty
 * optional instead of an exception.
 */
#include <algorithm>
#include <gtest/gtest.h>

#include "base/Bytes.h"
#include "base/Random.h"

namespace tansy {
namespace {

TEST(BytesTest, Base64RestoresItsBytesAndRejectsBadInput) {
  // Lengths 1 to 4 cover both forms of padding. The last text holds a zero byte, so its length is
  // given explicitly.
  const std::pair<std::string, const char*> cases[] = {
      {"", ""},        {"f", "Zg=="},        {"fo", "Zm8="},
      {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {std::string("\xFF\0\xFE", 3), "/wD+"},
  };
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(ToBase64(bytes), text);
    EXPECT_EQ(FromBase64(text), bytes);
  }
  // These have missing or excess padding, text after the padding, a byte above 0x7F, and a space.
  for (const char* text : {"Zg", "Zg=", "Z===", "Zg==Zg==", "Zm9\xC3", "Z g="})
    EXPECT_EQ(FromBase64(text), std::nullopt) << text;
}

TEST(BytesTest, GunzipRestoresGzippedBytesAndRejectsBadInput) {
  // Random bytes hardly compress, unlike the run of equal letters below.
  std::string noise(200'000, '\0');
  std::generate(noise.begin(), noise.end(), [] { return static_cast<char>(Random::Bits()); });
  for (const std::string& bytes : {std::string(), std::string("tansy"), std::string(1 << 20, 'a'), noise})
    EXPECT_EQ(Gunzip(Gzip(bytes)), bytes);

  // Callers can limit the unpacked size, because a small stream can unpack to more data than fits into
  // memory.
  const std::string bomb = Gzip(std::string(1 << 20, 'a'));
  // The limit is inclusive: 1,048,576 bytes pass a limit of 1,048,576 but not one of 1,048,575.
  EXPECT_EQ(Gunzip(bomb, (1 << 20) - 1), std::nullopt);
  EXPECT_TRUE(Gunzip(bomb, 1 << 20).has_value());
  EXPECT_EQ(Gunzip(bomb.substr(0, bomb.size() / 2)), std::nullopt);
  EXPECT_EQ(Gunzip("plain text"), std::nullopt);
  EXPECT_EQ(Gunzip(""), std::nullopt);
}

TEST(BytesTest, GuidsAreLowerCaseHexAndUnique) {
  const std::string guid = NewGuid();
  EXPECT_EQ(guid.size(), 32u);
  EXPECT_EQ(guid.find_first_not_of("0123456789abcdef"), std::string::npos);
  EXPECT_NE(NewGuid(), guid);
}

TEST(BytesTest, EscapeUriEscapesAllButPlainCharacters) {
  EXPECT_EQ(EscapeUri("a b&c=\u00e9/-_.~"), "a%20b%26c%3D%C3%A9%2F-_.~");
  EXPECT_EQ(UnescapeUri(EscapeUri("100 % \u00e9+")), "100 % \u00e9+");
  // Hex digits of either case are read, and an incomplete escape stays as it is.
  EXPECT_EQ(UnescapeUri("%c3%A9%2"), "\u00e9%2");
  EXPECT_EQ(UnescapeUri("%zz%"), "%zz%");
}

}  // namespace
}  // namespace tansy
