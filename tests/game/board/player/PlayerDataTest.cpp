/*
 * Checks the player's level, energy prices, name and id in a running game, and the parsing of the
 * level table. The first fixture starts the whole game, so its tests can tap buttons, let time
 * pass and restart to see what was saved. The second only supplies a table, and its test loads the
 * definitions itself. Experience, level, rewards and panels are linked through `CheckExpLevel`,
 * which has to be called after experience is added.
 */
#include <gmock/gmock.h>

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/player/ShownName.h"
#include "game/economy/shop/UI_InternalShop.h"
#include "game/goals/experience/UIPanel_LevelUp.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/panels/InternalShopData.h"
#include "game/shell/tables/TablesTest.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/EventManager.h"
#include "support/GameTest.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using ::testing::ElementsAre;

class PlayerDataTest : public GameTest {};

TEST_F(PlayerDataTest, EachLevelGrantsItsRewardsOnceAndShowsItsPanel) {
  // A table of two levels replaces the game's own, so the sums below don't depend on its
  // balancing: level 1 needs 10, level 2 needs 20 more.
  MergeLevelDefinition::LevelDefinitionDict->Clear();
  MergeLevelDefinition::LevelDefinitionDict->Set(1, {1, 10, 10, {{"coins", 5, ""}}});
  MergeLevelDefinition::LevelDefinitionDict->Set(2, {2, 20, 30, {{"coins", 7, ""}}});
  const auto player = GameManager::Instance()->playerData;
  const int coins = Currencies::Coins();
  EventManager::RegisterEvent<int32_t>(EventActionConsts::MapEvent_UpdateLevel,
                                       {GameManager::Instance().Get(), [this](int32_t level) {
                                          Note("offers for level " + std::to_string(level));
                                        }});

  // A negative amount is ignored.
  player->AddExperience(-5);
  player->AddExperience(35);
  EXPECT_EQ(player->CurrentExpLevel, 1) << "The level must only rise when `CheckExpLevel` is called.";
  // One call climbs both levels: 35 covers 10 and 20, which leaves 5 towards the next, and pays 5
  // + 7 = 12 coins.
  GameManager::Instance()->CheckExpLevel();
  EXPECT_EQ(player->CurrentExpLevel, 3);
  EXPECT_EQ(Currencies::Coins(), coins + 12);
  EXPECT_EQ(player->NextExpLevelNeedExp(), 0) << "The last level of the table must need no more experience.";
  EXPECT_EQ(player->UnCollectedExp(), 5);

  Run(3);
  // The event comes once per level gained, but both times with the final level 3, so a listener
  // can't learn the levels in between from it.
  EXPECT_THAT(happened, ElementsAre("offers for level 3", "offers for level 3"));
  // The panels come one after the other. A row holds the reward for completing its level, so the
  // panel for level 2 shows the 5 coins of row 1.
  for (const auto& [level, reward] : {std::pair("2", "x5"), std::pair("3", "x7")}) {
    Ref<UIPanel_LevelUp> panel;
    ASSERT_TRUE(UISystem::Instance().TryGetUI("UIPanel_LevelUp", panel));
    EXPECT_EQ(panel->t_CurLevel->GetText(), level);
    EXPECT_EQ(panel->t_ItemNums[0]->GetText(), reward);
    Tap("btn_Claim");
    Run(3);
  }
  EXPECT_EQ(Currencies::Coins(), coins + 12)
      << "The level's rewards were granted a second time when the panel was closed.";
  Restart();
  EXPECT_EQ(GameManager::Instance()->playerData->CurrentExpLevel, 3);
}

TEST_F(PlayerDataTest, EnergyGetsMoreExpensiveUntilTheNextDay) {
  // The six rounds below cost 290 gems for energy and 444 for chests, so 1000 are enough.
  Currencies::Add(CurrencyID::Gems, 1000, "test", false);
  Show<UI_InternalShop>(std::make_shared<InternalShopData>(TopResourceType::Energy));
  EXPECT_EQ(PlayerData::GetBuyEnergyPrice(), 0) << "The player's first purchase of energy must be free.";
  // The second tap comes half a second after the first and must be swallowed; otherwise the price
  // would already be 20.
  for (int tap = 0; tap < 2; ++tap) {
    Tap("btn_buyEnergy");
    Run(0.5f);
  }
  EXPECT_EQ(PlayerData::GetBuyEnergyPrice(), 10) << "The second tap on the free energy bought more for gems.";
  std::vector<int32_t> energy, chests;
  for (int bought = 0; bought < 6; ++bought) {
    // The prices are noted before each purchase, so the lists hold what was paid. They stop rising
    // at 80 and 100.
    energy.push_back(PlayerData::GetBuyEnergyPrice());
    chests.push_back(PlayerData::GetBuyEnergyChestPrice());
    Run(1);
    // Each tap bounces, and must buy only once.
    for (int tap = 0; tap < 2; ++tap) {
      Tap("btn_buyEnergy");
      Tap("btn_buyEnergyChest");
      Run(0.3f);
    }
  }
  EXPECT_THAT(energy, ElementsAre(10, 20, 40, 60, 80, 80));
  EXPECT_THAT(chests, ElementsAre(24, 48, 72, 100, 100, 100));
  // Compares energy per gem without dividing: 100 energy cost 10 gems and a chest costs 24, so the
  // chest must give at least 240.
  EXPECT_GE(MergeItemDefinition::Find("EnergyChest")->EnergyAmount_Min * energy[0], 100 * chests[0])
      << "A chest gives less energy for a gem than buying energy directly.";

  // Both refreshes run before the prices are read, so that a change of day is taken into account.
  const auto pricesToday = [] {
    PlayerData::RefreshEnergyCurrentDay();
    PlayerData::RefreshEnergyChestCurrentDay();
    return std::pair(PlayerData::GetBuyEnergyPrice(), PlayerData::GetBuyEnergyChestPrice());
  };
  Restart();
  EXPECT_EQ(pricesToday(), std::pair(80, 100));
  Restart(24 * 60 * 60);
  // A new day returns to the first paid price, not to 0: the free purchase isn't granted again.
  EXPECT_EQ(pricesToday(), std::pair(10, 24));
}

TEST_F(PlayerDataTest, PlayerIsNamedAfterTheIdUntilANameIsChosen) {
  const std::string id = PlayerData::GetLocalPlayerID();
  // Until a name is chosen, the last six characters of the id serve as the name, while
  // `ShownPlayerName` gives a placeholder text.
  EXPECT_EQ(PlayerData::GetLocalPlayerName(), id.substr(id.size() - 6));
  EXPECT_EQ(ShownPlayerName().Text(), "Your name");
  EXPECT_EQ(PlayerData::GetLocalPlayerHeadIcon(), "SetBigHead10");
  PlayerData::SetLocalPlayerID(std::string(45, 'x'));
  // The id is broken into two lines at half its length, rounded down: 45 gives 22 and 23.
  EXPECT_EQ(PlayerData::GetLocalPlayerIDDisplay(), std::string(22, 'x') + "\n" + std::string(23, 'x'));
  PlayerData::SetPlayerName("Ida");
  // An empty name is ignored and "Ida" stays.
  PlayerData::SetPlayerName("");
  Restart();
  EXPECT_EQ(PlayerData::GetLocalPlayerName(), "Ida");
  EXPECT_EQ(ShownPlayerName().Text(), "Ida");
  EXPECT_EQ(PlayerData::GetLocalPlayerID(), id)
      << "The id was changed permanently instead of only until the game ends.";
}

// Supplies one good row, one whose level isn't a number, a second row for level 1, and one with
// faulty cells. The definitions aren't loaded here.
class LevelTableTest : public TablesTest {
 protected:
  LevelTableTest()
      : TablesTest(R"(
          "LevelAndReward": [
            {"Level": "1", "SumEXP": "10", "order_coin_num": "2,x,1", "order_tool_num": "4", "store": "Tree"},
            {"Level": "x", "SumEXP": "20"},
            {"Level": "1", "SumEXP": "99", "store": "Sack"},
            {"Level": "2", "order_coin_num": "2,1", "Reward1": "coins,5", "Reward2": "coins,1;gems,2",
             "Reward3": "gems,1"}])") {}
};

TEST_F(LevelTableTest, BadRowsAndDuplicatesAreSkipped) {
  MergeLevelDefinition::Init();
  ASSERT_EQ(MergeLevelDefinition::LevelDefinitionDict->Count(), 2u);
  const MergeLevelDefinition& first = MergeLevelDefinition::LevelDefinitionDict->At(1);
  EXPECT_EQ(first.AllExp, 10);
  // The part that isn't a number becomes 0 instead of being dropped, so the other numbers keep
  // their positions.
  EXPECT_THAT(first.coin_num_difficults, ElementsAre(2, 0, 1));
  EXPECT_EQ(first.order_tool_num, 4);
  // The first row for a level wins, so the later "Sack" doesn't replace "Tree".
  EXPECT_EQ(MergeLevelDefinition::LevelStoreItemDict->At(1), "Tree");
  const MergeLevelDefinition& second = MergeLevelDefinition::LevelDefinitionDict->At(2);
  // The cell has two numbers where level 1 has three, and the whole list is left empty.
  EXPECT_TRUE(second.coin_num_difficults.empty());
  // "Reward2" holds two rewards and is skipped; "Reward1" and "Reward3" remain.
  EXPECT_EQ(second.levelRewardList.size(), 2u) << "A cell must hold a single reward.";
}

}  // namespace tansy
