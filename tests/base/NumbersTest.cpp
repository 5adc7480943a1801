/*
 * Pins down how numbers become text and how text becomes numbers, including rounding and
 * placeholder patterns. Tables pair an input with its exact expected result, and an empty optional
 * stands for a text that must be rejected. A loop over random values adds the round trip from
 * number to text and back. The edge cases matter most here: signed zero, NaN, infinity, ties in
 * rounding and the limits of the integer types.
 */
#include <cmath>
#include <gtest/gtest.h>
#include <limits>
#include <random>

#include "base/Errors.h"
#include "base/Format.h"
#include "base/Numbers.h"

namespace tansy {
namespace {

constexpr double NoNumber = std::numeric_limits<double>::quiet_NaN();
constexpr double Endless = std::numeric_limits<double>::infinity();

TEST(Numbers, NumberTextMatchesTheFormatOfSavedData) {
  // Doubles are cut to 15 significant digits and floats to 7. Rounding comes before the choice of
  // notation: 999999999999999.9 rounds to 1 followed by 15 zeros and is therefore written as
  // 1E+15, while 1e14 is still written out. On the small side the exponent starts below 0.0001.
  const std::pair<double, const char*> doubles[] = {
      {0, "0"},
      {-0.0, "0"},
      {2, "2"},
      {0.1, "0.1"},
      {1.0 / 3, "0.333333333333333"},
      {-12.5, "-12.5"},
      {100000, "100000"},
      {1e14, "100000000000000"},
      {1e15, "1E+15"},
      {-1.5e20, "-1.5E+20"},
      {0.0001, "0.0001"},
      {0.00001, "1E-05"},
      {1.25e-7, "1.25E-07"},
      {1e300, "1E+300"},
      {999999999999999.9, "1E+15"},
      {0.30000000000000004, "0.3"},
  };
  for (const auto& [value, text] : doubles) EXPECT_EQ(NumberText(value), text);

  const std::pair<float, const char*> floats[] = {
      {0.1f, "0.1"},   {1.0f / 3, "0.3333333"}, {1234567, "1234567"}, {12345678, "1.234568E+07"},
      {16.5f, "16.5"},
  };
  for (const auto& [value, text] : floats) EXPECT_EQ(NumberText(value), text);
}

TEST(Numbers, ExactTextParsesBackToTheSameValue) {
  EXPECT_EQ(ExactText(100000.0), "100000");
  // The text depends on the type: as a float, 0.1 needs one digit to be read back, although its
  // value as a double would need more.
  EXPECT_EQ(ExactText(0.1f), "0.1");
  EXPECT_EQ(ExactText(0.30000000000000004), "0.30000000000000004");
  EXPECT_EQ(ExactText(1e22), "1E+22");

  // The fixed seed makes a failure repeatable.
  std::mt19937_64 random(7);
  for (int i = 0; i < 2000; ++i) {
    // The exponent runs from -130 to 49, so a 64-bit number ends up at 2^113 at most. That is
    // below the largest float, about 2^128, so the cast to float further down can't overflow.
    const double value = std::ldexp(static_cast<double>(random()), static_cast<int>(random() % 180) - 130);
    double read = 0;
    ASSERT_TRUE(TryParseDouble(ExactText(value), read));
    ASSERT_EQ(read, value);
    const float single = static_cast<float>(value);
    float readSingle = 0;
    ASSERT_TRUE(TryParseFloat(ExactText(single), readSingle));
    ASSERT_EQ(readSingle, single);
  }
}

TEST(Numbers, ParsingRejectsPartialTextsAndValuesOutOfRange) {
  const std::pair<const char*, std::optional<int32_t>> wholes[] = {
      {"12", 12},         {" +12\n", 12},      {"-12", -12}, {"007", 7},  {"2147483647", 2147483647},
      {"2147483648", {}}, {"-2147483649", {}}, {"", {}},     {" ", {}},   {"+-1", {}},
      {"--1", {}},        {"+", {}},           {"1 2", {}},  {"1.0", {}}, {"0x1", {}},
      {"1,000", {}},
  };
  for (const auto& [text, expected] : wholes) {
    // 99 is not among the expected results, so it reveals a rejected text that still wrote to its
    // target.
    int32_t value = 99;
    EXPECT_EQ(TryParseInt32(text, value), expected.has_value()) << text;
    EXPECT_EQ(value, expected.value_or(99)) << text;
  }
  int64_t ticks = 0;
  EXPECT_TRUE(TryParseInt64("9223372036854775807", ticks));
  EXPECT_EQ(ticks, std::numeric_limits<int64_t>::max());
  EXPECT_FALSE(TryParseInt64("9223372036854775808", ticks));

  // A missing digit on one side of the point is accepted, but not on both. A value too large for a
  // double, such as 1e999, is rejected and doesn't become infinity.
  const std::pair<const char*, std::optional<double>> reals[] = {
      {" -2.5 ", -2.5}, {"+.5", 0.5}, {"5.", 5.0},   {"1E+15", 1e15}, {"1e999", {}}, {"nan", {}},
      {"inf", {}},      {"1,5", {}},  {"0x1p3", {}}, {".", {}},       {"1e", {}},
  };
  for (const auto& [text, expected] : reals) {
    double value = 99;
    EXPECT_EQ(TryParseDouble(text, value), expected.has_value()) << text;
    EXPECT_EQ(value, expected.value_or(99)) << text;
  }
  bool flag = false;
  // The parsed value is checked along with the success. The second call has to turn the flag from
  // true back to false.
  EXPECT_TRUE(TryParseBool(" tRue ", flag) && flag);
  EXPECT_TRUE(TryParseBool("False", flag) && !flag);
  EXPECT_FALSE(TryParseBool("1", flag));
}

TEST(Numbers, RoundingSaturatesAndTurnsNanIntoZero) {
  // Ties go to the even neighbour, so 2.5 falls to 2 while 3.5 rises to 4.
  EXPECT_EQ(RoundToInt(2.5), 2);
  EXPECT_EQ(RoundToInt(3.5), 4);
  EXPECT_EQ(RoundToInt(-2.5), -2);
  EXPECT_EQ(Truncate(-2.9), -2);
  EXPECT_EQ(Ceiling(2.1), 3);
  EXPECT_EQ(Floor(-2.1), -3);
  EXPECT_EQ(RoundToInt(1e10), std::numeric_limits<int32_t>::max());
  EXPECT_EQ(RoundToLong(-1e30), std::numeric_limits<int64_t>::min());
  EXPECT_EQ(Truncate(NoNumber), 0);
  EXPECT_EQ(ToShare(0.0f / std::abs(0.0f)), 0);
}

TEST(Format, FormatsValuesByTheirPlaceholders) {
  EXPECT_EQ(Format("{1}/{0}/{1}", 3, "x"), "x/3/x");
  // Doubled braces stand for one brace: "{{" gives "{", "{0}" gives "True" and "}}" gives "}". The
  // single "}" at the end is kept as it is.
  EXPECT_EQ(Format("{{{0}}} }", true), "{True} }");
  // The patterns treat ties differently: n1 turns 1,234,567.25 into the even 1,234,567.2, while #0
  // rounds 2.5 away from zero to 3. A result that rounds to zero loses its minus sign, and the
  // sign doesn't count towards the width of d3.
  const std::tuple<const char*, double, const char*> cases[] = {
      {"{0}", 0.5, "0.5"},
      {"{0:f1}", 59.96, "60.0"},
      {"{0:f2}", -0.001, "0.00"},
      {"{0:n1}", 1234567.25, "1,234,567.2"},
      {"{0:n1}", -999.96, "-1,000.0"},
      {"{0:n0}", -123, "-123"},
      {"{0:#0}", 2.5, "3"},
      {"{0:#0}", -2.5, "-3"},
      {"{0:#0}", 0.2, "0"},
      {"{0:00}", 7, "07"},
      {"{0:d3}", -7, "-007"},
      {"{0:x4}", 233, "00e9"},
      {"{0:f2}", Endless, "Infinity"},
      {"{0:n1}", NoNumber, "NaN"},
  };
  for (const auto& [pattern, value, expected] : cases) EXPECT_EQ(Format(pattern, value), expected) << pattern;
  // The magnitude of this number is one more than the largest int64_t, so it can't be negated in
  // that type before its digits are written.
  EXPECT_EQ(Format("{0:n0}", std::numeric_limits<int64_t>::min()), "-9,223,372,036,854,775,808");
  for (const char* wrong : {"{1}", "{", "{x}", "{0", "{-1}", "{0:q}"})
    EXPECT_THROW(Format(wrong, 1), FormatError) << wrong;
  // Patterns also come from translated texts. A huge width in one of them must not use up all memory.
  EXPECT_LE(Format("{0:f999999999}{0:d999999999}", 1.5).size(), 1000u);
}

}  // namespace
}  // namespace tansy
