/*
 * Checks how long a pack stays unavailable after it was taken. The tests take packs through the
 * single TakenPacks instance, and move time in two ways: Restart lets real time pass, while
 * MoveClock changes only the device's clock. The cloud test swaps the whole record instead.
 */
#include "engine/core/Clock.h"
#include "game/economy/shop/TakenPacks.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class TakenPacksTest : public GameTest {
 protected:
  static constexpr double Day = 24 * 60 * 60;

  // Zero days mean no wait, so such a pack can be taken again at once.
  static PayPackDefinition Pack(const std::string& name, int32_t days) {
    PayPackDefinition pack;
    pack.SaveID = name;
    pack.Days = days;
    return pack;
  }
  /// Moves the device's clock by this many days and restarts the game.
  void MoveClock(int days) {
    Clock::ShiftDevice(TimeSpan::FromDays(days));
    Restart();
  }

  const PayPackDefinition week = Pack("Week", 7), always = Pack("Always", 0);
  static bool Take(const PayPackDefinition& pack) { return TakenPacks::Instance().Take(pack); }
};

TEST_F(TakenPacksTest, PackReturnsAfterItsDays) {
  EXPECT_TRUE(Take(week));
  EXPECT_FALSE(Take(week));
  EXPECT_TRUE(Take(always));
  EXPECT_TRUE(Take(always));
  Restart(6.9 * Day);
  EXPECT_FALSE(Take(week));
  // 6.9 and 0.2 days add up to 7.1, just over the seven days of the pack.
  Restart(0.2 * Day);
  EXPECT_TRUE(Take(week));
  EXPECT_FALSE(Take(week));
}

TEST_F(TakenPacksTest, WrongClockNeitherEndsNorExtendsTheWait) {
  EXPECT_TRUE(Take(week));
  for (const int days : {-300, 300}) {
    SCOPED_TRACE(days);
    MoveClock(days);
    EXPECT_TRUE(Take(week)) << "The player has to wait because of a wrong clock.";
    MoveClock(-days);
    EXPECT_FALSE(Take(week)) << "The player can take the pack again although they took it today.";
  }
  // Takes made under the wrong clock don't restart the wait, which still counts from the first
  // take.
  Restart(7.1 * Day);
  EXPECT_TRUE(Take(week));
}

TEST_F(TakenPacksTest, CloudRestoresTakenPacks) {
  TakenPacks& packs = TakenPacks::Instance();
  EXPECT_TRUE(Take(week));
  const Json record = packs.GetSaveDataToFirestore();
  packs.SetSaveDataFromFirestore({});
  EXPECT_TRUE(Take(week))
      << "After restoring a save without taken packs, the player must be able to take every pack.";
  // Clearing the record first makes sure that the refusal below comes from `record`, not from the
  // take above.
  packs.SetSaveDataFromFirestore({});
  packs.SetSaveDataFromFirestore(record);
  Restart();
  EXPECT_FALSE(Take(week));
}

}  // namespace
}  // namespace tansy
