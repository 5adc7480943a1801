/*
 * Checks the conversion of enums to and from text, the readable names of types, and a map that
 * keeps its entries in insertion order. The tests share no state. Expected texts and values are
 * written out by hand, so a change in how names are spelled or entries are ordered shows up here.
 */
#include <gtest/gtest.h>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/TypeName.h"

namespace tansy {

namespace Osprey::Addressable {
template <class T>
struct SelfReleaseInstance {
  enum class State { Idle, Done = -3 };
};
}  // namespace Osprey::Addressable

// The gap between Normal (1) and Popup (7) leaves numbers without a name, such as the 5 that has
// to come out as "5".
enum class TestLayer { None, Normal, Popup = 7 };
ENUM_NAMES(TestLayer, None, Normal, Popup)

namespace {

TEST(EnumNamesTest, EnumsConvertToTextAndBack) {
  EXPECT_EQ(EnumText(TestLayer::Popup), "Popup");
  EXPECT_EQ(EnumText(static_cast<TestLayer>(5)), "5");

  const std::tuple<const char*, LetterCase, std::optional<TestLayer>> cases[] = {
      {"Popup", LetterCase::Exact, TestLayer::Popup},
      {"popup", LetterCase::Exact, {}},
      {"popup", LetterCase::Any, TestLayer::Popup},
      {" 7 ", LetterCase::Exact, TestLayer::Popup},
      {"Pop", LetterCase::Any, {}},
      {"", LetterCase::Any, {}},
  };
  for (const auto& [text, letterCase, expected] : cases) {
    // Starts at a value other than the parsed one, so that a failed parse can be seen to leave its
    // target unchanged.
    TestLayer layer = TestLayer::Normal;
    EXPECT_EQ(TryParseEnum(text, layer, letterCase), expected.has_value()) << text;
    EXPECT_EQ(layer, expected.value_or(TestLayer::Normal)) << text;
  }
}

TEST(TypeNameTest, IsGivenWithAndWithoutNamespace) {
  using Instance = Osprey::Addressable::SelfReleaseInstance<TestLayer>;
  EXPECT_EQ(FullTypeName<Instance>(), "Osprey::Addressable::SelfReleaseInstance<TestLayer>");
  EXPECT_EQ(TypeName<Instance>(), "SelfReleaseInstance<TestLayer>");
  EXPECT_EQ(TypeName<Osprey::Addressable::SelfReleaseInstance<int>::State>(), "State");
  EXPECT_EQ(TypeName<TestLayer>(), "TestLayer");
}

TEST(OrderedMapTest, KeepsInsertionOrder) {
  // A map with 5 entries is searched entry by entry, a map with 100 entries through an index.
  for (const int count : {5, 100}) {
    OrderedMap<std::string, int> map;
    // 101 is prime, so the keys differ for all i below 100. The first four are "0", "7", "14" and
    // "21".
    for (int i = 0; i < count; ++i) map.Add(std::to_string(i * 7 % 101), i);
    map.Set("14", -2);
    EXPECT_TRUE(map.Remove("7"));
    EXPECT_FALSE(map.Remove("7"));
    // The key was removed, so it starts again from 0 and moves to the end, which gives {"7", 5} as
    // the last entry.
    map["7"] += 5;
    EXPECT_EQ(map.EntryAt(1), (std::pair<std::string, int>{"14", -2}));
    EXPECT_EQ(map.EntryAt(map.Count() - 1), (std::pair<std::string, int>{"7", 5}));
    EXPECT_EQ(map.At("21"), 3);
    EXPECT_EQ(map.Find("x"), nullptr);
    EXPECT_THROW(map.At("x"), MissingKeyError);
    EXPECT_THROW(map.Add("21", 1), DuplicateKeyError);
    const OrderedMap<std::string, int> copy = map;
    map.Clear();
    EXPECT_FALSE(map.Has("21"));
    EXPECT_TRUE(copy.Has("21"));
  }
}

}  // namespace
}  // namespace tansy
