/*
 * Checks that the battle pass pays each reward once a month and keeps its progress through kills,
 * restarts, wrong clocks, damaged saves and cloud restores. Most tests act on the BattlePassSystem
 * singleton, stop the game with Kill or Restart, and then compare score, tiers and claims with
 * what they expect. Several write the saved keys directly and restart, since the system reads them
 * when the game starts. Frame matters before Kill, because a frame saves the latest claims. The
 * tests at the end read a small table of their own to check the definitions.
 */
#include <gmock/gmock.h>
#include <limits>
#include <map>
#include <optional>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/events/battle_pass/BattlePassDefinition.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/battle_pass/UIPanel_BattlePass.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/tables/TablesTest.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;
using ::testing::ElementsAre;

class BattlePassSystemTest : public GameTest {
 protected:
  using State = BattlePassRewardState;
  using Things = std::map<std::string, int>;

  static BattlePassSystem& Pass() { return BattlePassSystem::Instance(); }
  static int32_t LastStage() { return *BattlePassDefinition::maxStage; }
  // The call also fills in the reward, which isn't needed here.
  static State StateOf(bool isFree, int32_t point) {
    MergeRewardItem reward;
    return Pass().GetRewardStateInPoint(isFree, point, reward);
  }
  // Gems and energy are read as balances, other rewards as items in the reward box of the main
  // board. The box is missing until something is in it, so a null result counts as no items.
  static Things Owned() {
    Things owned{{"gems", Currencies::Gems()}, {"energy", Currencies::Energy()}};
    if (const auto* box = RewardBoxManager::Instance().rewardItemDic.Find(MergeLevelManager::MapName_Main))
      for (const std::string& name : *box) ++owned[name];
    return owned;
  }
  /// Returns what the player must own after claiming all rewards of the battle pass for one month. `owned` is
  /// what they owned before.
  static Things WithTheMonth(Things owned, bool isPaid) {
    // The five energy come from the free gift at point -1, which isn't a stage of the table.
    owned["energy"] += 5;
    for (const auto& [stage, definition] : *BattlePassDefinition::DefinitionsDict) {
      owned[definition.freeReward().name] += definition.freeReward().num;
      if (isPaid) owned[definition.vipReward().name] += definition.vipReward().num;
    }
    return owned;
  }
  /// Tries to claim every reward twice in a row.
  static void TapAll() {
    // The range goes beyond the ladder at both ends: -1 is the gift, and LastStage() lies one past
    // the last stage, because point 0 is stage 1. Claims there must not pay anything extra.
    for (int32_t point = -1; point <= LastStage(); ++point)
      for (const bool isFree : {true, true, false, false}) Pass().TryClaimReward(isFree, point, Vec3(0));
    // Nine tries are more than the four chests that the score allows, so the surplus ones must pay
    // nothing.
    for (int i = 0; i < 9; ++i) Pass().TryClaimScoreReward(Vec3(0));
  }
};

TEST_F(BattlePassSystemTest, EveryStageIsClaimedOnceAMonthDespiteKills) {
  Currencies::Add(CurrencyID::Energy, 1000, "test", false);  // So much energy doesn't recharge.
  Frame();
  constexpr int32_t Chests = 4;
  // The score covers the whole ladder and four chests. The last 50 points only begin a fifth
  // chest, which must not be paid.
  const int32_t wanted = *BattlePassDefinition::maxExperience + Chests * BattlePassSystem::stageScores + 50;
  for (int month = 0; month < 3; ++month) {
    SCOPED_TRACE("month " + std::to_string(month));
    // The three months cover a pass without a tier, with the normal tier and with the gold tier.
    // Only the gold tier adds chests.
    const bool isVip = month == 1, isGold = month == 2;
    Things expected = WithTheMonth(Owned(), isVip || isGold);
    if (isGold) expected["EndLessChest"] += Chests;
    for (int visit = 0; Pass().TotalScore() < wanted; ++visit) {
      // The minimum stops the score exactly at `wanted`, so the number of chests doesn't depend on
      // the random steps.
      Pass().AddBattlePassScore(std::min(Random::Int(150, 450), wanted - Pass().TotalScore()));
      // The tier comes at the third visit, when stages have already been passed. Their paid
      // rewards must become claimable afterwards.
      if (visit == 2 && isVip) Pass().BuyVipCB();
      if (visit == 2 && isGold) Pass().BuyGoldVipCB();
      for (int tap = 0; tap < 20; ++tap)
        Pass().TryClaimReward(Random::Int(0, 1) == 1, Random::Int(-1, LastStage()), Vec3(0));
      // Leave some of the chests for the rounds below.
      if (visit % 2 == 1) Pass().TryClaimScoreReward(Vec3(0));
      // Kill the game after the second visit, and close it after the third. In half of the cases, run a frame
      // first, which saves the latest claims.
      if (Random::Int(0, 1) == 1) Frame();
      if (visit == 1) Kill();
      if (visit == 2) Restart(60 * 60);
    }
    // The first round claims everything that is left. After the kill, the second round must not find
    // anything.
    for (int round = 0; round < 2; ++round) {
      TapAll();
      // Without this frame, the kill could lose the claims of this round, and the next round would
      // rightly pay them again.
      Frame();
      Kill();
    }
    EXPECT_EQ(Owned(), expected);

    // Let the month end while the game is running. The panel of the pass must then be refreshed, and so must
    // the red dot that marks rewards to claim.
    const DateTime end = Pass().TryGetCurrentMonthFinishDate();
    // Leaves 60 seconds of the month, which the 61 steps below cross.
    Restart((end - TimerSystem::ServerUtcNow()).TotalSeconds() - 60);
    happened.clear();
    UIPanel_BattlePass::RefreshBattlepassScore->Add(this, [this] { Note("the ladder is drawn"); });
    EventManager::RegisterEvent<>(BattlePassSystem::Event_RefreshBPRedPoint,
                                  {this, [this] { Note("news"); }});
    EXPECT_GE(Pass().TotalScore(), wanted);
    for (int i = 0; i < 61; ++i) Engine::Step(1);
    // The exact list also fails if a listener is called twice or in the other order.
    EXPECT_THAT(happened, ElementsAre("the ladder is drawn", "news"));
    EXPECT_EQ(Pass().TotalScore(), 0);
    EXPECT_FALSE(Pass().IsPay());
    EXPECT_EQ(StateOf(true, -1), State::UnlockButNotClaimed);
    // The gift is open at a score of zero, but stage 1 has to be earned again.
    EXPECT_EQ(StateOf(true, 0), State::Lock);
    EXPECT_EQ(Pass().TryGetCurrentMonthFinishDate(), end.AddMonths(1));
  }
}

TEST_F(BattlePassSystemTest, OnlyTheCurrentMonthsPassContinues) {
  const struct {
    const char* what;
    // No value means that DateTime::Min is saved, as if no month had begun yet.
    std::optional<int> monthsAhead;
    int32_t score;
    bool isVip;
    // Tells whether the saved date has to be replaced at the start.
    bool isNow;
  } cases[] = {
      {"the same month", 0, 77, true, false},
      {"a month of a clock that was ahead", 1, 0, false, true},
      {"last month", -1, 0, false, true},
      {"a tier that came before the first month", {}, 0, true, true},
  };
  // The current month began one month before it finishes.
  const DateTime monthBegin = Pass().TryGetCurrentMonthFinishDate().AddMonths(-1);
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    const DateTime date = one.monthsAhead ? monthBegin.AddMonths(*one.monthsAhead) : DateTime::Min;
    SaveUtils::SetLong("BP_RefreshDate", date.UtcTicks());
    SaveUtils::SetInt("BP_TotalExp", 77);
    SaveUtils::SetBool("BP_IsVip", true);
    SaveUtils::SetBool("BP_IsGoldVip", true);
    Restart();
    // The 77 points survive only in their own month. A tier without a month is kept although its
    // points are dropped.
    EXPECT_EQ(Pass().TotalScore(), one.score);
    EXPECT_EQ(Pass().IsVIP(), one.isVip);
    EXPECT_EQ(Pass().IsGoldVIP(), one.isVip);
    EXPECT_EQ(Pass().lastRefreshDate != date, one.isNow);
  }
}

TEST_F(BattlePassSystemTest, WrongClockNeitherLosesNorRepeatsRewards) {
  struct Month {
    int32_t score = 0;
    bool isVip = false, hasGift = false;
  };
  std::map<int, Month> months;
  // Keeps a saved game together with the progress expected from it, so that both can be restored
  // as a pair.
  std::pair<Json, std::map<int, Month>> cloud{Pass().GetSaveDataToFirestore(), months};
  constexpr int Steps = 20;
  constexpr double Hour = 60 * 60, Day = 24 * Hour;
  const double shifts[] = {0, Hour, -Hour, Day, 25 * Day, 40 * Day, -40 * Day};
  double shift = 0;
  for (int step = 0; step < Steps; ++step) {
    // `shift` is the time by which the clock is moved. The first step moves it ahead by 400 days. Every
    // second step undoes the previous move, so that the player returns to a month in which they already have
    // a score.
    shift = step == 0 ? 400 * Day : step % 2 == 0 ? -shift : shifts[Random::Int(0, std::size(shifts) - 1)];
    // A move of zero becomes a kill, which tests that the frame at the end of the previous step
    // has saved everything.
    if (shift == 0)
      Kill();
    else
      Restart(shift);
    if (Random::Int(0, 5) == 0) {
      // Restore an earlier saved game from the cloud. `months` contains the progress that the test expects,
      // so it is restored, too.
      Pass().SetSaveDataFromFirestore(cloud.first);
      months = cloud.second;
    }
    const DateTime now = TimerSystem::ServerUtcNow();
    SCOPED_TRACE("step " + std::to_string(step) + ", " + now.IsoText());
    // The key differs for every month: December 2024 gives 24300 and January 2025 gives 24301. A
    // month that wasn't visited before starts with an empty entry. The reference is taken after a
    // possible restore, which replaces the contents of the map.
    Month& month = months[now.Year() * 12 + now.Month()];
    ASSERT_EQ(Pass().TotalScore(), month.score);
    ASSERT_EQ(Pass().IsVIP(), month.isVip);
    // The claim checks and changes the state at once: it succeeds only if the gift of this month
    // hasn't been taken, and afterwards it has been.
    ASSERT_EQ(Pass().TryClaimReward(true, -1, Vec3(0)), !month.hasGift);
    month.hasGift = true;
    const int32_t points = Random::Int(0, 50);
    Pass().AddBattlePassScore(points);
    month.score += points;
    if (points > 40) Pass().BuyVipCB();
    // A tier lasts for the rest of its month, so later steps with few points must not clear it.
    month.isVip |= points > 40;
    // `months` already contains this step through the reference `month`, so the copy matches the
    // saved game.
    if (points < 10) cloud = {Pass().GetSaveDataToFirestore(), months};
    Frame();
  }
}

TEST_F(BattlePassSystemTest, UnreadableValuesAreSetAside) {
  Pass().AddBattlePassScore(100);
  Pass().BuyVipCB();
  ASSERT_TRUE(Pass().TryClaimReward(true, 0, Vec3(0)));
  // If the total is lost, the claimed reward of stage 1 proves at least this many points, and the
  // score falls back to them.
  const int32_t claimed = BattlePassDefinition::DefinitionsDict->At(1).allExp;
  const struct {
    const char* key;
    int32_t score;
    bool isVip;
  } cases[] = {
      {"BP_FreeClaimed", 100, true},
      {"BP_RefreshDate", 100, true},
      {"BP_IsVip", 100, false},
      {"BP_TotalExp", claimed, true},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.key);
    const std::string sound = SaveUtils::GetString(one.key);
    // The text is cut off in the middle, so it can't be read as JSON, nor as a number or a truth
    // value.
    SaveUtils::SetString(one.key, R"({"0": tr)");
    ExpectError(one.key);
    Restart();
    EXPECT_TRUE(Pass().IsOpen());
    EXPECT_EQ(Pass().TotalScore(), one.score);
    EXPECT_EQ(Pass().IsVIP(), one.isVip);
    EXPECT_EQ(SaveUtils::GetString(std::string(one.key) + "_unreadable"), R"({"0": tr)");
    // The damaged text has to leave its key, or each start would report it again. The copy under
    // the other key keeps it for inspection.
    EXPECT_NE(SaveUtils::GetString(one.key), R"({"0": tr)");
    // Puts the good value back, so that the next case has only one damaged key.
    SaveUtils::SetString(one.key, sound);
  }
  // A missing date is reported, too, but the points stay.
  SaveUtils::DeleteKey("BP_RefreshDate");
  ExpectError("BP_RefreshDate is missing");
  Restart();
  EXPECT_EQ(Pass().TotalScore(), 100);
  // Calculations with the largest count can leave the range of int32_t. The second number of the
  // progress must still be positive.
  SaveUtils::SetInt("BP_ClaimScoreCounts", std::numeric_limits<int32_t>::max());
  Restart();
  EXPECT_GT(Pass().GetScoreProgress().second, 0);
}

TEST_F(BattlePassSystemTest, RestoredPassAppliesOnlyToItsMonth) {
  Pass().AddBattlePassScore(100);
  Pass().BuyVipCB();
  ASSERT_TRUE(Pass().TryClaimReward(true, 0, Vec3(0)));
  const Json present = Pass().GetSaveDataToFirestore();
  Json old = present;
  // The same progress, dated one month earlier.
  old.Set("lastRefresh", TimerSystem::ServerUtcNow().AddMonths(-1).UtcTicks());
  Json unclaimed = present;
  unclaimed.Set("freeClaimed", "{}");

  Pass().SetSaveDataFromFirestore(unclaimed);
  EXPECT_EQ(StateOf(true, 0), State::UnlockButNotClaimed)
      << "A reward that isn't claimed in the restored game must be claimable again.";

  Pass().SetSaveDataFromFirestore(old);
  // A save from last month doesn't leave the present progress in place: the pass starts again from
  // zero.
  EXPECT_EQ(Pass().TotalScore(), 0);
  EXPECT_FALSE(Pass().IsVIP());
  EXPECT_EQ(StateOf(true, 0), State::Lock);

  // Close the pass by the remote configuration.
  Phone().SetRemoteValue("battlepassOpen", R"({"isOpen": "false"})");
  Restart();
  Phone().SetRemoteValue("battlepassOpen", R"({"isOpen": "false"})");
  Frame();
  Pass().InitSystem();
  ASSERT_FALSE(Pass().IsOpen());
  // Restores the progress while the pass is closed. It must not be lost, and the restart below has
  // to bring back points, tier and claim.
  Pass().SetSaveDataFromFirestore(present);
  Restart();
  EXPECT_EQ(Pass().TotalScore(), 100);
  EXPECT_TRUE(Pass().IsVIP());
  EXPECT_EQ(StateOf(true, 0), State::Claimed);
}

TEST_F(BattlePassSystemTest, TierOfAClosedPassCountsUntilTheMonthEnds) {
  // Close the pass by the remote configuration.
  Phone().SetRemoteValue("battlepassOpen", R"({"isOpen": "false"})");
  Frame();
  Pass().InitSystem();
  ASSERT_FALSE(Pass().IsOpen());
  // A tier bought while the pass is closed must still be recorded.
  Pass().BuyVipCB();
  const Json inCloud = Pass().GetSaveDataToFirestore();
  // Delete the saved month, as on a phone on which the pass has never been open.
  for (const char* const key : {"BP_MonthIndex", "BP_RefreshDate"}) SaveUtils::DeleteKey(key);
  Restart();
  // The tier has no saved month now. It is taken over into the month that begins with this start.
  EXPECT_TRUE(Pass().IsOpen() && Pass().IsVIP());
  constexpr double Month = 31 * 24 * 60 * 60;
  // 31 days are at least as long as any month, so this always ends in a later one.
  Restart(Month);
  EXPECT_FALSE(Pass().IsVIP());
  Restart(-Month);
  // Back in the month of the purchase, the saved game applies again and brings the tier with it.
  Pass().SetSaveDataFromFirestore(inCloud);
  EXPECT_TRUE(Pass().IsVIP());
}

TEST_F(BattlePassSystemTest, PassShowsNoNewsBeforeLevelSix) {
  // These points complete the first stage only, as nothing free is left below once its reward has
  // been claimed.
  Pass().AddBattlePassScore(20);
  GameManager::Instance()->playerData->CurrentExpLevel = 5;
  EXPECT_FALSE(Pass().HasRewerdCanClaim());
  GameManager::Instance()->playerData->CurrentExpLevel = 6;
  EXPECT_TRUE(Pass().HasRewerdCanClaim());
  Pass().TryClaimReward(true, 0, Vec3(0));
  EXPECT_FALSE(Pass().HasRewerdCanClaim())
      << "A reward that needs a paid tier must not count as claimable without this tier.";
  Pass().BuyVipCB();
  // The paid reward of the first stage was reached long before the tier, and now counts as news.
  EXPECT_TRUE(Pass().HasRewerdCanClaim());
}

class BattlePassDefinitionTest : public TablesTest {
 protected:
  BattlePassDefinitionTest()
      : TablesTest(R"("MergeBattlepass": [
          {"Stage": "1", "IntervalExp": "20", "CountExp": "20", "Reward_Free": "coins,10", "Reward_Free7": "gems,2"},
          {"Stage": "x", "CountExp": "900"},
          {"Stage": "2", "IntervalExp": "30", "CountExp": "50", "Reward_Unlock": "gems"},
          {"Stage": "1", "CountExp": "70", "Reward_Free": "coins,99"}])") {
    // The tables are in place once the base is constructed, so the definitions can be read here
    // for every test.
    BattlePassDefinition::Init();
  }
};

TEST_F(BattlePassDefinitionTest, FirstRowOfAStageCountsAndMonthsMayHaveOwnRewards) {
  const auto& stages = *BattlePassDefinition::DefinitionsDict;
  // The row with stage "x" and the second row for stage 1 are skipped. Their totals, 900 and 70,
  // must not raise the maximum of 50 below.
  ASSERT_EQ(stages.Count(), 2u);
  EXPECT_EQ(*BattlePassDefinition::maxStage, 2);
  EXPECT_EQ(*BattlePassDefinition::maxExperience, 50);
  // "gems" without a number doesn't make a valid reward.
  EXPECT_FALSE(stages.At(2).vipReward().IsValidReward());
  const DateTime now = TimerSystem::ServerUtcNow();
  for (const int month : {6, 7, 8}) {
    // The shift is measured from the clock as it stands after the previous round, so the moves
    // don't add up. The year was read before the loop and stays the same.
    Clock::ShiftDevice(DateTime(now.Year() + 1, month, 15) - TimerSystem::UtcNow());
    // "Reward_Free7" replaces the common reward in July only. The months on either side show that
    // it neither starts early nor stays on.
    EXPECT_EQ(stages.At(1).freeReward().name, month == 7 ? "gems" : "coins");
  }
}

}  // namespace tansy
