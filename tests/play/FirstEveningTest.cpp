#include <cstdlib>
#include <gmock/gmock.h>
#include <iostream>

#include "base/Random.h"
#include "engine/play/ScriptPlayer.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/user/UserModel.h"
#include "play/FingerPlayer.h"
#include "support/Contradictions.h"
#include "support/EngineTest.h"

namespace tansy {

/// Plays from the very first start by touches alone, with all tutorials and offers. A play script can't do
/// that, because customers ask for random items.
///
/// To play further, set the level at which the first test ends (LEVEL), and the number of visits in the
/// second test (VISITS). 42 visits are two weeks of play, and take some minutes:
///
///     LEVEL=20 VISITS=42 SEED=3 build/dev/tansy-tests --gtest_filter='FirstEvening*'
class FirstEveningTest : public EngineTest {
 protected:
  FirstEveningTest() {
    Random::Seed(static_cast<uint64_t>(Setting("SEED", 1)));
    Scene::Load("Start");
    EXPECT_EQ(hand.WaitUntilSeen("skipBtn"), "");
    EXPECT_EQ(hand.Tap({"skipBtn"}), "");
    EXPECT_EQ(hand.WaitUntilSeen("UIPanel_LevelSelect"), "");
  }

  static int Setting(const char* name, int usual) {
    const char* const text = std::getenv(name);
    return text ? std::atoi(text) : usual;
  }

  static size_t Built() {
    UserModel& user = *GameManager::Instance()->User;
    return user.GetTasks(TaskStatus::Build).size() + user.GetTasks(TaskStatus::Finish).size();
  }

  /// Returns the number of free cells on the main board, even if the player is in the town, where no board is
  /// open.
  static int FreeCells() {
    const auto board = MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main);
    return static_cast<int>(board->gridDataDict.Count() - board->itemDataDict.Count());
  }

  ScriptPlayer hand{PersistentFolder() + "/pictures", [] { Scene::Load("Start"); }};
  FingerPlayer player{hand};
};

TEST_F(FirstEveningTest, NewPlayerReachesTheLevelWithoutGettingStuck) {
  EXPECT_EQ(player.PlayToLevel(Setting("LEVEL", 6)), "");
  EXPECT_THAT(FindContradictions(), ::testing::IsEmpty());
  EXPECT_THAT(log, ::testing::IsEmpty());
}

/// Plays visits of eight minutes, three a day.
TEST_F(FirstEveningTest, SomethingIsBuiltInEverySecondVisit) {
  const int visits = Setting("VISITS", 2);
  int fruitful = 0, freeCells = 0;
  for (int visit = 1; visit <= visits; ++visit) {
    const size_t before = Built();
    player.PlayFor(8 * 60);
    fruitful += Built() > before;
    freeCells += FreeCells();
    std::cout << "visit " << visit << ": level " << TaskOrderSystem::CurrentLevel() << ", " << Built()
              << " things built, " << FreeCells() << " free cells\n";
    hand.LeaveFor(8 * 3600);
    hand.Wait(4);
  }
  EXPECT_GE(2 * fruitful, visits);
  EXPECT_GE(freeCells, 10 * visits) << "The board has fewer than ten free cells on average.";
}

}  // namespace tansy
