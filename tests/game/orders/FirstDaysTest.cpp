#include <algorithm>
#include <cstdlib>
#include <gmock/gmock.h>
#include <iomanip>
#include <iostream>
#include <limits>
#include <map>

#include "game/board/player/PlayerData.h"
#include "game/events/battle_pass/BattlePassDefinition.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/orders/PlayerTest.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;
using ::testing::AllOf, ::testing::Ge, ::testing::Le;

/// Limits for a number per day, such as that of orders: its average from day `first` to day `last` must be
/// between `least` and `most`.
struct Pace {
  int first, last;
  double least, most;
};
/// The player must have finished `tasks` story tasks by the day `latest`, but not before the day `earliest`.
struct Milestone {
  int tasks, earliest, latest;
};
/// The number of finished story tasks that opens the market, opens the mill, or ends the story.
constexpr int Market = 12, Mill = 24, End = 36;

/// How a kind of player plays, and the pace that the tables must give them. The limits leave some room for
/// chance.
struct Temperament {
  std::string name;
  int sessionsADay;
  /// Lengths of the game sessions in minutes. `firstSession` is the very first one.
  float firstSession, session;
  PlayerTest::Habits habits;
  std::vector<Pace> orders, levels;
  std::vector<Milestone> story;
  /// The minimum number of days, among the first 30, on which the player gets something new.
  int daysWithNews;
  /// The maximum number of days in a row without a finished story task.
  int daysWithoutTask;
  /// The day by which the player must have completed a page of the album; 0 if that isn't checked.
  int firstPage = 0;
};
const Temperament Temperaments[] = {
    {.name = "moderate",
     .sessionsADay = 3,
     .firstSession = 30,
     .session = 8,
     .orders = {{2, 14, 15, 30}, {15, 60, 10, 20}},
     .levels = {{8, 14, 0.6, 1.3}, {15, 60, 0.4, 0.8}},
     .story = {{End, 22, 30}},
     .daysWithNews = 28,
     .daysWithoutTask = 3,
     .firstPage = 21},
    {.name = "five",
     .sessionsADay = 1,
     .firstSession = 5,
     .session = 5,
     .orders = {{8, 60, 3, 7.5}},
     .story = {{Market, 5, 10}, {Mill, 15, 33}},
     .daysWithNews = 22,
     .daysWithoutTask = 9},
    {.name = "hours",
     .sessionsADay = 8,
     .firstSession = 150,
     .session = 60,
     .habits = {.buysEnergy = true},
     .orders = {{2, 60, 20, 60}},
     .story = {{End, 8, 14}},
     .daysWithNews = 28,
     .daysWithoutTask = 1},
    {.name = "careless",
     .sessionsADay = 3,
     .firstSession = 30,
     .session = 8,
     .habits = {.isCareless = true},
     .orders = {{2, 60, 8, 20}},
     .story = {{End, 22, 35}},
     .daysWithNews = 25,
     .daysWithoutTask = 4},
};

/// Plays the game with the tables that ship, and prints the pace: a line for every five minutes of the first
/// hour, and a line for each day. Only the rules run, without panels, so a day passes in a moment. Each
/// action still takes as much simulated time as a player needs for it. After changing a table, play two
/// months with it:
///
///     WHO=moderate DAYS=60 SEED=3 build/dev/tansy-tests --gtest_filter='FirstDays*Month*'
///
/// WHO is the name of one of the `Temperaments`. The test fails if the pace is outside the limits that are
/// listed there. Limits for days after the last played day are not checked. Two months take a minute or two.
class FirstDaysTest : public PlayerTest {
 protected:
  struct Day {
    int orders, level, tasks, news, pages;
  };

  static std::string Setting(const char* name, const char* usual) {
    const char* const text = std::getenv(name);
    return text ? text : usual;
  }

  void Play(const std::string& name, int days) {
    const std::string seed = Setting("SEED", "1");
    SCOPED_TRACE(name + ", seed " + seed);
    const auto who = std::ranges::find(Temperaments, name, &Temperament::name);
    ASSERT_NE(who, std::end(Temperaments)) << "WHO isn't the name of a temperament.";
    habits_ = who->habits;
    draws_.seed(std::stoull(seed));
    const DateTime start = TimerSystem::ServerUtcNow();
    const auto untilSession = [&](int number) {
      const DateTime begin = start.AddHours(24.0 * number / who->sessionsADay);
      return static_cast<float>(std::max(1.0, (begin - TimerSystem::ServerUtcNow()).TotalSeconds()));
    };
    int session = 0;
    for (int day = 1; day <= days && !HasFailure(); ++day) {
      if (day > 1) Restart(untilSession(session));
      OpenTheBoard();
      const int orders = orders_, paid = ordersForCoins_;
      const bool hasGoals = NewDailyTaskSystem::Instance().IsDailyTaskOpen;
      const size_t known = known_.size();
      for (int i = 0; i < who->sessionsADay && !HasFailure(); ++i, ++session) {
        if (i > 0) Engine::Step(untilSession(session));
        const int served = orders_;
        PlayFor(60 * (session == 0 ? who->firstSession : who->session));
        if (TaskOrderSystem::CurrentLevel() >= 30) ++(orders_ > served ? fruitful_ : fruitless_);
      }
      days_.push_back({orders_ - orders, TaskOrderSystem::CurrentLevel(),
                       static_cast<int>(storyTasks_.size()), static_cast<int>(known_.size() - known),
                       FullPages()});
      WriteRow("day " + std::to_string(day));
      CheckDay();
      if (const NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
          hasGoals && ordersForCoins_ > paid && !goals.hasClaimFinishReward) {
        // On one day in ten, the player may miss some goals, because they had bad luck with the orders.
        EXPECT_LE(10 * ++daysWithGoalsLeft_, day)
            << "Not all goals were reached on day " << day << ", after " << goals.mergeCount << " merges and "
            << goals.getCoinCount << " coins";
      }
    }
    WriteSummary();
    if (!HasFailure()) CheckPace(*who);
  }

  /// Plays one session, until the time or the energy is used up.
  void PlayFor(float seconds) {
    constexpr float Rest = 5;
    const float end = played_ + seconds;
    float waited = 0, sinceOrder = 0;
    ComeIn();
    while (played_ < end && !HasFailure()) {
      const int orders = orders_, videos = videos_;
      float needed = Act();
      if (needed == 0) {
        if (Currencies::Energy() < 1) break;
        EXPECT_GT(FreeCells(), 0) << "Nothing can be done because the board is full.";
        // Nothing can be done now, so wait until something has recharged.
        waited += needed = Rest;
      }
      if (orders_ > orders)
        sinceOrder = 0;
      else if (videos_ == videos)
        sinceOrder += needed;
      if (played_ < 60 * 60) longestWithoutOrder_ = std::max(longestWithoutOrder_, sinceOrder);
      Spend(needed);
    }
    Leave();
    EXPECT_LT(waited, seconds / 3)
        << "The player spends more than a third of the time waiting for generators.";
  }

  void Spend(float seconds) {
    played_ += seconds;
    // Record only the first time that the energy runs out. Later times depend on how much energy the player
    // buys.
    if (firstEnergy_ == 0 && Currencies::Energy() < 1) firstEnergy_ = played_;
    // To save time, step the game only once for several actions. A long step takes no longer to compute than
    // a short one.
    if ((unspent_ += seconds) < 4) return;
    Engine::Step(std::exchange(unspent_, 0));
    if (played_ > 30 * 60) ++(FreeCells() < 20 ? tight_ : roomy_);
    GameManager::Instance()->CheckExpLevel();
    UISystem::Instance().ExitUI();
    Look();
    if (played_ < 60 * 60) longestWithoutNews_ = std::max(longestWithoutNews_, played_ - lastNews_);
    if (played_ < nextRow_) return;
    WriteRow("minute " + std::to_string(static_cast<int>(played_) / 60));
    nextRow_ = played_ < 55 * 60 ? played_ + 5 * 60 : std::numeric_limits<float>::max();
  }

  // --- What must be true ----------------------------------------------------------------------------

  void Look() {
    for (const ItemRef& item : FreeItems()) New(item->PrefabName);
    for (const std::string& task : storyTasks_) New(task);
    New("level " + std::to_string(TaskOrderSystem::CurrentLevel()));
    if (looks_ > 0) New("look " + std::to_string(looks_));
    if (const int photos = CollectCardSystem::Instance().OwnedInAlbum())
      New("photo " + std::to_string(photos));
    if (const int pages = FullPages()) New("page " + std::to_string(pages));
    if (const BattlePassSystem& pass = BattlePassSystem::Instance(); pass.curBPLevel() > 0)
      New("stage " + std::to_string(pass.MonthIndex + 1) + "/" + std::to_string(pass.curBPLevel()));
    for (const TaskOrderRef& order : Orders()) {
      EXPECT_FALSE(order->needItems.empty())
          << "An order asks for nothing, because no other order could be created.";
      for (const MergeRewardItem& need : order->needItems) {
        // Check each item only once a day, because the check takes long.
        if (IsThere(need) || !wanted_.insert(need.name).second) continue;
        const auto gives = [&need](const DefinitionRef& generator) { return Gives(*generator, need.name); };
        EXPECT_TRUE(std::ranges::any_of(Generators(), gives))
            << "No generator of the player gives " << need.name;
      }
    }
  }

  void CheckDay() {
    wanted_.clear();
    const size_t day = days_.size();
    if (day > 3) {
      EXPECT_GT(days_[day - 1].orders + days_[day - 2].orders + days_[day - 3].orders, 0)
          << "No order was completed since day " << day - 3;
      EXPECT_GT(days_[day - 1].news + days_[day - 2].news + days_[day - 3].news, 0)
          << "The player found nothing new since day " << day - 3;
    }
    CheckWorth(day);
    CheckTheTown();
    CountTheChains();
    std::map<std::string, int> generators;
    std::set<std::string> twins;
    for (const ItemRef& item : FreeItems())
      // Count two equal generators only once: the player has just not merged them yet.
      if (item->Definition->CategoryType == Category::container &&
          (!item->CanMerge() || twins.insert(item->PrefabName).second))
        ++generators[item->Definition->ChainID()];
    for (const auto& [chain, count] : generators)
      EXPECT_LE(count, 2) << "There are more than two generators of the chain " << chain;
    EXPECT_LE(WaitingBoxes(), 3) << "Too many boxes can't be opened, because they wait for each other.";
  }

  /// Checks that no item for an affordable story task is missing for more than a few days. A careless player
  /// may merge such items, so they have more time.
  void CheckTheTown() {
    std::map<std::string, int> lacking;
    for (const MergeRewardItem& need : NeededNow())
      if (!IsThere(need)) lacking[need.name] = lacking_[need.name] + 1;
    lacking_ = std::move(lacking);
    for (const auto& [name, days] : lacking_)
      EXPECT_LE(days, habits_.isCareless ? 7 : 3)
          << "The town has lacked the item " << name << " for too many days";
  }

  static int FullPages() {
    const CollectCardSystem& album = CollectCardSystem::Instance();
    return static_cast<int>(std::ranges::count_if(
        album.cardGroupDic, [&](const auto& page) { return album.HasClaimed(page.first); }));
  }

  void CountTheChains() {
    std::map<std::string, int> things;
    for (const ItemRef& item : FreeItems())
      if (item->Definition->SellValue) ++things[item->Definition->ChainID()];
    for (const auto& [chain, count] : things)
      if (count > fullest_.second) fullest_ = {chain, count};
  }

  static int WaitingBoxes() {
    const std::vector<ItemRef> things = FreeItems();
    return static_cast<int>(
        std::ranges::count_if(things, [](const ItemRef& item) { return item->NeedOpenDelay(); }));
  }

  /// Checks that the player doesn't collect too much of a currency, and doesn't finish the battle pass or the
  /// album too early. Coins may pile up when nothing is left to buy for them.
  static void CheckWorth(size_t day) {
    EXPECT_TRUE(Currencies::Coins() < 500'000 || !NextLook()) << "The player has too many coins.";
    EXPECT_LT(Currencies::Gems(), 1000);
    EXPECT_LT(Currencies::Energy(), 2500);
    EXPECT_TRUE(BattlePassSystem::Instance().TotalScore() < *BattlePassDefinition::maxExperience ||
                TimerSystem::ServerUtcNow().Day() > 26)
        << "the last stage of the pass was reached on day " << day;
    EXPECT_TRUE(!CollectCardSystem::Instance().hasClaimFinalReward || day > 50)
        << "The album is already complete, so packs of cards bring nothing new.";
  }

  /// Checks the days that were played against the limits for this kind of player.
  void CheckPace(const Temperament& who) const {
    const int played = static_cast<int>(days_.size());
    const auto on = [this](int day) { return days_[static_cast<size_t>(day - 1)]; };
    for (const auto& [first, last, least, most] : who.orders) {
      if (played < last) continue;
      double orders = 0;
      for (int day = first; day <= last; ++day) orders += on(day).orders;
      EXPECT_THAT(orders / (last - first + 1), AllOf(Ge(least), Le(most)))
          << "Wrong number of orders per day, from day " << first << " to day " << last;
    }
    for (const auto& [first, last, least, most] : who.levels)
      if (played >= last) {
        EXPECT_THAT(static_cast<double>(on(last).level - on(first - 1).level) / (last - first + 1),
                    AllOf(Ge(least), Le(most)))
            << "Wrong number of levels per day, from day " << first << " to day " << last;
      }
    for (const auto& [tasks, earliest, latest] : who.story) {
      if (played >= earliest) {
        EXPECT_LT(on(earliest - 1).tasks, tasks)
            << "Too many story tasks were finished before day " << earliest;
      }
      if (played >= latest) {
        EXPECT_GE(on(latest).tasks, tasks) << "Too few story tasks were finished by day " << latest;
      }
    }
    if (who.firstPage > 0 && played >= who.firstPage) {
      EXPECT_GT(on(who.firstPage).pages, 0) << "No page of the album is complete by day " << who.firstPage;
    }
    EXPECT_LE(LongestWithoutTask(), who.daysWithoutTask)
        << "Too many days in a row without a finished story task.";
    if (played >= 30) {
      EXPECT_GE(std::count_if(days_.begin(), days_.begin() + 30, [](const Day& day) { return day.news > 0; }),
                who.daysWithNews)
          << "Too few days with something new.";
    }
  }

  // --- What is written down ---------------------------------------------------------------------------

  void New(const std::string& what) {
    if (!known_.insert(what).second) return;
    news_ += (news_.empty() ? "" : ", ") + what;
    lastNews_ = played_;
  }

  void WriteRow(const std::string& time) {
    const std::pair<const char*, int> columns[] = {
        {"level", TaskOrderSystem::CurrentLevel()},
        {"exp", GameManager::Instance()->playerData->Experience},
        {"energy", Currencies::Energy()},
        {"coins", Currencies::Coins()},
        {"earned", NewDailyTaskSystem::Instance().getCoinCount},
        {"gems", Currencies::Gems()},
        {"orders", orders_},
        {"goals", goals_},
        {"tasks", static_cast<int>(storyTasks_.size())},
        {"looks", looks_},
        {"pass", BattlePassSystem::Instance().TotalScore()},
        {"photos", CollectCardSystem::Instance().OwnedInAlbum()},
        {"videos", videos_},
        {"packs", gemPacks_},
        {"sold", sold_},
        {"stored", stored_},
        {"bought", bought_},
        {"free", FreeCells()},
        {"boxes", WaitingBoxes()},
        {"closed", static_cast<int>(Board().itemDataDict.Count() - FreeItems().size())}};
    if (nextRow_ == 0) {
      std::cout << std::setw(10) << "";
      for (const auto& [title, value] : columns) std::cout << std::setw(8) << title;
      std::cout << "\n";
    }
    std::cout << std::setw(10) << time;
    for (const auto& [title, value] : columns) std::cout << std::setw(8) << value;
    std::cout << "   " << std::exchange(news_, "") << "\n";
  }

  int LastTask() const {
    const auto isOld = [this](const Day& day) { return day.tasks < days_.back().tasks; };
    return static_cast<int>(std::ranges::count_if(days_, isOld)) + 1;
  }
  /// Returns the maximum number of days in a row without a finished story task, until the story has ended.
  int LongestWithoutTask() const {
    int longest = 0, since = 0;
    for (int day = 1; day < LastTask(); ++day) {
      const auto i = static_cast<size_t>(day);
      since = days_[i].tasks > days_[i - 1].tasks ? 0 : since + 1;
      longest = std::max(longest, since);
    }
    return longest;
  }

  /// Prints a summary of all days.
  void WriteSummary() const {
    const auto without = std::ranges::count(days_, 0, &Day::news);
    std::cout << "Last story task on day " << LastTask() << ", at most " << LongestWithoutTask()
              << " days without one; " << orders_ / static_cast<int>(days_.size()) << " orders a day; "
              << without << " days without news; " << fruitless_ << " of " << fruitless_ + fruitful_
              << " visits from level 30 on without an order; at most " << fullest_.second << " things of "
              << fullest_.first << " on the board\n";
  }

  std::vector<Day> days_;
  std::set<std::string> known_, wanted_;
  /// The items that affordable story tasks need, and the number of days for which each has been missing.
  std::map<std::string, int> lacking_;
  std::string news_;
  /// Times in simulated seconds of play. `played_` is the total so far, and `unspent_` is the part of it for
  /// which the game still has to be stepped. The next row is printed when `played_` reaches `nextRow_`. The
  /// energy first ran out at `firstEnergy_`, and the player last found something new at `lastNews_`.
  float unspent_ = 0, played_ = 0, nextRow_ = 0, firstEnergy_ = 0, lastNews_ = 0, longestWithoutNews_ = 0;
  /// The longest time without a finished order in the first hour of play. Videos don't count.
  float longestWithoutOrder_ = 0;
  /// How often the board was more than two thirds full after the first half hour, and how often it wasn't.
  int tight_ = 0, roomy_ = 0;
  /// The number of days on which the player didn't reach all goals.
  int daysWithGoalsLeft_ = 0;
  /// The number of visits with and without a finished order. Only visits from level 30 on are counted.
  int fruitful_ = 0, fruitless_ = 0;
  /// The merge chain with the most items on the board at the end of any day, and the number of these items.
  std::pair<std::string, int> fullest_;
};

TEST_F(FirstDaysTest, ThereIsAlwaysSomethingToDoAndOftenSomethingNew) {
  Play("moderate", 2);
  // Any change to the rules or tables also changes the random draws, so these limits leave room for bad luck.
  // With other seeds, the results are up to twice as bad as usual.
  EXPECT_TRUE(firstEnergy_ == 0 || firstEnergy_ > 15 * 60) << "The energy runs out too soon.";
  EXPECT_LT(Currencies::Energy(), 400) << "The player gets more energy than they can use.";
  EXPECT_GT(orders_, 110) << "Customers want things that take too long.";
  EXPECT_LT(longestWithoutNews_, 12 * 60);
  EXPECT_LT(longestWithoutOrder_, 5 * 60) << "Customers wait for items that take too long.";
  EXPECT_GT(10 * tight_, roomy_)
      << "The board has so many free cells that the player never has to choose what to keep.";
}

TEST_F(FirstDaysTest, MonthKeepsTheExpectedPace) {
  Play(Setting("WHO", "five"), std::stoi(Setting("DAYS", "30")));
}

}  // namespace
}  // namespace tansy
