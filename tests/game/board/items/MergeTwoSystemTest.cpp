#include "game/board/items/MergeTwoSystem.h"
#include "game/board/items/UIPanel_UnlockDoubleEnergy.h"
#include "game/board/player/PlayerData.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"

namespace tansy {

class MergeTwoSystemTest : public GameTest {
 protected:
  /// Sets the player's level and lets the game react to it. Returns whether the panel that offers double
  /// energy is open afterwards.
  bool IsOfferedAt(int32_t level) {
    PlayerData& player = *GameManager::Instance()->playerData;
    player.CurrentExpLevel = level;
    player.Experience = player.CollectedExp();
    GameManager::Instance()->SavePlayerData_Exp();
    GameManager::Instance()->CheckExpLevel();
    Run(2);
    Ref<UIPanel_UnlockDoubleEnergy> offer;
    return UISystem::Instance().TryGetUI("UIPanel_UnlockDoubleEnergy", offer);
  }
};

TEST_F(MergeTwoSystemTest, DoubleEnergyIsOfferedOnceAboveLevelTen) {
  EXPECT_TRUE(MergeTwoSystem::HasInitSuccess());
  EXPECT_FALSE(IsOfferedAt(10));
  ASSERT_TRUE(IsOfferedAt(11));
  EXPECT_FALSE(MergeTwoSystem::DoubleEnergyType());
  Tap("btn_Active");
  Run(2);
  EXPECT_TRUE(MergeTwoSystem::DoubleEnergyType());
  Restart();
  EXPECT_TRUE(MergeTwoSystem::DoubleEnergyType());
  EXPECT_FALSE(IsOfferedAt(12));

  Osprey::SaveData::SaveUtils::DeleteKey("MergeTwo_DoubleEnergy");
  MergeTwoSystem::SetDoubleEnergy(true);
  EXPECT_FALSE(Osprey::SaveData::SaveUtils::HasKey("MergeTwo_DoubleEnergy"))
      << "The setting was saved although it has not changed.";

  // Switch double energy off and on again, so that the setting is saved. Then lower the player's level, as a
  // restore of an earlier saved game does. At the next start, double energy must be off.
  MergeTwoSystem::SetDoubleEnergy(false);
  MergeTwoSystem::SetDoubleEnergy(true);
  EXPECT_FALSE(IsOfferedAt(10));
  Restart();
  EXPECT_FALSE(MergeTwoSystem::DoubleEnergyType());
  EXPECT_TRUE(IsOfferedAt(11));
}

TEST_F(MergeTwoSystemTest, DoubleEnergyIsOfferedBeforeTheLevelUpPanel) {
  PlayerData& player = *GameManager::Instance()->playerData;
  player.CurrentExpLevel = MergeTwoSystem::UnlockDoubleEnergyLevel - 1;
  player.Experience = player.CollectedExp() + player.NextExpLevelNeedExp();
  GameManager::Instance()->CheckExpLevel();
  Run(2);
  Ref<UIPanelBase> panel;
  ASSERT_TRUE(UISystem::Instance().IsFirstUI("UIPanel_UnlockDoubleEnergy", panel));
  Tap("UIPanel_UnlockDoubleEnergy/btn_Close");
  Run(2);
  EXPECT_FALSE(MergeTwoSystem::DoubleEnergyType());
  EXPECT_TRUE(UISystem::Instance().IsFirstUI("UIPanel_LevelUp", panel));
}

}  // namespace tansy
