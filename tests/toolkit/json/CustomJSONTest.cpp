/*
 * Checks the JSON reader, the writer and the value type that connects them. Most tests read a
 * text, write the result and compare the texts, so a mistake in either direction shows. The reader
 * has a lenient mode, which turns syntax errors into null, and a strict mode, which throws. The
 * remaining tests cover conversions with defaults, containers shared between values, iteration
 * over temporaries, and random input.
 */
#include <cmath>
#include <gtest/gtest.h>
#include <random>

#include "base/Errors.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {
namespace {

// The second argument selects the lenient mode, in which a syntax error gives null instead of a
// `FormatError`. Malformed numbers can still throw.
CustomJSONObject Read(std::string_view text) { return CustomJSON::Deserialize(text, true); }
std::string Write(const CustomJSONObject& json) { return CustomJSON::Serialize(json, true); }

TEST(CustomJSONTest, ReadsLeniently) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"a":1,"a":2,"b":3})", R"({"a":2,"b":3})"},
      {R"({"a name longer than a node":1,"b":2,"a name longer than a node":3})",
       R"({"a name longer than a node":3,"b":2})"},
      {"[1,,2,]", "[1,2]"},
      {R"({"a":1 "b":2})", R"({"a":1,"b":2})"},
      {"# comment\n[1]", "[1]"},
      {"[1, # c\n2 /* no end */\n]", "[1,2]"},
      {"\"abc", "\"abc\""},
      {R"("a\q\u00e9")", R"("a\u00e9")"},
      {"\"a\\\u00e9b\\\U0001F338c\"", R"("abc")"},
      {R"("\ud83c\udf38 \ud83c")", R"("\ud83c\udf38 \ufffd")"},
      {R"({"a":null,"b":[null,true]})", R"({"a":null,"b":[null,true]})"},
      {"null", "null"},
      {"[2.0, 2, -.5, 5., -0, +7]", "null"},
      {"[2.0, 2, -.5, 5., -0]", "[2,2,-0.5,5,0]"},
      {"{} xyz", "{}"},
      {"[1] ]", "[1]"},
      {R"({"a" 1})", "null"},
      {"[1, tru]", "null"},
      {R"({"a":1)", "null"},
      {"[1, :, 2]", "null"},
      {R"([[tru], 5])", "[null]"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(Write(Read(text)), expected) << text;
}

TEST(CustomJSONTest, SyntaxErrorsNameTheirPlace) {
  // The place is line and column, both counted from 1, followed by the text of that line alone. In
  // `[1, tru]` the column is 8, just behind the bad word, and an unclosed object is reported one
  // column past its end.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"a" 1})", R"(Invalid JSON: (1:6) {"a" 1})"},    {"{\n\"a\" 1}", "Invalid JSON: (2:5) \"a\" 1}"},
      {"[1, tru]", "Invalid JSON: (1:8) [1, tru]"},        {R"({"a":1)", R"(Invalid JSON: (1:7) {"a":1)"},
      {"", "Invalid JSON: json string is null or empty."},
  };
  for (const auto& [text, expected] : cases) {
    try {
      CustomJSON::Deserialize(text, false);
      ADD_FAILURE() << text;
    } catch (const FormatError& error) {
      EXPECT_EQ(error.Message(), expected);
    }
  }
}

TEST(CustomJSONTest, InvalidNumbersThrowInBothModes) {
  // The lenient mode doesn't cover these texts. The exponent form is narrow: 1E+15 is read back in
  // the next test, but a small "e" or two digits before the "E" are refused. 1.8E+308 is just
  // above the largest double.
  for (const bool omitError : {false, true})
    for (const char* text : {"1e5", "12E+15", "-", "1.2.3", "12abc", "99999999999999999999", "1.5E+999",
                             "1.8E+308", R"("\u12")", R"("\u12xy")"})
      EXPECT_THROW(CustomJSON::Deserialize(text, omitError), Error) << text;
}

TEST(CustomJSONTest, WrittenValuesAreReadBack) {
  for (const double value :
       {0.30000000000000004, 1e15, 1.5e20, 1e-5, 0.0001, -1e300, 1.0 / 3, std::numeric_limits<double>::max(),
        std::numeric_limits<double>::lowest(), std::numeric_limits<double>::min()}) {
    CustomJSONObject list = CustomJSONObject::CreateList();
    list.Add(value);
    // The written text must be stable, while the value itself may differ in its last digits, as
    // the tolerance of 1e-14 relative to the value allows.
    EXPECT_EQ(Write(Read(Write(list))), Write(list));
    EXPECT_NEAR(Read(Write(list)).Get(0).d(), value, std::abs(value) * 1e-14);
  }
  // Exponents start at 1E+15 for large values, and 0.0001 is still written out while 0.00001 is
  // not. NaN has no form in JSON and becomes null.
  EXPECT_EQ(Write(std::vector<double>{1e15, 1e-5, 0.0001, 0.1, std::nan("")}),
            "[1E+15,1E-05,0.0001,0.1,null]");

  CustomJSONObject json = CustomJSONObject::CreateDict();
  json.Add("n", 5);
  json.Add("s", "x\"é/\x01");
  json.Add("b", true);
  json.Add("l", std::vector<int>{1, 2});
  json.Add("f", 0.1f);
  // The float is written as 0.1, although converting it to double gives 0.10000000149. Characters
  // outside ASCII and control characters are escaped, but the slash is not.
  EXPECT_EQ(Write(json), R"({"n":5,"s":"x\"\u00e9/\u0001","b":true,"l":[1,2],"f":0.1})");
  EXPECT_EQ(Write(Read(Write(json))), Write(json));
}

TEST(CustomJSONTest, TooDeepNestingIsAnError) {
  // Such a text must end in an error and not exhaust the stack. 512 levels are still accepted.
  const std::string deep(100'000, '[');
  EXPECT_TRUE(Read(deep).isNull());
  EXPECT_THROW(CustomJSON::Deserialize(deep, false), FormatError);
  const std::string deepest = std::string(512, '[') + std::string(512, ']');
  EXPECT_EQ(Write(Read(deepest)), deepest);

  CustomJSONObject inItself = CustomJSONObject::CreateDict();
  // Adding a container stores a reference to it, so the dictionary now contains itself, and
  // writing it would have no end.
  inItself.Add("self", inItself);
  EXPECT_THROW(inItself.ToString(), ArgumentError);
  // Breaks the cycle again, so that the dictionary no longer holds itself.
  inItself.Remove("self");
}

TEST(CustomJSONTest, DefaultsApplyOnlyToAbsentValues) {
  const CustomJSONObject json =
      Read(R"({"none":null,"text":" 12 ","broken":"1.5","half":2.5,"odd":3.5,"yes":true,"big":3000000000,
                                        "one":"1","TRUE":"TRUE","groups":"1,234.5"})");
  // A null member counts as absent and gives the default, whereas a member that is present but
  // can't be converted throws despite the default.
  EXPECT_EQ(json.GetInt("none", 7), 7);
  EXPECT_EQ(json.GetInt("absent", 7), 7);
  EXPECT_EQ(json.GetInt("text", 7), 12);
  EXPECT_THROW(json.GetInt("broken", 7), FormatError);
  // Halves are rounded to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
  EXPECT_EQ(json.GetInt("half"), 2);
  EXPECT_EQ(json.GetInt("odd"), 4);
  EXPECT_EQ(json.GetInt("yes"), 1);
  // 3000000000 is above 2147483647, the limit of a 32-bit integer, so just `GetLong` can return
  // it.
  EXPECT_THROW(json.GetInt("big"), RangeError);
  // 2^63 is one more than a signed 64-bit integer can hold. The next line uses 2^63 - 1, which
  // still fits.
  EXPECT_THROW(CustomJSONObject(uint64_t{1} << 63), RangeError);
  EXPECT_EQ(Tamsinkit::Utils::CustomJSONObject(~uint64_t{0} >> 1).l(), INT64_MAX);
  EXPECT_EQ(json.GetLong("big"), 3'000'000'000);
  EXPECT_TRUE(json.GetBool("TRUE"));
  EXPECT_THROW(json.GetBool("one"), FormatError);
  EXPECT_EQ(json.GetDouble("groups"), 1234.5);
  EXPECT_EQ(json.GetString("yes"), "True");
  EXPECT_EQ(json.GetString("half"), "2.5");
  EXPECT_EQ(json.count(), 10);
  EXPECT_THROW(json.Get(0), UsageError);
  EXPECT_THROW(json["text"].GetInt("x"), UsageError);
}

TEST(CustomJSONTest, ContainersAreSharedAndClonesAreNot) {
  CustomJSONObject json = Read(R"({"list":[1],"long name of a member":{"x":2.0}})");
  // `list` refers to the same container as the document, so the changes made through it below
  // appear in `json` but not in the clone taken before them.
  CustomJSONObject list = json["list"];
  const CustomJSONObject copy = json.Clone();
  // Setting index 3 of a list with one item fills the gap at 1 and 2 with null. A negative index
  // is ignored.
  list.Set(3, "x");
  list.Set(-1, "never");
  EXPECT_EQ(Write(json["list"]), R"([1,null,null,"x"])");
  EXPECT_EQ(copy["list"].count(), 1);
  EXPECT_TRUE(copy["long name of a member"]["x"].isInteger());
  EXPECT_TRUE(list == json["list"]);
  EXPECT_FALSE(list == copy["list"]);
  EXPECT_TRUE(Read("\"abc\"").Equals("abc"));
  // `Equals` also compares the kind of number, so the integer 2 differs from the double 2.0.
  EXPECT_FALSE(CustomJSONObject(2).Equals(2.0));

  json.Add("list", 5);
  // Renaming keeps the entry's place and value, and renaming an absent key does nothing.
  json.ChangeKeyName("long name of a member", "short");
  json.ChangeKeyName("absent", "new");
  EXPECT_EQ(Write(json), R"({"list":5,"short":{"x":2}})");

  // The key that is passed to `Remove` may be a reference into the document itself, which changes when the
  // entry is removed.
  CustomJSONObject keys = Read(R"({"a":1,"bc":2,"b":3})");
  keys.Remove(keys.dict()->begin()->Key());
  EXPECT_EQ(Write(keys), R"({"bc":2,"b":3})");
}

// The document is destroyed on return, so the returned part must keep its own container alive.
CustomJSONObject GetConfig(std::string_view table) {
  return Read(R"({"rows":[{"id":1},null,{"id":3}],"skins":{"a long name of a skin":{"id":4},"b":{"id":5}}})")
      .Get(table);
}

TEST(CustomJSONTest, TemporaryDocumentsCanBeIterated) {
  std::string seen;
  // The loops add "1-3" for the rows, where the null row counts as false, then "45", and then the
  // names with their ids. A missing table and the entries of a list give no rounds at all.
  for (const CustomJSONObject& row : GetConfig("rows")) seen += row ? row["id"].s() : "-";
  for (const CustomJSONObject& row : GetConfig("skins")) seen += row["id"].s();
  for (const auto& [id, row] : GetConfig("skins").Entries()) seen += " " + id + row["id"].s();
  for ([[maybe_unused]] const CustomJSONObject& none : GetConfig("missing")) seen += "!";
  for ([[maybe_unused]] const auto& [key, none] : GetConfig("rows").Entries()) seen += "!";
  EXPECT_EQ(seen, "1-345 a long name of a skin4 b5");

  CustomJSONObject list = Read("[1,2,3]");
  seen.clear();
  for (const CustomJSONObject& item : list) {
    seen += item.s();
    // The item added during the loop is still visited, and clearing the variable doesn't end the
    // loop, because the iteration holds the container itself.
    if (item.i() == 1) list.Add(4);
    if (item.i() == 3) list = nullptr;
  }
  EXPECT_EQ(seen, "1234");
}

template <class A, class B>
concept Comparable = requires(const A& a, const B& b) {
  a == b;
};
template <class T>
concept HasView = requires {
  std::declval<T>().TextView();
};

// Comparisons and conversions that would be misleading must not compile.
static_assert(!Comparable<CustomJSONObject, char[5]> && !Comparable<std::string, CustomJSONObject> &&
              !Comparable<CustomJSONObject, int>);
static_assert(Comparable<CustomJSONObject, CustomJSONObject> && Comparable<CustomJSONObject, std::nullptr_t>);
// A pointer converts to bool implicitly, so without this rule an `int*` would silently become the
// value true.
static_assert(!std::is_convertible_v<int*, CustomJSONObject> &&
              std::is_convertible_v<bool, CustomJSONObject>);
// A view into a temporary would dangle as soon as the expression ends, so `TextView` must be
// callable on named values alone.
static_assert(!HasView<CustomJSONObject> && HasView<const CustomJSONObject&>);

TEST(CustomJSONTest, LargeObjectsKeepTheirOrder) {
  CustomJSONObject json = CustomJSONObject::CreateDict();
  for (int i = 0; i < 500; ++i) json.Add("key" + std::to_string(i), i);
  // A removal and a replacement in the middle must neither disturb the order nor break the lookup
  // of later keys such as "key499".
  json.Remove("key100");
  json.Add("key7", -7);
  const CustomJSONObject again = Read(Write(json));
  EXPECT_EQ(Write(again), Write(json));
  EXPECT_EQ(again.GetInt("key499"), 499);
  EXPECT_EQ(again.GetInt("key7"), -7);
  EXPECT_EQ(again.GetInt("key100", 1), 1);
}

/// The random texts are made of pieces of JSON, because the reader would reject pure noise after the first
/// characters.
TEST(CustomJSONTest, RandomTextsDontBreakTheReader) {
  static constexpr const char* Pieces[] = {
      "{", "}", "[", "]",    ":", ",", "\"", "\\", "\\u", "d83c",  "null",   "true", "fal",
      "1", "-", ".", "E+15", "#", "/", "\n", "\r", " ",   "\"a\"", "\"a\":", "\xC3", "\xF0\x9F\x8C\xB8",
      "0"};
  // The fixed seed makes a failing text come up again in the next run.
  std::mt19937 draw(20261222);
  for (int round = 0; round < 20'000; ++round) {
    std::string text;
    for (size_t i = draw() % 24; i > 0; --i) text += Pieces[draw() % std::size(Pieces)];
    for (const bool omitError : {false, true}) {
      try {
        const CustomJSONObject json = CustomJSON::Deserialize(text, omitError);
        // An `Error` is an accepted outcome. Whatever is read without one must be written as valid
        // JSON that reads back to the same text.
        const std::string written = Write(json);
        EXPECT_EQ(Write(Read(written)), written) << text;
      } catch (const Error&) {
      }
    }
  }
}

}  // namespace
}  // namespace tansy
