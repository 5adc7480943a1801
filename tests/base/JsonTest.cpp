/*
 * Checks the JSON value type: parsing, writing, error messages, conversions and changes of
 * members. The parser is lenient in a few ways, such as empty text and trailing commas, and strict
 * in others, such as comments and leading zeros. Most tests compare the written text, which also
 * shows the order of members and whether a number is an integer or a floating-point number.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <limits>

#include "base/Json.h"

namespace tansy {
namespace {

// Returns the message of the parse error. If the text is read without one, the result starts with
// "read as", so a failed comparison shows what was read.
std::string ErrorOf(std::string_view text) {
  try {
    return "read as " + Json::Parse(text).Text();
  } catch (const JsonError& error) {
    return error.Message();
  }
}

TEST(JsonTest, ParsedTextIsWrittenBackNormalized) {
  // Floating-point numbers keep a fraction when written, as in -0.5e2, which becomes -50.0. That
  // way they are read back as the same kind of number.
  const std::pair<const char*, const char*> cases[] = {
      {"", "null"},
      {" \n", "null"},
      {R"( { "b" : [ 1 , 2.50, -0.5e2 ] , "a" : { } } )", R"({"b":[1,2.5,-50.0],"a":{}})"},
      {"[1,2,]", "[1,2]"},
      {R"({"a":true,})", R"({"a":true})"},
      {R"("\u00e9\ud83c\udf38\/\b\f\u0001")", "\"\u00e9\U0001F338/\\b\\f\\u0001\""},
      // Half of a surrogate pair, and a byte that isn't valid UTF-8.
      {R"("\ud83c\u0041\udf38")", "\"\uFFFDA\uFFFD\""},
      {"\"a\xFF\"", "\"a\uFFFD\""},
      // 64-bit integers stay exact. Larger numbers are read as floating-point numbers.
      {"[9223372036854775807,-9223372036854775808]", "[9223372036854775807,-9223372036854775808]"},
      {"9223372036854775808", "9.223372036854776E+18"},
      {"[0.1,1e5,2.0]", "[0.1,100000.0,2.0]"},
  };
  for (const auto& [text, expected] : cases) {
    const Json json = Json::Parse(text);
    EXPECT_EQ(json.Text(), expected);
    // Indentation must not change the value, so the indented text has to parse to an equal one.
    EXPECT_EQ(Json::Parse(json.IndentedText()), json);
  }
  EXPECT_EQ(Json::Parse(R"({"a":[1,{}],"b":[]})").IndentedText(),
            "{\n  \"a\": [\n    1,\n    {}\n  ],\n  \"b\": []\n}");
  // The float 0.1f is written with the digits a float needs, not as the longer double it would
  // widen to. JSON has no NaN, so 0.0 is written.
  EXPECT_EQ(Json(Json::List{0.1f, std::numeric_limits<double>::quiet_NaN()}).Text(), "[0.1,0.0]");
}

TEST(JsonTest, ParseErrorsNamePlaceAndFoundText) {
  // Columns start at 1 and count UTF-16 code units, not bytes. In the case with U+1F338 that
  // character takes columns 4 and 5, which puts the "x" in column 8.
  const std::pair<const char*, const char*> cases[] = {
      {"{\n  \"a\": soon}", "Line 2, column 8: a value is expected, found \"soon}\""},
      {R"({"a" 1})", R"(Line 1, column 6: ":" is expected, found "1}")"},
      {R"({"a":1 "b":2})", R"(Line 1, column 8: "," or "}" is expected, found ""b":2}")"},
      {R"({"a":1)", R"(Line 1, column 7: "," or "}" is expected, found the end)"},
      {R"({a:1})", R"(Line 1, column 2: a member's name is expected, found "a:1}")"},
      {"[1] 2", "Line 1, column 5: nothing more is expected, found \"2\""},
      {"[01]", "Line 1, column 2: a value is expected, found \"01]\""},
      {"\"a\nb\"", "Line 1, column 3: a text's end is expected, found \"\nb\"\""},
      {R"("\x")", R"(Line 1, column 3: this escape is unknown, found "x"")"},
      {R"("\u12g4")", R"(Line 1, column 4: four hexadecimal digits are expected, found "12g4"")"},
      {"[\"\u00e9\U0001F338\" x]", "Line 1, column 8: \",\" or \"]\" is expected, found \"x]\""},
      {"[1e999]", "Line 1, column 2: the number is out of range, found \"1e999]\""},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(ErrorOf(text), expected);
  for (const char* text : {"[,1]", "{,}", "[1,,2]", "[1", "\"a", "-", "+1", ".5", "1.", "1e", "tru", "[1}",
                           "'a'", "// a\n1", "NaN"})
    EXPECT_THROW(Json::Parse(text), JsonError) << text;
  // 512 nested lists are still read. Far deeper nesting has to end in an error instead of
  // exhausting the stack.
  EXPECT_NO_THROW(Json::Parse(std::string(512, '[') + std::string(512, ']')));
  EXPECT_THAT(ErrorOf(std::string(100'000, '[')), testing::HasSubstr("the nesting is too deep"));
}

TEST(JsonTest, RepeatedMemberKeepsItsFirstPlaceAndLastValue) {
  EXPECT_EQ(Json::Parse(R"({"a":1,"b":{"a":5},"a":3})").Text(), R"({"a":3,"b":{"a":5}})");
  // Writes 5000 names twice, first with the value i and then with i + 1. The object must end with
  // 5000 members in the order of the first round and with the values of the second. The comma left
  // at the end is allowed.
  std::string text = "{";
  for (int round = 0; round < 2; ++round)
    for (int i = 0; i < 5000; ++i)
      text += "\"name" + std::to_string(i) + "\":" + std::to_string(i + round) + ",";
  const Json large = Json::Parse(text + "}");
  ASSERT_EQ(large.Count(), 5000u);
  for (int i = 0; i < 5000; ++i) {
    ASSERT_EQ(large.Members()[static_cast<size_t>(i)].name, "name" + std::to_string(i));
    ASSERT_EQ(large.Members()[static_cast<size_t>(i)].value.ToInt(), i + 1);
  }
}

TEST(JsonTest, ConvertsBetweenKindsOrThrows) {
  const Json json = Json::Parse(
      R"({"n":12,"t":"12","r":2.0,"b":true,"bt":"TRUE","z":null,"o":{"a":[1]},"w":"soon","f":0.5})");
  // 12 + 12 + 2: a string of digits and a floating-point number without a fraction also convert to
  // integers.
  EXPECT_EQ(json["n"].ToLong() + json["t"].ToInt() + json["r"].ToInt(), 26);
  EXPECT_EQ(json["t"].ToDouble(), 12);
  EXPECT_TRUE(json["b"].ToBool() && json["bt"].ToBool());

  std::string texts;
  // A boolean becomes "True", while the string "TRUE" stays as it is. Null gives an empty text,
  // and 2.0 loses its fraction.
  for (const JsonMember& member : json.Members()) texts += member.value.ToText() + "|";
  EXPECT_EQ(texts, R"(12|12|2|True|TRUE||{"a":[1]}|soon|0.5|)");

  EXPECT_THROW(json["w"].ToLong(), JsonError);
  EXPECT_THROW(json["w"].ToBool(), JsonError);
  // 0.5 isn't rounded, and null isn't taken as 0. Both throw, as does 5,000,000,000 below, which
  // doesn't fit into 32 bits.
  EXPECT_THROW(json["f"].ToLong(), JsonError);
  EXPECT_THROW(json["z"].ToDouble(), JsonError);
  EXPECT_THROW(Json(5'000'000'000).ToInt(), JsonError);
  EXPECT_THROW(json["n"].Elements(), JsonError);
  // `Quoted` is used in error messages, so it shortens long values.
  EXPECT_EQ(Json(Json::List(100, 1)).Quoted(), "\"[1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1...\"");
}

TEST(JsonTest, MembersAreFoundChangedAndRemovedByName) {
  Json json;
  json.Set("b", 1);
  json.Set("a", Json::List{1, "x"});
  json.Set("b", 2);
  // `Find` returns a pointer to the stored value, so appending through it changes the object
  // itself.
  json.Find("a")->Append(nullptr);
  EXPECT_EQ(json.Text(), R"({"b":2,"a":[1,"x",null]})");
  EXPECT_EQ(json["a"][1].ToText(), "x");
  // Reading an absent index or name gives null, which can be indexed again. Chains of lookups
  // therefore need no check at each step.
  EXPECT_TRUE(json["a"][7].IsNull() && json["none"]["deeper"].IsNull());
  EXPECT_EQ(json.Find("B"), nullptr);
  // `Find` distinguishes upper and lower case, so only this lookup finds "b" by "B".
  EXPECT_EQ(json.FindIgnoringCase("B")->ToInt(), 2);
  EXPECT_TRUE(json.Remove("b"));
  EXPECT_FALSE(json.Remove("b"));
}

}  // namespace
}  // namespace tansy
