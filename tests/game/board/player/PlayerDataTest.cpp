#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/orders/experience/UIPanel_LevelUp.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "support/GameTest.h"

namespace tansy {

class PlayerDataTest : public GameTest {};

TEST_F(PlayerDataTest, EachLevelGrantsItsRewardsOnceAndIsCelebrated) {
  MergeLevelDefinition::LevelDefinitionDict->Clear();
  MergeLevelDefinition::LevelDefinitionDict->Set(1, {1, 10, 10, {{"coins", 5, ""}}});
  MergeLevelDefinition::LevelDefinitionDict->Set(2, {2, 20, 30, {{"coins", 7, ""}}});
  const auto player = GameManager::Instance()->playerData;
  const int coins = Currencies::Coins();

  player->AddExperience(-5);
  player->AddExperience(35);
  EXPECT_EQ(player->CurrentExpLevel, 1) << "the level waits for its celebration";
  GameManager::Instance()->CheckExpLevel();
  EXPECT_EQ(player->CurrentExpLevel, 3);
  EXPECT_EQ(Currencies::Coins(), coins + 12);
  EXPECT_EQ(player->NextExpLevelNeedExp(), 0) << "the table ends here";
  EXPECT_EQ(player->UnCollectedExp(), 5);

  Run(3);
  Ref<UIPanel_LevelUp> panel;
  ASSERT_TRUE(UISystem::Instance().TryGetUI("UIPanel_LevelUp", panel));
  Tap("btn_Claim");
  Run(3);
  EXPECT_EQ(Currencies::Coins(), coins + 12) << "collecting only shows it";
  Restart();
  EXPECT_EQ(GameManager::Instance()->playerData->CurrentExpLevel, 3);
}

}  // namespace tansy
