/*
 * Checks that counters report an achievement to the phone once, when they pass a configured limit,
 * and that the report carries the configured number.
 */
#include "game/profile/achievements/ArchievementManager.h"
#include "support/GameTest.h"

namespace tansy {

class ArchievementManagerTest : public GameTest {};

TEST_F(ArchievementManagerTest, EachAchievementIsReportedOnceByItsNumber) {
  AchievementConfig::Data->Clear();
  (*AchievementConfig::Data)[AchievementType::getCoins].Set("100", "11");
  (*AchievementConfig::Data)[AchievementType::costEnergy].Set("100", "12");
  ArchievementManager& achievements = ArchievementManager::Instance();
  achievements.getCoins = achievements.costEnergy = 0;
  Phone().Staging = [this](const NativeSdk::Message& message) {
    if (message.method == "onUpdateAchievement") Note(message.text);
  };
  // Reaching 100 exactly reports nothing, so "passed" is noted first. The next coin makes 101 and
  // sends "11|0", and the one after it must stay silent.
  achievements.TryUpdateGetCoinsArchievement(100);
  Note("passed");
  achievements.TryUpdateGetCoinsArchievement(1);
  achievements.TryUpdateGetCoinsArchievement(1);
  achievements.TryUpdateCostEnergyArchievement(101);
  EXPECT_EQ(happened, (std::vector<std::string>{"passed", "11|0", "12|0"}));
}

}  // namespace tansy
