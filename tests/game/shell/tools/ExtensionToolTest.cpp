/*
 * Checks the helpers in `ExtensionTool`: parsing rewards and pools from text, writing countdowns,
 * comparing versions and dates, and choosing the name under which a reward is shown. Most tests
 * run through a list of cases. Where a result is returned through a parameter, it starts with old
 * values to show what a failure leaves in it.
 */
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "game/shell/tools/ExtensionTool.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

class ExtensionToolTest : public EngineTest {};

TEST_F(ExtensionToolTest, RewardIsParsedAsANameWithACount) {
  const struct {
    const char* text;
    const char* name;
    int count;
  } cases[] = {{"Coins,100", "Coins", 100},
               {"Coins, +100", "Coins", 100},
               {"Coins ,100", "Coins ", 100},
               {"Coins,100,2", "", 0},
               {"Coins,", "", 0},
               {",100", "", 0},
               {"Coins,1.5", "", 0},
               {"Coins", "", 0},
               {"", "", 0}};
  for (const auto& [text, name, count] : cases) {
    // The old values must be gone even after a failure, which leaves an empty name and 0. The
    // failing cases expect a count of 0, so `count > 0` is also the expected return value.
    MergeRewardItem reward{"old", 7, "old"};
    EXPECT_EQ(ExtensionTool::TryParseMergeRewardItem(text, reward), count > 0) << text;
    EXPECT_EQ(reward.name, name) << text;
    EXPECT_EQ(reward.num, count) << text;
    EXPECT_EQ(reward.randomNum, "") << text;
  }
}

TEST_F(ExtensionToolTest, PoolKeepsItsValidEntries) {
  MergeRewardItemPool pool("old");
  // One error for each bad entry, the empty one between the two semicolons and `c,x`. Both
  // messages quote the whole text, so the same line is expected twice.
  ExpectError("data error！a,10;b,0;;c,x;d,-5");
  ExpectError("data error！a,10;b,0;;c,x;d,-5");
  EXPECT_TRUE(ExtensionTool::TryParseMergeRewardItemPool("Box", "a,10;b,0;;c,x;d,-5", pool));
  for (const MergeRewardItemWithWidget& entry : pool.rewardItemsList)
    Note(entry.rewardItem.name + " " + std::to_string(entry.rewardItem.num) + " " +
         std::to_string(entry.weight));
  // The number in an entry is its weight, and the amount of the reward is 1. Zero and negative
  // weights are kept.
  EXPECT_EQ(happened, (std::vector<std::string>{"a 1 10", "b 1 0", "d 1 -5"}));
  EXPECT_EQ(pool.poolID, "Box");
  // 10 + 0 - 5 = 5, so a negative weight lowers the total.
  EXPECT_EQ(pool.totalWeight, 5);

  // An empty text fails, but the pool still takes the new id and loses its old entries.
  EXPECT_FALSE(ExtensionTool::TryParseMergeRewardItemPool("None", "", pool));
  EXPECT_EQ(pool.poolID, "None");
  EXPECT_TRUE(pool.rewardItemsList.empty());
}

TEST_F(ExtensionToolTest, CountdownsShowTheirLargestParts) {
  // `two` and `three` are the largest number of parts shown. Parts that are 0 are left out and
  // don't use up a place, so 1 day and 3 minutes give "1d3m". A time of 0 or less gives an empty
  // text.
  const struct {
    int days, hours, minutes, seconds;
    const char* two;
    const char* three;
  } cases[] = {{1, 5, 3, 20, "1d5h", "1d5h3m"},
               {1, 0, 3, 0, "1d3m", "1d3m"},
               {1, 0, 0, 0, "1d", "1d"},
               {0, 5, 3, 20, "5h3m", "5h3m20s"},
               {0, 5, 0, 20, "5h20s", "5h20s"},
               {0, 0, 3, 20, "3m20s", "3m20s"},
               {0, 0, 0, 0, "", ""},
               {0, 0, 0, -90, "", ""}};
  for (const auto& [days, hours, minutes, seconds, two, three] : cases) {
    // Turns the parts into seconds and then ticks: 1 day, 5 hours, 3 minutes and 20 seconds are
    // 104600 seconds.
    const TimeSpan span((((days * 24 + hours) * 60 + minutes) * 60 + seconds) * TimeSpan::TicksPerSecond);
    EXPECT_EQ(ExtensionTool::GetFormatTime(span, 0), two);
    EXPECT_EQ(ExtensionTool::GetFormatTime(span, -1), three);
  }
}

TEST_F(ExtensionToolTest, VersionsAreComparedPartByPart) {
  // Parts are compared as numbers, so 1.10 is newer than 1.9. If one version ends first, the
  // longer one is newer, even if its next part is no number, and a fifth part is ignored. Where a
  // part that must be compared can't be read, the result is 0 and the call returns false.
  const struct {
    const char* first;
    const char* second;
    int result;
    bool comparable;
  } cases[] = {{"1.10", "1.9", 1, true},    {"1.2", "1.2.0", -1, true}, {"1.2.3.4.5", "1.2.3.4", 0, true},
               {"1.2.x", "1.2", 1, true},   {"1.a", "1.b", 0, false},   {"", "1", 0, false},
               {"1.2.3", "1.2.3", 0, true}, {"2", "10.1", -1, true}};
  for (const auto& [first, second, result, comparable] : cases) {
    // Neither success nor failure may leave this 7 in place.
    int found = 7;
    EXPECT_EQ(ExtensionTool::TryCompareAppVersion(first, second, found), comparable) << first;
    EXPECT_EQ(found, result) << first;
  }
}

TEST_F(ExtensionToolTest, DatesAreComparedInUtc) {
  const DateTime evening(2025, 1, 31, 23, 30), night(2025, 2, 1, 0, 30);
  // In UTC, the two times are on different days. In a time zone one hour ahead, both are on 1 February.
  EXPECT_FALSE(ExtensionTool::IsDateToday(evening.ToOffset(60), night.ToOffset(60)));
  // With its offset, the first time reads 0:30 on 1 February, but in UTC it is still 31 January.
  // So it is before today, and in another month.
  EXPECT_TRUE(ExtensionTool::IsDateBeforeToday(evening.ToOffset(60), night));
  EXPECT_FALSE(ExtensionTool::IsTheSameMonth(evening.ToOffset(60), night));

  // It is midnight when the test begins.
  EXPECT_EQ(ExtensionTool::RemainSecondToday(), 86400);
  Engine::Step(86399);
  EXPECT_EQ(ExtensionTool::RemainSecondToday(), 1);
}

TEST_F(ExtensionToolTest, NamesOfTheSameRewardAreShownAsOne) {
  const std::pair<const char*, const char*> cases[] = {{"GEM", "Diamonds"},  {"TaskCoin", "Coins"},
                                                       {"Exp", "exp"},       {"Battlepass", "Battlepass"},
                                                       {"Love_1", "Love_1"}, {"", ""}};
  // Two names of one reward lead to the same shown name. Names without a second form, and the
  // empty one, come back unchanged.
  for (const auto& [name, shown] : cases) EXPECT_EQ(ExtensionTool::GetShowPrefabName(name), shown);
}

}  // namespace
}  // namespace tansy
