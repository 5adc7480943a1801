/*
 * Tests a seasonal card album: when it is open, what its packs contain, how full pages pay, and
 * how jokers turn into cards. The season and its rewards come from remote values, the cards and
 * loot tables from the texts below. Each test sets the remote values first and then calls Open,
 * which reads them along with the saved album. Callbacks and events leave notes, whose order shows
 * what was offered and paid. Opening a second album on the same save stands for the next start of
 * the game.
 */
#include <gmock/gmock.h>
#include <limits>

#include "engine/assets/Texts.h"
#include "game/events/cards/CollectCardSystem.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;
using ::testing::Contains;
using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::Not;
using ::testing::UnorderedElementsAre;

constexpr double Day = 24 * 60 * 60;

/// Two groups of two cards. The last card is golden and is only in packs from the second week on.
const std::string Cards = R"([
    {"Prefab": "A1", "Type": "common", "Tag": "T1", "Group_Icon": "A"},
    {"Prefab": "A2", "Type": "common", "Tag": "T2", "Group_Icon": "A"},
    {"Prefab": "B1", "Type": "common", "Tag": "T1", "Group_Icon": "B"},
    {"Prefab": "B2", "Type": "common", "Tag": "T3", "Group_Icon": "B", "Golden": "x", "open_week": "2"},
    {"Prefab": "Joker_Card", "Type": "jokey"},
    {"Prefab": "Joker_GoldenCard", "Type": "jokey"},
    {"Prefab": "Pack", "Type": "pond", "CreateCount": "2", "Pond": "Mixed"},
    {"Prefab": "Late", "Type": "pond", "CreateCount": "1", "Pond": "OnlyLate"},
    {"Prefab": "All", "Type": "pond", "CreateCount": "9", "Pond": "Mixed"},
    {"Prefab": "Nothing", "Type": "pond", "CreateCount": "2", "Pond": "Weightless"},
    {"Prefab": "Round", "Type": "pond", "CreateCount": "1", "Pond": "Round"}])";
// An item is either a tag of cards or the name of another table. Mixed leads to OnlyLate this way,
// and Round leads to itself, which must not go on forever. Chances that are zero or blank must
// never be drawn.
const std::string Ponds = R"([
    {"LootTable_Name": "Mixed", "Default_Item1": "T2", "Item_1": "T1", "Chance_1": "5", "Item_2": "OnlyLate", "Chance_2": "5"},
    {"LootTable_Name": "OnlyLate", "Item_1": "T3", "Chance_1": "1", "Item_2": "T1", "Chance_2": ""},
    {"LootTable_Name": "Weightless", "Item_1": "T1", "Chance_1": "0", "Item_2": "T2", "Chance_2": "0"},
    {"LootTable_Name": "Round", "Item_1": "Round", "Chance_1": "1"}])";

class CollectCardSystemTest : public GameTest {
 protected:
  using Names = std::vector<std::string>;

  // The remote values must be there before a test calls Open, so each test begins with a season
  // that started a minute ago.
  CollectCardSystemTest() { Configure(); }

  void SetRemote(const std::string& key, const std::string& value) {
    Phone().SetRemoteValue(key, value);
    // Let a frame pass, so that the new value has arrived before the test goes on.
    Frame();
  }
  void Configure(const std::string& season = "Spring", double begunSecondsAgo = 60) {
    // The start is relative to the server's clock. A negative argument puts it in the future: -60
    // starts the season in a minute.
    const DateTime start = TimerSystem::ServerUtcNow().AddSeconds(-begunSecondsAgo);
    SetRemote("collectCard", R"({"season": ")" + season +
                                 R"(", "startLevel": 8, "lastDay": "30", "startTime": ")" +
                                 start.GeneralText() + R"(", "jokerCardLastTime": "3600"})");
    // Amounts come both as text and as numbers, and both must be read. The final reward also has
    // an entry without a name, which must be left out of the payment.
    SetRemote("collectCardReward", R"({"A": [{"name": "gems", "num": "3"}], "B": [{"name": "gems", "num": 4}],
                                       "final": [{"name": "gems", "num": 50}, {"name": "", "num": 1}]})");
  }

  /// Starts the card album for a player of this level. Adds "paid ..." to `happened` for each reward, and
  /// "another season" when a new season starts.
  std::unique_ptr<CollectCardSystem> Open(int32_t level = 8, const std::string& cards = Cards) {
    // A new object knows only what was saved, and takes over the remote values of this moment.
    auto season = std::make_unique<CollectCardSystem>();
    season->InitSystem(
        level, cards, Ponds, [](const std::string& term) { return Texts::Get(term); }, nullptr,
        [this](const auto& rewards, bool) { Note("paid " + rewards.ToString()); }, nullptr,
        [this] { Note("another season"); }, nullptr);
    return season;
  }
};

TEST_F(CollectCardSystemTest, SeasonIsOpenBetweenItsDatesFromItsLevelOn) {
  using enum ActivityModuleState;
  const auto state = [this](int32_t level = 8) { return Open(level)->collectActivityState; };
  EXPECT_EQ(state(7), Closed);
  EXPECT_EQ(state(), Success);
  Configure("Spring", -60);
  EXPECT_EQ(state(), Closed) << "The season is open before its start.";
  // The season lasts 30 days, so it is over as soon as 30 full days have passed.
  Configure("Spring", 30 * Day);
  EXPECT_EQ(state(), Closed) << "The season is open after its end.";
  // A season without a name is an error in the configuration, unlike a season that is merely
  // closed.
  Configure("");
  EXPECT_EQ(state(), Error);
  SetRemote("collectCard", "{spring");
  // An expected error must be announced before the call that reports it.
  ExpectError("Reading the live value collectCard failed");
  EXPECT_EQ(state(), Error);
  Configure();
  ExpectError("CollectCards has no cards");
  EXPECT_EQ(Open(8, "")->collectActivityState, Closed);
}

TEST_F(CollectCardSystemTest, PackDrawsItsDefaultTagFirstAndEachPhotoOnce) {
  const auto season = Open();
  // Draws are random, so repeat them. Both entries of Mixed have the chance 5, so a draw that
  // ignored the weeks would give B2 about every second time, and 20 packs would hardly miss it.
  for (int i = 0; i < 20; ++i) {
    const Names drawn = season->OpenCardPackage("Pack");
    ASSERT_EQ(drawn.size(), 2u);
    EXPECT_EQ(drawn.front(), "A2");
    EXPECT_THAT(drawn, Not(Contains("B2"))) << "The pack contained a card of a later week.";
  }
  EXPECT_THAT(season->OpenCardPackage("Late"), ElementsAre("B2"))
      << "The pack must give B2, because it has no other card.";
  // The pack asks for 9 cards but only four exist. It gives each once and stops, and B2 is
  // included once the cards of the current week are used up.
  EXPECT_THAT(season->OpenCardPackage("All"), UnorderedElementsAre("A1", "A2", "B1", "B2"));
  // These give nothing: a table whose chances are all zero, a table that contains itself, and a
  // photo that is no pack.
  for (const char* const package : {"Nothing", "Round", "A1"})
    EXPECT_THAT(season->OpenCardPackage(package), IsEmpty()) << package;
  EXPECT_EQ(season->WeekOfNow(), 1);
  // The season began a minute ago, so seven more days lead into its second week.
  Engine::Step(7 * Day);
  EXPECT_EQ(season->WeekOfNow(), 2);
}

TEST_F(CollectCardSystemTest, FullPagesAndTheFullAlbumPayOnce) {
  const auto season = Open();
  EventManager::RegisterEvent<std::string>(
      "Event_OpenCompelteGroup", {this, [this](const std::string& group) { Note("full " + group); }});
  EventManager::RegisterEvent<>("Event_OpenCompelteTotal", {this, [this] { Note("full album"); }});
  season->AddCardByNameAndCount("A1", 1);
  // A card that isn't in the tables is ignored.
  season->AddCardByNameAndCount("Gone", 1);
  EXPECT_THAT(Happened(), IsEmpty());
  // This fills both pages and adds a second A1, which must not count as another card of the page.
  season->AddCardByList({"A2", "A1", "B1", "B2"});
  EXPECT_THAT(Happened(), IsEmpty()) << "The reward was offered before the player has seen the cards.";
  // The second call must not offer the same pages again.
  for (int i = 0; i < 2; ++i) season->CheckCompleteGroupByOpenPackage();
  // Reading the notes also clears them, so the last check sees only what the claims caused.
  EXPECT_THAT(Happened(), ElementsAre("full A", "full B"));
  const auto claim = [&](const std::string& group) {
    season->ClaimGroupReward(group, season->totalRewardDic.At(group));
  };
  // Claim each page twice, and it must pay once. Claiming the last page is what announces the full
  // album.
  for (const char* const group : {"A", "A", "B", "B"}) claim(group);
  for (int i = 0; i < 2; ++i) season->ClaimFinalReward();
  // Neither another card nor another check may offer the final reward again after it was claimed.
  season->AddCardByNameAndCount("A1", 1);
  season->CheckGiveFinalReward();
  EXPECT_THAT(Happened(), ElementsAre("paid ,:gems,3", "paid ,:gems,4", "full album", "paid ,:gems,50"));
}

TEST_F(CollectCardSystemTest, FullPageWithoutARewardIsOfferedOnceItHasOne) {
  // The reward of page A has no amount and the final reward is empty, so neither can be paid. Only
  // page B may be offered.
  SetRemote("collectCardReward",
            R"({"A": [{"name": "gems"}], "B": [{"name": "gems", "num": 4}], "final": []})");
  EventManager::RegisterEvent<std::string>(
      "Event_OpenCompelteGroup", {this, [this](const std::string& group) { Note("full " + group); }});
  EventManager::RegisterEvent<>("Event_OpenCompelteTotal", {this, [this] { Note("full album"); }});
  {
    const auto season = Open();
    season->AddCardByList({"A1", "A2", "B1", "B2"});
    season->CheckCompleteGroupByOpenPackage();
    // Mark both pages as claimed by hand, so that nothing but the empty final reward holds back
    // the full album.
    season->hasClaimGroupRewards = {{"A", true}, {"B", true}};
    season->CheckGiveFinalReward();
    EXPECT_THAT(Happened(), ElementsAre("full B"));
    // Clear the marks again and save, so that both pages are full but unclaimed at the next start.
    season->hasClaimGroupRewards.Clear();
    season->SaveData();
  }
  Configure();
  // Opening the album is enough to offer full pages that are still unclaimed. Page A now has a
  // reward, so it is offered too.
  Open();
  EXPECT_THAT(Happened(), ElementsAre("full A", "full B"));
}

TEST_F(CollectCardSystemTest, CameraTakesOnePhotoBeforeItExpires) {
  const auto season = Open();
  // Three jokers of one kind count as one. The golden kind is separate, so the list then holds
  // two.
  season->AddCardByNameAndCount("Joker_Card", 3);
  Engine::Step(1800);
  season->AddCardByNameAndCount("Joker_GoldenCard", 1);
  EXPECT_EQ(season->JokeyCardList.size(), 2u) << "The player must get only one joker at a time.";
  EXPECT_EQ(season->GetRecentJokeyCardName(), "Joker_Card");
  // A wrong card name must not use up the joker.
  season->ExchangeJokeyToCard(true, "Gone");
  EXPECT_TRUE(season->HasJokeyCard(true));
  season->ExchangeJokeyToCard(true, "B2");
  // The golden joker was spent on B2, so this call must do nothing, although the other joker is
  // still there.
  season->ExchangeJokeyToCard(true, "B1");
  EXPECT_EQ(season->saveCardDic, (OrderedMap<std::string, int32_t>{{"B2", 1}}));
  EXPECT_TRUE(season->HasJokeyCard(false));
  // The first joker is now 1800 + 1801 = 3601 seconds old, one more than its lifetime of 3600.
  Engine::Step(1801);
  EXPECT_FALSE(season->HasJokeyCard());
  EXPECT_EQ(season->GetRecentJokeyCardLeftTime(), DateTime::Min);
  season->ExchangeJokeyToCard(false, "A1");
  EXPECT_FALSE(season->Owns("A1"));

  season->AddCardByNameAndCount("Joker_Card", 1);
  // Close the season by hand while the joker is still valid, so that only the state can stop the
  // exchange.
  season->collectActivityState = ActivityModuleState::Closed;
  season->ExchangeJokeyToCard(false, "A1");
  EXPECT_TRUE(season->HasJokeyCard()) << "A joker was used up after the end of the season.";
}

TEST_F(CollectCardSystemTest, ResettingAFastClockKeepsTheCamera) {
  Open()->AddCardByNameAndCount("Joker_Card", 1);
  // First the clock is five days ahead and the joker counts as expired. Then it is set back, and
  // the joker must be usable again, so expiry must not delete it from the save.
  for (const double days : {5, -5}) {
    Restart(days * Day);
    // Begin the season relative to the changed clock, or it could be closed for that reason alone.
    Configure();
    EXPECT_EQ(Open()->HasJokeyCard(), days < 0);
  }
}

TEST_F(CollectCardSystemTest, AlbumIsKeptUntilTheNextSeason) {
  {
    const auto season = Open();
    season->AddCardByNameAndCount("A1", 2);
    season->AddCardByNameAndCount("Joker_Card", 1);
    season->AddCardByNameAndCount("Joker_GoldenCard", 1);
    // Make the first joker exactly as old as its lifetime, so that it has expired by the next
    // start while the golden one is still valid.
    season->JokeyCardList.front().getCardTime = TimerSystem::ServerUtcNow().AddSeconds(-3600);
    // Put in a card that the tables don't have, as if it had been removed from them since.
    season->saveCardDic["Gone"] = 1;
    season->ClaimGroupReward("B", season->totalRewardDic.At("B"));
    season->SetOnlyShowDontHaveCard(false);
  }
  // Drop the note about the claimed page, which would disturb the checks below.
  Happened();
  {
    const auto season = Open();
    EXPECT_EQ(season->saveCardDic, (OrderedMap<std::string, int32_t>{{"A1", 2}, {"Gone", 1}}));
    // The unknown card stays in the save but doesn't count, and A1 counts once although the player
    // has two.
    EXPECT_EQ(season->OwnedInAlbum(), 1) << "A card that is no longer in the tables was counted.";
    EXPECT_TRUE(season->IsOwnNewThisGroup("A"));
    EXPECT_FALSE(season->HasJokeyCard(false)) << "An expired joker can still be used.";
    EXPECT_TRUE(season->HasJokeyCard(true));
    EXPECT_TRUE(season->HasClaimed("B"));
    EXPECT_FALSE(season->IsOnlyShowDontHaveCard);
    // Configure the next season while the current one is open. The current season must continue.
    Configure("Summer");
    season->InitSystem(8, Cards, Ponds, nullptr, nullptr, nullptr, nullptr, nullptr, nullptr);
    EXPECT_EQ(season->curSeason, "Spring");
    season->TrySetCardNotNew("A");
  }
  // Only a new start takes over the configured season Summer, with an empty album.
  const auto next = Open();
  EXPECT_THAT(Happened(), ElementsAre("another season"));
  EXPECT_TRUE(next->saveCardDic.Empty());
  Configure("Autumn");
  Open();
  EXPECT_THAT(Happened(), ElementsAre("another season"))
      << "A new season must be reported even if the player has no cards of the previous one.";
  Configure();
  EXPECT_EQ(Open()->saveCardDic.At("A1"), 2)
      << "If a season returns, for example after a wrong configuration, its album must be back.";
}

TEST_F(CollectCardSystemTest, UnreadableAlbumIsSetAside) {
  // The card counts are JSON inside a text, and here that inner JSON breaks off. The rest of the
  // record is intact, so the claimed final reward must still be read.
  SaveUtils::SetString("SaveKey_CollectCard",
                       R"({"season": "Spring", "totalCards": "{\"A1\"", "claimFinal": true})");
  ExpectError("What is saved under SaveKey_CollectCard can't be read");
  const auto season = Open();
  EXPECT_EQ(season->collectActivityState, ActivityModuleState::Success);
  EXPECT_TRUE(season->hasClaimFinalReward);
  // Adding a card saves the album anew. The unreadable text must survive this under its own key.
  season->AddCardByNameAndCount("A2", 1);
  EXPECT_THAT(SaveUtils::GetString("SaveKey_CollectCard_unreadable"), ::testing::HasSubstr("A1"));
}

TEST_F(CollectCardSystemTest, DamagedCountsDontOverflow) {
  constexpr int32_t most = std::numeric_limits<int32_t>::max();
  SaveUtils::SetString("SaveKey_CollectCard",
                       R"({"season": "Spring", "totalCards": "{\"A1\": 2147483647}"})");
  const auto season = Open();
  // The saved count is already the largest int32_t, so adding 2 must leave it there instead of
  // wrapping to a negative number.
  season->AddCardByNameAndCount("A1", 2);
  EXPECT_EQ(season->saveCardDic.At("A1"), most);
}

TEST_F(CollectCardSystemTest, BadRowsAreSkipped) {
  ExpectError("CollectCards has two rows for A1");
  ExpectError("it is no photo");
  // The first row of A1 wins. The second is skipped before it can create group B, and the row
  // without a name doesn't keep A2 after it from being read.
  const auto season = Open(8, R"([{"Prefab": "A1", "Type": "common", "Group_Icon": "A", "Rarity": "2"},
                                  {"Prefab": "A1", "Type": "common", "Group_Icon": "B"},
                                  {"Prefab": "", "Type": ""},
                                  {"Prefab": "A2", "Type": "common", "Group_Icon": "A"}])");
  EXPECT_EQ(season->GetCommonCardDic().Count(), 2u);
  EXPECT_EQ(season->totalCardDic.At("A1")->rarity, 2);
  EXPECT_EQ(season->cardGroupDic.At("A").cardList.size(), 2u);
  EXPECT_FALSE(season->cardGroupDic.Has("B"));
}

TEST_F(CollectCardSystemTest, TimesShowTheirTwoLargestUnits) {
  const auto season = Open();
  // 90061 seconds are 1 day, 1 hour, 1 minute and 1 second, of which only day and hour are shown.
  // Negative times count as zero.
  const std::pair<int64_t, const char*> cases[] = {{90061, "1d 1h"}, {3660, "1h 1m"}, {61, "1m 1s"},
                                                   {59, "59s"},      {0, "0s"},       {-5, "0s"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(season->GetFormatTime(seconds).Text(), text);
  // A date 100 days ahead gives an empty text, not a count of days.
  EXPECT_EQ(season->TimeUntil(TimerSystem::ServerUtcNow().AddDays(100)).Text(), "");
}

}  // namespace
}  // namespace tansy
