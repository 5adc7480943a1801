/*
 * Checks how records are written as JSON and read back through the field lists that `MEMBERS` and
 * `DERIVED_MEMBERS` declare. Small records cover the kinds of fields, the options of a field,
 * converters, sets, base types and a large number of fields. Reading has two modes: with a report
 * callback, a wrong value is reported and reading goes on, and without one, the first wrong value
 * throws. Both name the path of the field, such as "rewards[1].num".
 */
#include <gtest/gtest.h>
#include <limits>

#include "base/Converter.h"
#include "base/Members.h"

namespace tansy {
namespace {

// The values are 0 and 5, so the stored number 5 can't be mistaken for the position of `Gems`,
// which is 1.
enum class Kind { Coins, Gems = 5 };
ENUM_NAMES(Kind, Coins, Gems)

struct Reward {
  std::string name;
  // The default isn't 0, so tests can tell a field that kept its default from one that was
  // cleared.
  int num = 1;
  MEMBERS(Reward, name, num)
  friend bool operator==(const Reward&, const Reward&) = default;
};

template <class T>
T ReadText(std::string_view text) {
  return ReadRecord<T>(Json::Parse(text));
}
template <class T>
std::string WriteText(const T& value) {
  return WriteRecord(value).Text();
}

// Has fields of many supported kinds. Several defaults differ from the zero value of their type,
// to show whether reading kept a field or reset it. The order in `MEMBERS` is the order in the
// written text.
struct Everything {
  int whole = 7;
  int64_t ticks = 0;
  float real = 0.1f;
  bool flag = false;
  std::string text = "x";
  Kind kind = Kind::Gems;
  DateTime date;
  Vec2 place{1, 2};
  Area area{1, 2, 3, 4};
  Color color = Color::White;
  std::vector<int> numbers;
  std::vector<bool> flags;
  std::vector<Reward> rewards;
  OrderedMap<std::string, Reward> byName;
  OrderedMap<int, std::string> byNumber;
  std::optional<int> maybe;
  std::shared_ptr<Reward> shared;
  Json any;
  MEMBERS(Everything, whole, ticks, real, flag, text, kind, date, place, area, color, numbers, flags, rewards,
          byName, byNumber, maybe, shared, any)
};

TEST(MembersTest, EveryKindOfFieldIsWrittenAndReadBack) {
  // The enum is written as its number, and vectors, areas and colours as compact lists or text. An
  // empty optional, an empty pointer and an empty `Json` are all written as null.
  EXPECT_EQ(
      WriteText(Everything()),
      R"({"whole":7,"ticks":0,"real":0.1,"flag":false,"text":"x","kind":5,"date":"0001-01-01T00:00:00+00:00",)"
      R"("place":[1.0,2.0],"area":[1.0,2.0,3.0,4.0],"color":"#ffffffff","numbers":[],"flags":[],"rewards":[],)"
      R"("byName":{},"byNumber":{},"maybe":null,"shared":null,"any":null})");

  // The values differ from the defaults, so a field that is skipped on reading would change the
  // text. "z" stands before "a" to show that maps keep the order of insertion. Integer keys are
  // stored as strings, and a `maybe` of 0 has to stay distinct from null.
  const char* const full =
      R"({"whole":-3,"ticks":638771331060000000,"real":2.5,"flag":true,"text":"é","kind":0,)"
      R"("date":"2025-03-09T16:05:06.5+08:00","place":[3.0,-4.5],"area":[0.0,0.0,9.0,9.0],"color":"#33669980",)"
      R"("numbers":[3,1],"flags":[true,false],"rewards":[{"name":"a","num":2}],"byName":{"z":{"name":"b","num":3},"a":{"name":"","num":1}},)"
      R"("byNumber":{"-1":"x","7":"y"},"maybe":0,"shared":{"name":"c","num":1},"any":{"k":[1,null]}})";
  EXPECT_EQ(WriteText(ReadText<Everything>(full)), full);
}

TEST(MembersTest, ReadsFieldsByNameAndKeepsDefaultsOfAbsentOnes) {
  // Unknown names are ignored, and "WHOLE" finds `whole` despite its case. Null clears the string
  // but leaves the float at its default.
  const Everything read = ReadText<Everything>(
      R"({"unknown":[1],"WHOLE":"12","text":null,"real":null,"kind":"gems","date":"3/7/2024 4:05:09 PM +00:00","Ticks":1,"ticks":2,"color":"#336699","place":5,"numbers":null})");
  EXPECT_EQ(read.whole, 12);
  EXPECT_EQ(read.text, "");
  EXPECT_EQ(read.real, 0.1f);
  EXPECT_EQ(read.kind, Kind::Gems);
  EXPECT_EQ(read.date, DateTime(2024, 3, 7, 16, 5, 9));
  // Both "Ticks" and "ticks" fit this field, and the value 2 of "ticks" is the one that stays.
  EXPECT_EQ(read.ticks, 2);
  // A colour without alpha is opaque. The hex pairs 33, 66 and 99 are 51, 102 and 153, which
  // divided by 255 give 0.2, 0.4 and 0.6.
  EXPECT_EQ(read.color, Color(0.2f, 0.4f, 0.6f));
  // A single number sets both coordinates.
  EXPECT_EQ(read.place, Vec2(5, 5));
  EXPECT_EQ(ReadText<Reward>("null"), Reward());
}

// Shows that private fields can be stored, because `MEMBERS` is expanded inside the class. The
// underscore at the end of `secret_` is dropped from the stored name.
class Account {
 public:
  explicit Account(int secret = 0) : secret_(secret) {}
  int Secret() const { return secret_; }

  int points = 0;
  std::vector<Reward> rewards;

 private:
  int secret_;
  int told_ = 8;

 public:
  // `As` changes the stored name, `OmitEmpty` leaves out a value such as 0, `InText` stores the
  // value as JSON inside a string, and `WriteOnly` ignores the field on reading.
  MEMBERS(Account, (points, As("pts"), OmitEmpty), (rewards, InText), secret_, (told_, As("told"), WriteOnly))
};

TEST(MembersTest, FieldOptionsChangeHowFieldsAreStored) {
  Account account(3);
  // `points` is 0 and is therefore left out.
  EXPECT_EQ(WriteText(account), R"({"rewards":"[]","secret":3,"told":8})");
  account.points = 5;
  account.rewards = {{"a", 2}};
  const std::string text = R"({"pts":5,"rewards":"[{\"name\":\"a\",\"num\":2}]","secret":3,"told":8})";
  EXPECT_EQ(WriteText(account), text);

  // "told" is 1 here, but the field is write-only. It keeps its default of 8, so writing gives the
  // earlier text again.
  const Account read =
      ReadText<Account>(R"({"pts":5,"rewards":"[{\"name\":\"a\",\"num\":2}]","secret":3,"told":1})");
  EXPECT_EQ(WriteText(read), text);
  // A field marked `InText` is stored as JSON in a string, but the JSON value itself is also accepted.
  EXPECT_EQ(ReadText<Account>(R"({"rewards":[{"name":"b"}]})").rewards, (std::vector<Reward>{{"b", 1}}));
}

/// Stores hours as strings such as "3h".
struct HoursConverter : Converter<HoursConverter, int> {
  static int From(const Json& json) {
    const std::string text = json.ToText();
    int32_t hours = 0;
    // The suffix is checked first. It ensures that the text isn't empty when `TryParse` cuts off
    // the last character.
    if (!text.ends_with('h') || !TryParse(text, hours)) throw FormatError("\"" + text + "\" tells no hours");
    return hours;
  }
  static Json To(int hours) { return std::to_string(hours) + "h"; }

 private:
  static bool TryParse(const std::string& text, int32_t& hours) {
    // For "3h", the text "3" is converted to 3. Negative hours return false, while text that is no
    // number throws from `ToLong`.
    return (hours = static_cast<int32_t>(Json(text.substr(0, text.size() - 1)).ToLong())) >= 0;
  }
};

// The converter handles a single int. The same option on a list or on a map of lists applies it to
// each number inside, and `plain` shows the usual form beside it.
struct Waits {
  int one = 1;
  std::vector<int> list;
  OrderedMap<std::string, std::vector<int>> map;
  int plain = 4;
  MEMBERS(Waits, (one, Using<HoursConverter>), (list, As("all"), Using<HoursConverter>),
          (map, Using<HoursConverter>), plain)
};

TEST(MembersTest, ConvertersApplyToFieldsListsAndMaps) {
  const char* const text = R"({"one":"2h","all":["3h","4h"],"map":{"a":["5h"],"b":[]},"plain":4})";
  EXPECT_EQ(WriteText(ReadText<Waits>(text)), text);
}

TEST(MembersTest, WrongValueIsReportedAndSkipsOnlyItsField) {
  // Mixes wrong values with correct ones in fields, lists and maps, to show how much is lost with
  // each wrong value.
  const Json json = Json::Parse(
      R"({"whole":"soon","kind":"Wood","place":[7,"x"],"area":3,"numbers":[1,"x",3],"rewards":[{"num":2},{"num":[1]},5],)"
      R"("byName":{"a":{"num":"y"},"b":6},"byNumber":{"q":"no","2":"yes"},"maybe":"z","color":"red","date":"soon","text":"fine"})");
  Everything read;
  std::vector<std::string> problems;
  ReadContext context;
  // Setting this callback makes reading continue after a problem.
  context.report = [&](const std::string& field, const std::string& problem) {
    problems.push_back(field + ": " + problem);
  };
  ValueTypeOf<Everything>().read(&read, json, context);
  // Problems come in the order in which the fields are declared, not in the order of the JSON:
  // "date" stands after "color" in the text but is reported before "place".
  EXPECT_EQ(problems, (std::vector<std::string>{
                          "whole: \"soon\" is no number",
                          "kind: \"Wood\" is no Kind",
                          "date: \"soon\" is no date",
                          "place: \"x\" is no number",
                          "area: \"3\" is no list",
                          "color: \"red\" is no colour",
                          "numbers[1]: \"x\" is no number",
                          "rewards[1].num: \"[1]\" is no number",
                          "rewards[2]: \"5\" is no record",
                          "byName.a.num: \"y\" is no number",
                          "byName.b: \"6\" is no record",
                          "byNumber.q: \"q\" is no number",
                          "maybe: \"z\" is no number",
                      }));
  EXPECT_EQ(read.whole, 7);
  // The 7 was readable, but a vector is taken as a whole or not at all.
  EXPECT_EQ(read.place, Vec2(1, 2));
  // A wrong list element becomes a default value instead of being dropped, so later elements keep
  // their index.
  EXPECT_EQ(read.numbers, (std::vector<int>{1, 0, 3}));
  EXPECT_EQ(read.rewards, (std::vector<Reward>{{"", 2}, {"", 1}, {"", 1}}));
  // In a map, an entry whose value is no record is left out, so "b" is absent. "a" is a record
  // with one wrong field and stays, with the default for that field.
  EXPECT_EQ(read.byName, (OrderedMap<std::string, Reward>{{"a", Reward()}}));
  EXPECT_EQ(read.byNumber.At(2), "yes");
  EXPECT_EQ(read.text, "fine");
  // The path of the current field grows and shrinks during reading, and must be empty again at the
  // end even after errors.
  EXPECT_EQ(context.field, "");
}

TEST(MembersTest, ReadingWithoutAReportThrowsWithFieldAndValue) {
  // Runs a read and returns the message of its error, or "none" if it succeeds. Other kinds of
  // exceptions pass through and fail the test.
  const auto errorOf = [](auto read) -> std::string {
    try {
      read();
    } catch (const JsonError& error) {
      return error.Message();
    }
    return "none";
  };
  EXPECT_EQ(errorOf([] { ReadText<std::vector<Everything>>(R"([{},{"rewards":[{"num":1},{"num":"x"}]}])"); }),
            "[1].rewards[1].num: \"x\" is no number");
  // The largest 32-bit integer is 2,147,483,647. The value must not wrap around.
  EXPECT_EQ(errorOf([] { ReadText<Everything>(R"({"whole":3000000000})"); }),
            "whole: 3000000000 is out of range for int");
  // If a converter throws an error, the error also names the field.
  EXPECT_EQ(errorOf([] { ReadText<Waits>(R"({"all":["3h","4"]})"); }), "all[1]: \"4\" tells no hours");
  // The line and column count within the inner text "[{]", not within the JSON around it.
  EXPECT_EQ(errorOf([] { ReadText<Account>(R"({"rewards":"[{]"})"); }),
            "rewards: Line 1, column 3: a member's name is expected, found \"]\"");
}

struct Seen {
  OrderedSet<std::string> places;
  // Has an entry by default, so the test can tell an empty list that was read from a field that
  // was left alone.
  OrderedSet<Kind> kinds{Kind::Gems};
  MEMBERS(Seen, places, (kinds, OmitEmpty))
};

TEST(MembersTest, SetsAreStoredAsListsWithoutDuplicates) {
  // Reading keeps the first "b" and drops the second, which gives b, a, c. Removing "a" and adding
  // it again moves it to the end: b, c, a. `kinds` is empty and is left out of the written text.
  Seen seen = ReadText<Seen>(R"({"places":["b","a","b","c"],"kinds":[]})");
  EXPECT_TRUE(seen.kinds.Empty());
  EXPECT_TRUE(seen.places.Remove("a"));
  EXPECT_FALSE(seen.places.Add("b"));
  EXPECT_TRUE(seen.places.Add("a"));
  EXPECT_EQ(WriteText(seen), R"({"places":["b","c","a"]})");
  OrderedSet<int> many;
  // 7 and 100 have no common factor, so the first 100 steps give 100 different numbers and the
  // next 100 repeat them. The entry at index 99 is 99 * 7 % 100 = 93.
  for (int i = 0; i < 200; ++i) many.Add(i * 7 % 100);
  EXPECT_EQ(many.Count(), 100u);
  EXPECT_EQ(many.EntryAt(99), 93);
}

TEST(OrderedMapTest, ErrorsNameTheKey) {
  const auto messageOf = [](auto call) -> std::string {
    try {
      call();
    } catch (const Error& error) {
      return error.Message();
    }
    return "";
  };
  // String keys appear in quotes in the messages, and enum keys by the name that `ENUM_NAMES`
  // declares.
  OrderedMap<std::string, int> byName{{"one", 1}};
  const OrderedMap<Kind, int> byKind;
  EXPECT_EQ(messageOf([&] { byName.At("two"); }), "The map has no key \"two\".");
  EXPECT_EQ(messageOf([&] { byName.Add("one", 1); }), "The map has the key \"one\" already.");
  EXPECT_EQ(messageOf([&] { byKind.At(Kind::Gems); }), "The map has no key Gems.");
}

// `Both` inherits from this type but names only `Right` as the base of its field list. `left` is
// therefore neither written nor read.
struct Left {
  int left = 1;
  MEMBERS(Left, left)
};
struct Right {
  virtual ~Right() = default;
  int right = 2;
  MEMBERS(Right, right)
};
struct Both : Left, Right {
  int both = 3;
  DERIVED_MEMBERS(Both, Right, both)
};
struct Last : Both {
  int last = 4;
  DERIVED_MEMBERS(Last, Both, last)
};

TEST(MembersTest, BaseFieldsAreWrittenFirst) {
  // The chain of named bases is followed from its root: `Right`, then `Both`, then `Last`.
  EXPECT_EQ(WriteText(Last()), R"({"right":2,"both":3,"last":4})");
  // The members stand in reverse order, as reading goes by name. `left` keeps its default of 1.
  const Last read = ReadText<Last>(R"({"last":7,"both":6,"right":5})");
  EXPECT_EQ(std::tuple(read.left, read.right, read.both, read.last), std::tuple(1, 5, 6, 7));
  Last copy;
  // Copies the listed fields, including those of the named bases, from the second object to the
  // first.
  CopyMembers(&copy, &read, MembersOf<Last>());
  EXPECT_EQ(WriteText(copy), WriteText(read));
}

// Appends the digits 0 to 9 to a name: `TEN(a)` gives a0 to a9. The same macro declares the fields
// and lists them, so ten uses give 100 fields in both places.
#define TEN(x) x##0, x##1, x##2, x##3, x##4, x##5, x##6, x##7, x##8, x##9
struct Large {
  int TEN(a), TEN(b), TEN(c), TEN(d), TEN(e), TEN(f), TEN(g), TEN(h), TEN(i), TEN(j);
  MEMBERS(Large, TEN(a), TEN(b), TEN(c), TEN(d), TEN(e), TEN(f), TEN(g), TEN(h), TEN(i), TEN(j))
};

TEST(MembersTest, RecordCanHaveAHundredFields) {
  Json json;
  // The count before each insertion is the value, so the fields get 0 to 99 in order. As all
  // values differ, two swapped fields would be noticed.
  for (const Member& member : MembersOf<Large>()) json.Set(member.name, json.Count());
  ASSERT_EQ(json.Count(), 100u);
  EXPECT_EQ(WriteRecord(ReadRecord<Large>(json)), json);
}

}  // namespace
}  // namespace tansy
