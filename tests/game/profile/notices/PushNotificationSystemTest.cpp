/*
 * Tests the daily limit of two notifications, which must survive a restart and start anew on the
 * next day. Leaving the game plans notifications and stores their times; coming back counts those
 * whose time has passed and clears the plan. The tests move the device's clock between these two
 * steps, so the order of PushNotification, the shift and InitSystem matters.
 */
#include "engine/core/Clock.h"
#include "game/profile/notices/PushNotificationSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

class PushNotificationSystemTest : public GameTest {
 protected:
  /// Spends some energy, leaves the game, and comes back an hour later, when the energy is full. Returns
  /// whether a notification was planned.
  static bool IsCalledBack() {
    Currencies::RefreshEnergyValue();
    Currencies::Spend(CurrencyID::Energy, 10, "generator");
    PushNotificationSystem::Instance().PushNotification();
    Clock::ShiftDevice(TimeSpan::FromHours(1));
    PushNotificationSystem::Instance().InitSystem();
    // An empty JSON object means that nothing was planned because the limit was reached.
    return SaveUtils::GetString(Consts::SaveKey_Push_KeyList) != "{}";
  }
};

TEST_F(PushNotificationSystemTest, AtMostTwoNoticesAreShownADay) {
  Clock::ShiftDevice(TimeSpan::FromHours(23.8));
  EXPECT_TRUE(IsCalledBack()) << "A notification after midnight must count for the next day.";
  EXPECT_TRUE(IsCalledBack());
  // This fails only if the first notification was counted for the new day, together with the
  // second.
  EXPECT_FALSE(IsCalledBack());
  EngineTest::Restart();
  // The start is run just until the count is there, and the next restart then interrupts it.
  for (GameLoader::Begin(); !SaveUtils::HasKey(Consts::SaveKey_Push_Count);) Frame();
  Restart();
  EXPECT_FALSE(IsCalledBack())
      << "The count of today's notifications was lost when the game was closed during its start.";
  Clock::ShiftDevice(TimeSpan::FromDays(1));
  EXPECT_TRUE(IsCalledBack());
}

TEST_F(PushNotificationSystemTest, NoticeShownBeforeMidnightCountsForThePreviousDay) {
  // One notification is due at 00:10 and the other at 23:50 the day before. The game returns at
  // 01:00, when both are past, but only the first belongs to the new day.
  const DateTime midnight = Clock::Now().UtcDate().AddDays(1);
  SaveUtils::SetString(Consts::SaveKey_Push_KeyList,
                       R"({"key_EnergyFull": ")" + midnight.AddSeconds(600).GeneralText() +
                           R"(", "key_ChargeOver": ")" + midnight.AddSeconds(-600).GeneralText() + R"("})");
  Clock::ShiftDevice(midnight.AddSeconds(3600) - Clock::Now());
  PushNotificationSystem::Instance().InitSystem();
  PushNotificationSystem::Instance().PushNotification();
  EXPECT_EQ(SaveUtils::GetInt(Consts::SaveKey_Push_Count), 1);
}

}  // namespace tansy
