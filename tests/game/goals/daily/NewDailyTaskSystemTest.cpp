/*
 * Checks the daily goals from the first counted action to the paid reward, then what survives
 * kills, clock changes, new days and restored records, and which configurations open or close the
 * goals. All tests but the last start from the fixed goals of `GoalsTest`, act through merges and
 * currencies, and read the public state of the shared `NewDailyTaskSystem`. The order matters:
 * remote values are set first, `InitSystem` reads them, and only then do counts and claims apply.
 * The last test leaves the fixed goals out and walks through a week of the goals that ship with
 * the game.
 */
#include <gmock/gmock.h>
#include <set>

#include "engine/assets/Texts.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/goals/daily/GoalsTest.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

// In seconds (86400), the unit that `Restart` and `Engine::Step` take here.
constexpr float Day = 24 * 60 * 60;

class NewDailyTaskSystemTest : public GoalsTest {
 protected:
  // Keeps the order in which the goals are shown, so a test can check both the revealed groups and
  // their sequence.
  static std::vector<std::string> Shown() {
    std::vector<std::string> ids;
    for (const auto& goal : Goals().GetShowDailyTask()) ids.push_back(goal->goalID);
    return ids;
  }
  // Adds the coins before spending them, so the balance ends where it began and a test can compare
  // it before and after.
  static void Spend(int coins) {
    Currencies::Add(CurrencyID::Coins, coins, "test", false);
    Currencies::Spend(CurrencyID::Coins, coins, "test");
  }
};

// The targets fit 5% more for each tier above the first, rounded up: 7 on tier 2 gives 7.35, so 8.
// Exact arithmetic would give 120 and 30 for the rows that expect 121 and 31, so these two also
// pin the rounding of the floating-point product. Without `needTaskScore` the tier has no effect,
// and `needCount` is the target.
TEST_F(NewDailyTaskSystemTest, TargetsGrowWithTheTier) {
  const struct {
    int32_t score, tier, target;
  } cases[] = {{100, 1, 100}, {100, 11, 150}, {100, 5, 121}, {7, 2, 8}, {25, 5, 31}};
  for (const auto& one : cases) {
    DailyTaskGoal goal;
    goal.taskScore = one.score;
    goal.needCount = 3;
    EXPECT_EQ(goal.GetCount(one.tier), 3);
    goal.needTaskScore = true;
    EXPECT_EQ(goal.GetCount(one.tier), one.target) << one.score << " on tier " << one.tier;
  }
}

TEST_F(NewDailyTaskSystemTest, GoalsAreCountedAndClaimedOnceAndRevealTheNext) {
  ASSERT_TRUE(Goals().IsDailyTaskOpen);
  std::vector<bool> told;
  Goals().HasRewardCanClaim.Add(this, [&](bool canClaim) { told.push_back(canClaim); });
  EXPECT_THAT(Shown(), ElementsAre("merge", "spend"));
  Merge(1);
  EXPECT_EQ(Claim("merge"), 0);
  Merge(1);
  // The goal needs two merges, so listeners hear `false` while it is incomplete and `true` once it
  // can be claimed.
  EXPECT_THAT(told, ElementsAre(false, true));
  // "get" belongs to the second group, which stays locked until both "merge" and "spend" are
  // claimed.
  EXPECT_EQ(Goals().GetDailyTaskState("get"), State::Lock);

  const int coins = Currencies::Coins(), gems = Currencies::Gems();
  EXPECT_EQ(Claim("merge"), 1);
  EXPECT_EQ(Claim("merge"), 0) << "The goal was claimed a second time.";
  EXPECT_EQ(Claim("nothing"), 0);
  EXPECT_EQ(Currencies::Coins(), coins + 20);
  EXPECT_FALSE(Goals().CanClaimFinishReward());

  Spend(50);
  EXPECT_EQ(Claim("spend"), 1);
  EXPECT_THAT(Shown(), ElementsAre("merge", "spend", "get"));
  int claimed = 0;
  // The final reward is claimable although "get" has only just appeared and is unclaimed, so it
  // doesn't wait for the later groups. The second round must not pay again.
  for (int i = 0; i < 2; ++i) Goals().TryClaimStageReward(Vec3(0), [&] { ++claimed; });
  EXPECT_EQ(claimed, 1);
  // One gem comes from "spend" and seven from the final reward.
  EXPECT_EQ(Currencies::Gems(), gems + 1 + 7);

  EXPECT_EQ(Goals().weekPoint, 30);
  EXPECT_EQ(BattlePassSystem::Instance().TotalScore(), 30) << "The points must count for the pass, too.";
  // With 15 + 15 = 30 points, the first 20 succeeds, its repetition is refused, and 50 is out of
  // reach. The entry for 9 has enough points but no reward in the configuration, so it isn't a
  // chest. `claimed` already stood at 1 from the final reward.
  for (const int32_t score : {20, 20, 50, 9}) Goals().TryClaimWeekReward(score, Vec3(0), [&] { ++claimed; });
  EXPECT_EQ(claimed, 2) << "Only the chest for 20 points must be claimable, and only once.";
  EXPECT_EQ(Goals().GetWeekTaskState(20), State::Claimed);
  EXPECT_EQ(Goals().GetWeekTaskState(50), State::InProgress);
  EXPECT_EQ(Goals().GetWeekMaxScore(), 50);
}

// Each deed gets a single frame before the game is killed, so it must be saved by then. The later
// deeds also build on the earlier ones: "merge" can be claimed after a kill only if the two merges
// were kept.
TEST_F(NewDailyTaskSystemTest, KilledGameKeepsEveryClaimAndCount) {
  const std::function<void()> deeds[] = {
      [] { Merge(2), Spend(50), Currencies::Spend(CurrencyID::Gems, 3, "test"); },
      [this] { Claim("merge"); },
      [this] { Claim("spend"); },
      [] { Goals().TryClaimStageReward(Vec3(0), nullptr); },
      [] { Goals().TryClaimWeekReward(20, Vec3(0), nullptr); },
      [] { Merge(1); },
  };
  for (const auto& deed : deeds) {
    deed();
    Frame();
    Kill();
    // Sets the same goals again and calls `InitSystem`, as the fixture's constructor did for the
    // first run.
    Configure();
  }
  EXPECT_THAT(Goals().hasClaimDailyList, ElementsAre("merge", "spend"));
  EXPECT_TRUE(Goals().hasClaimFinishReward);
  EXPECT_THAT(Goals().hasClaimWeekList, ElementsAre(20));
  EXPECT_EQ(Goals().weekPoint, 30);
  EXPECT_EQ(Goals().spendCoinCount, 50);
  EXPECT_EQ(Goals().spendGemCount, 3);
  // Two merges from the first deed and one from the last. Claiming the goal doesn't reset its
  // count.
  EXPECT_EQ(Goals().mergeCount, 3);
}

// Each round jumps to another day and back by the same distance. The other day must start from
// zero and pay its own reward, while the first day must still know its three merges and its claim.
TEST_F(NewDailyTaskSystemTest, WrongClockNeitherLosesNorRepeatsRewards) {
  const auto startLater = [this](float days) {
    Restart(days * Day);
    Configure();
  };
  // Starting 400 days later leaves room for the jump of 30 days back.
  startLater(400);
  Merge(2);
  EXPECT_EQ(Claim("merge"), 1);
  Merge(1);
  for (const float days : {1, -1, 5, 8, -30, 300}) {
    SCOPED_TRACE(days);
    startLater(days);
    EXPECT_EQ(Goals().mergeCount, 0);
    Merge(2);
    EXPECT_EQ(Claim("merge"), 1);
    startLater(-days);
    EXPECT_EQ(Goals().mergeCount, 3);
    EXPECT_EQ(Claim("merge"), 0);
    // Only a lower limit, because some of the other days can lie in the same week and add 15
    // points of their own.
    EXPECT_GE(Goals().weekPoint, 15);
  }
}

TEST_F(NewDailyTaskSystemTest, NewDayHasNewGoalsWhileTheWeekContinues) {
  // If `InitSystem` is called twice, the next day must still start only once.
  Goals().InitSystem();
  Goals().HasRewardCanClaim.Add(this, [&](bool) { Note("checked"); });
  Merge(2);
  Claim("merge");
  // The pass item counts for the week as well: 15 points from "merge" and 5 from here reach the
  // chest for 20.
  GameManager::Instance()->Give({.rewards = {{"battlepass", 5}}});
  EXPECT_EQ(BattlePassSystem::Instance().TotalScore(), 20);
  Goals().TryClaimWeekReward(20, Vec3(0), nullptr);
  // From here on, exactly one "checked" may arrive. An ordinary second reports nothing, and the
  // change of day reports once.
  happened.clear();
  Run(1);
  Engine::Step(Day);
  Run(1);
  EXPECT_THAT(happened, ElementsAre("checked"));
  ASSERT_TRUE(Goals().IsDailyTaskOpen);
  EXPECT_EQ(Goals().mergeCount, 0);
  EXPECT_THAT(Goals().hasClaimDailyList, IsEmpty());
  // The week has a cycle of seven days, so this holds only if the test doesn't begin on the last
  // day of one.
  EXPECT_EQ(Goals().weekPoint, 20);
  EXPECT_THAT(Goals().hasClaimWeekList, ElementsAre(20));
  // Seven days lead into the next week from whichever day the test has reached.
  Engine::Step(7 * Day);
  Run(1);
  EXPECT_EQ(Goals().weekPoint, 0);
  EXPECT_THAT(Goals().hasClaimWeekList, IsEmpty());
}

TEST_F(NewDailyTaskSystemTest, RestoredRecordIsNotOverwritten) {
  Merge(2);
  Claim("merge");
  Merge(1);
  const std::string record = Goals().GetSaveDataToFirestore();
  EXPECT_EQ(Json::Parse(record)["mergeCount"].ToInt(), 3)
      << "The record must contain the current count, not the one that was saved last.";
  // Completes "spend" before the restore, so the refused claim below can only come from the
  // restore.
  Spend(50);
  Goals().SetSaveDataFromFirestore(record);
  EXPECT_EQ(Claim("spend"), 0)
      << "After a restore, nothing must be claimable until the game was loaded again.";
  // A new count, an explicit save and the change of day each could write over the restored record.
  // It must come back unchanged.
  Merge(1);
  Goals().SaveMergeCount();
  Engine::Step(Day);
  Run(1);
  EXPECT_EQ(Goals().GetSaveDataToFirestore(), record);
}

TEST_F(NewDailyTaskSystemTest, TownWithoutARecordCountsFromZero) {
  for (const char* const none : {"", "null"}) {
    Merge(1);
    // In the first round, anything left from before the restore would show up below as 2 merges or
    // 5 points.
    Goals().AddWeekPoints(5);
    Goals().SetSaveDataFromFirestore(none);
    Goals().InitSystem();
    Merge(1);
    EXPECT_EQ(Goals().mergeCount, 1) << none;
    EXPECT_EQ(Goals().weekPoint, 0) << none;
  }
}

TEST_F(NewDailyTaskSystemTest, UnreadableConfigurationClosesTheGoals) {
  // The values go wrong at different depths: text that can't be parsed, a list instead of an
  // object, missing dates, a week key that is no number, no usable entry for the day, and a number
  // in place of the list of goals. `IsOpen: false` is readable and closes the goals on purpose.
  const std::pair<const char*, const char*> cases[] = {
      {"daily_goals_week", "no JSON"},
      {"daily_goals_week", "[]"},
      {"daily_goals_week", R"({"IsOpen": false})"},
      {"daily_goals_week", R"({"IsOpen": true, "config_count": 1})"},
      {"daily_goals_week",
       R"({"IsOpen": true, "start": "2024-01-01", "end": "2024-01-08", "cycle": 7, "config_count": 1, "week": {"one": []}})"},
      {"daily_goals_1", "{"},
      {"daily_goals_1", R"({"start": "2024-01-01", "end": "2024-01-02", "cycle": 1})"},
      {"daily_goals_1", R"({"start": "2024-01-01", "end": "2024-01-02", "cycle": 1, "daily": {"99": {}}})"},
      {"daily_goals_1",
       R"({"start": "2024-01-01", "end": "2024-01-02", "cycle": 1, "daily": {"1": {"Goals": 3}}})"},
  };
  for (const auto& [key, value] : cases) {
    // Starts each case from goals that are open, so that only the value under test can close them.
    Configure();
    ASSERT_TRUE(Goals().IsDailyTaskOpen);
    SetRemote(key, value);
    Goals().InitSystem();
    EXPECT_FALSE(Goals().IsDailyTaskOpen) << value;
  }
}

TEST_F(NewDailyTaskSystemTest, GoalsOpenAtTheirLevel) {
  // The count of two billion is far above the configurations that exist, so the goals must open
  // without a visit to each number up to it.
  SetRemote("daily_goals_week", R"({"IsOpen": true, "StartLv": 2, "start": "2024-01-01", "end": "2024-01-08",
      "cycle": 7, "config_count": 2000000000, "week": {"1": []}})");
  Goals().InitSystem();
  EXPECT_FALSE(Goals().IsDailyTaskOpen);
  const auto player = GameManager::Instance()->playerData;
  player->AddExperience(player->NextExpLevelNeedExp());
  GameManager::Instance()->CheckExpLevel();
  // The level-up alone must open the goals, without another call of `InitSystem`.
  Run(1);
  EXPECT_TRUE(Goals().IsDailyTaskOpen);
  // With no chests in the week there is no highest score, which is reported as -1.
  EXPECT_EQ(Goals().GetWeekMaxScore(), -1);
}

// Derives from `GameTest` and not from `GoalsTest`, so the fixed goals don't replace the shipped
// ones.
class ShippedGoalsTest : public GameTest {};

TEST_F(ShippedGoalsTest, EachWeekdayHasValidGoalsAndRewards) {
  GameManager::Instance()->playerData->CurrentExpLevel = 3;
  NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  goals.InitSystem();
  // A reward needs a positive amount and a prefab that the assets contain, or the player would get
  // nothing or see nothing.
  const auto canBeShown = [](const MergeRewardItem& reward) {
    return reward.num > 0 && AssetSystem::Instance().ContainsKey(reward.ShowRewardPrefabName());
  };
  std::set<std::string> days;
  for (int day = 0; day < 7; ++day) {
    ASSERT_TRUE(goals.IsDailyTaskOpen) << "No goals are open on day " << day;
    days.insert(goals.lastDailyConfigName);
    EXPECT_TRUE(canBeShown(goals.finialReward)) << goals.finialReward.name;
    for (const auto& [id, goal] : goals.dailyTaskDic) {
      EXPECT_NE(goal->objectiveType, dailyTaskType::none) << id;
      EXPECT_TRUE(Texts::Find(goal->desc_Key)) << goal->desc_Key;
      EXPECT_TRUE(canBeShown(goal->taskReward)) << goal->taskReward.name;
    }
    for (const auto& [score, reward] : goals.weekRewardDic) EXPECT_TRUE(canBeShown(reward)) << reward.name;
    Engine::Step(Day);
    Run(0.1f);
  }
  // Seven different configuration names in seven days, so no day repeats the goals of another.
  EXPECT_EQ(days.size(), 7u);
}

}  // namespace tansy
