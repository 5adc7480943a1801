/*
 * Checks how rows of the item, loot, chest and random box tables become definitions, and how
 * reward names resolve to items. The fixture supplies tables with deliberate gaps, duplicates and
 * bad cells, then loads loot, chests and items; the random boxes are loaded by the one test that
 * needs them. Tests look items up by name and follow them into their chains, ponds and discovery
 * states. The last two tests work on reward pools and reward texts alone and need no tables.
 */
#include <gmock/gmock.h>

#include "base/Random.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/rewards/CurrencyChest.h"
#include "game/board/rewards/LootTable.h"
#include "game/board/rewards/RandomBoxDefinition.h"
#include "game/shell/tables/TablesTest.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::UnorderedElementsAre;

// The Wood chain has levels 1, 2 and 4 but no 3, "Sack" has two rows, and "Loot_Round" contains
// itself. Several tests rely on these oddities, so a change to a row here can empty a check
// elsewhere of its meaning.
class ItemTablesTest : public TablesTest {
 protected:
  ItemTablesTest()
      : TablesTest(R"(
          "LootTable": [
            {"Loot_Table_Name": "Loot_Wood", "Item_1": "Wood_1", "Chance_1": "3", "Item_2": "Loot_Deep", "Chance_2": "1"},
            {"Loot_Table_Name": "Loot_Deep", "Item_1": "Wood_2", "Chance_1": "1"},
            {"Loot_Table_Name": "Loot_Round", "Item_1": "Loot_Round", "Chance_1": "1"}],
          "Currency_Chest": [
            {"Currency_Chest_Name": "Few", "Num_1": "2", "Chance_1": "1", "Num_2": "5", "Chance_2": "1"}],
          "MergeObjectConfig": [
            {"PrefabName": "Wood_1", "SameKind": "A, B,Object", "Level": "1", "Default Output": "Wood_2",
             "Key - Chain": "Wood", "Can Merge": "x", "TaskScore": "4"},
            {"PrefabName": "Wood_4", "SameKind": "A,Object", "Level": "4", "Key - Chain": "Wood", "TaskScore": "9"},
            {"PrefabName": "Wood_2", "Level": "2", "Key - Chain": "Wood", "Default Output": "Wood_4"},
            {"PrefabName": "Tree", "SameKind": "Con", "Categories": "dualSkills,tool", "CreateCount": "3;4",
             "LoopTime": "2;x", "LoopCD": "60;70", "Pond": "Loot_Wood;Wood_1,3;coins,Few"},
            {"PrefabName": "Sack", "Categories": "bag", "Pond": "Loot_Wood", "GemsAmount": "5_10",
             "FixdSpawn": "Wood_1,2;Wood_2"},
            {"PrefabName": "Sack", "Categories": "chest"}],
          "MergeRandomBox": {"sheet": {
            "1": {"ID": "a", "AssociateBox": "Crate", "OpenCheckpoint": "3", "Reward": "Wood_1,4;Wood_2,1"},
            "2": {"AssociateBox": "Crate"},
            "3": {"ID": "b", "AssociateBox": "Crate", "OpenCheckpoint": "9", "Reward": "Wood_4,1"}}},
          "prod_segment": {"default": {"MergeObjectConfig": [{"target": "LoopCD", "add": 0.5, "mul": 1.5}]}})") {
    LootTable::Init();
    CurrencyChest::Init();
    MergeItemDefinition::LoadDefinition();
  }
};

TEST_F(ItemTablesTest, CategoryDecidesHowOtherColumnsAreRead) {
  const auto tree = MergeItemDefinition::Find("Tree");
  EXPECT_EQ(tree->SecondCategoryType, MergeItemCategoryType::tool);
  // "3;4" in one cell holds two values: the first for the plain field, the second for its `_Auto`
  // twin.
  EXPECT_EQ(tree->CanSpawnCountByOneCharge, 3);
  EXPECT_EQ(tree->CanSpawnCountByOneCharge_Auto, 4);
  EXPECT_EQ(tree->TotalChargeCount, 2);
  EXPECT_EQ(tree->TotalChargeCount_Auto, 0) << "A part of the cell that isn't a number must count as 0.";
  // The segment has `mul` 1.5 and `add` 0.5. 60 becomes 90.5 or 90.75, depending on which comes
  // first, and both round to 91, so this check doesn't fix their order.
  EXPECT_EQ(tree->ChargeLoopCDSecond, 91) << "The player's segment must make the recharge longer.";
  // Each entry shows one form: a name alone counts once, "Wood_1,3" has a number, and in
  // "coins,Few" the second part names a currency chest, which leaves the count at 0.
  EXPECT_THAT(tree->PondList,
              ElementsAre(MergeRewardItem{"Loot_Wood", 1, ""}, MergeRewardItem{"Wood_1", 3, ""},
                          MergeRewardItem{"coins", 0, "Few"}));
  const auto sack = MergeItemDefinition::Find("Sack");
  EXPECT_EQ(sack->PondId, "Loot_Wood");
  EXPECT_EQ(sack->GemsAmount_Max, 10);
  EXPECT_EQ(sack->CategoryType, MergeItemCategoryType::bag)
      << "If a name has several rows, the first one must be used.";
  // "Wood_2" has no count here and is skipped with a message in the log, whereas an entry of
  // "Pond" without a count is taken as 1.
  EXPECT_THAT(sack->fixedSpawnList, ElementsAre(MergeRewardItem{"Wood_1", 2, ""}));
  EXPECT_THAT(log, ::testing::Contains(::testing::HasSubstr("row Sack, \"FixdSpawn\"")));
  EXPECT_EQ(MergeItemDefinition::Find("Stone"), nullptr);
  // Tree gets into this list through "tool", the second of its two categories.
  EXPECT_THAT(MergeItemDefinition::GetCanShowListInToolBag(), ElementsAre(tree));
}

TEST_F(ItemTablesTest, ChainHoldsItsItemsByLevel) {
  const auto chain = MergeItemDefinition::Find("Wood_1")->ChainObj();
  // `ChainSize` counts the items that exist, but `Chain` is indexed by level minus 1. With levels
  // 1, 2 and 4 the size is 3 while index 3 is valid, so a loop up to `ChainSize` would miss
  // "Wood_4".
  EXPECT_EQ(chain->ChainSize, 3);
  EXPECT_EQ(chain->Chain[1]->PrefabName, "Wood_2");
  EXPECT_EQ(chain->Chain[2], nullptr) << "The chain has an item of level 3, although the table has none.";
  EXPECT_EQ(chain->Chain[3]->PrefabName, "Wood_4");
  // The cell is split at its commas and the parts keep their spaces, so "A, B,Object" gives the
  // key " B".
  EXPECT_THAT(MergeItemDefinition::Definitions_BySameKind->At(" B"), ElementsAre(chain->Chain[0]));
}

TEST_F(ItemTablesTest, OnlyTheSplitterSkipsGapsInAChain) {
  const auto first = MergeItemDefinition::Find("Wood_1"), second = MergeItemDefinition::Find("Wood_2"),
             fourth = MergeItemDefinition::Find("Wood_4"), tree = MergeItemDefinition::Find("Tree");
  const auto chain = first->ChainObj();
  EXPECT_EQ(chain->GetNextAfter(first), second);
  // Level 3 is an empty slot, and the search doesn't go on to level 4.
  EXPECT_EQ(chain->GetNextAfter(second), nullptr);
  EXPECT_EQ(chain->GetNextAfter(fourth), nullptr);

  MergeItemDefinition::DefinitionRef found;
  // From level 4 this steps over the empty level 3 down to level 2.
  EXPECT_TRUE(fourth->TryGetLowerLevelItemInChain(found));
  EXPECT_EQ(found, second) << "The splitter must skip the missing level.";
  EXPECT_FALSE(MergeItemChain::GetBeforeChainItem(fourth, found))
      << "Only the splitter may skip a missing level.";
  EXPECT_TRUE(MergeItemChain::GetBeforeChainItem(second, found));
  EXPECT_EQ(found, first);
  EXPECT_TRUE(MergeItemChain::GetAfterChainItem(first, found));
  EXPECT_EQ(found, second);
  // There is nothing below level 1, and Tree belongs to no chain at all; both give false, as does
  // a null item.
  EXPECT_FALSE(first->TryGetLowerLevelItemInChain(found));
  EXPECT_FALSE(tree->TryGetLowerLevelItemInChain(found));
  EXPECT_FALSE(MergeItemChain::GetAfterChainItem(tree, found));
  EXPECT_FALSE(MergeItemChain::GetAfterChainItem(nullptr, found));
}

TEST_F(ItemTablesTest, RandomBoxesAreGroupedByTheirBox) {
  RandomBoxDefinition::Init();
  const auto& rows = RandomBoxDefinition::DefinitionsDict->At("Crate");
  // Three rows name "Crate", but the second has no "ID" and is left out.
  ASSERT_EQ(rows.size(), 2u);
  // The weights of the row's rewards are added up: 4 + 1 = 5.
  EXPECT_EQ(rows[0].Reward.totalWeight, 5);
  EXPECT_EQ(rows[1].OpenCheckpoint, 9);
}

TEST_F(ItemTablesTest, LootTablesAndRangesResolveToItems) {
  // "Loot_Deep" is an entry of "Loot_Wood", so it is replaced by its own item, "Wood_2".
  EXPECT_THAT(MergeRewardItem::GetPotentialDefinitions("Loot_Wood"), ElementsAre("Wood_1", "Wood_2"));
  EXPECT_EQ(MergeRewardItem::GetRandomName("Loot_Deep"), "Wood_2");
  EXPECT_EQ(MergeRewardItem::GetRandomName("Loot_Round"), "")
      << "A loot table that contains itself must give nothing.";
  // A name that is neither a loot table nor a range comes back unchanged.
  EXPECT_EQ(MergeRewardItem::GetRandomName("coins"), "coins");

  EXPECT_EQ(MergeRewardItem::GetRandomName("ObjectRange_1_20"), "ObjectRange_1_20")
      << "A range must stay unresolved while the player has found none of its items.";
  BookSaveSystem::SaveData("Wood_1", MergeItemDiscoveryState::Unlock);
  // The bounds are compared with "TaskScore": "Wood_1" has 4 and "Wood_4" has 9, while "Wood_2"
  // has none. "Wood_4" is included although no state was saved for it. With a lower bound of 5,
  // only "Wood_4" is left.
  EXPECT_THAT(MergeRewardItem::GetPotentialDefinitions("ObjectRange_1_20"),
              UnorderedElementsAre("Wood_1", "Wood_4"));
  EXPECT_EQ(MergeRewardItem::GetRandomName("ObjectRange_5_20"), "Wood_4");
  EXPECT_EQ(MergeRewardItem::GetRandomName("ObjectRange_20_5"), "") << "An invalid range must give nothing.";

  using Range = MergeRewardItem::CountRange;
  // The pond can give "Wood_1" once through "Loot_Wood" or three times directly, which merges to 1
  // to 3. The coins take their bounds from the chest "Few", with 2 and 5.
  EXPECT_THAT(MergeRewardItem::GetPotentialDefinitionsWithRange(MergeItemDefinition::Find("Tree")->PondList),
              ElementsAre(Range{"Wood_1", 1, 3}, Range{"Wood_2", 1, 1}, Range{"coins", 2, 5}));
}

TEST_F(ItemTablesTest, DiscoveredItemsAreKnownAfterARestart) {
  BookSaveSystem::SaveData("Wood_1", MergeItemDiscoveryState::Discovered);
  BookSaveSystem::SaveData("Wood_2", MergeItemDiscoveryState::Undiscovered);
  BookSaveSystem::LoadData();
  EXPECT_EQ(MergeItemDefinition::Find("Wood_1")->m_discoveryState(), MergeItemDiscoveryState::Discovered);
  EXPECT_EQ(MergeItemDefinition::Find("Wood_2")->m_discoveryState(), MergeItemDiscoveryState::Undiscovered);
}

TEST(MergeRewardItemPoolTest, HeavierRewardsAreDrawnMoreOften) {
  // A fixed seed makes the draws the same in each run.
  Random::Seed(5);
  MergeRewardItemPool pool;
  pool.TryAddMergeRewardItem({{"often", 1, ""}, 3});
  pool.TryAddMergeRewardItem({{"never", 1, ""}, 0});
  pool.TryAddMergeRewardItem({{"seldom", 1, ""}, 1});
  int often = 0, seldom = 0;
  for (int i = 0; i < 1000; ++i) {
    const std::string name = pool.GetRandomRewardItem().name;
    often += name == "often";
    seldom += name == "seldom";
  }
  // The sum leaves no draw for "never", so a weight of 0 must exclude an entry.
  EXPECT_EQ(often + seldom, 1000);
  // The weights 3 and 1 give 3/4 of 1000 draws, or 750. The standard deviation is about 14, so 60
  // leaves ample room for chance.
  EXPECT_NEAR(often, 750, 60);
}

TEST(MergeRewardItemTest, RewardTextsAreParsedAndBadEntriesSkipped) {
  // Skipped are the empty entry, the count that isn't a number, the count of 0 and the entry with
  // three parts. The good entry at the end shows that parsing goes on after them.
  EXPECT_THAT(MergeRewardItem::StringToItemList("coins,50;;Wood_1,x;Wood_2,0;gem,1,2;exp,3"),
              ElementsAre(MergeRewardItem{"coins", 50, ""}, MergeRewardItem{"exp", 3, ""}));
  EXPECT_THAT(MergeRewardItem::StringToItemList(""), IsEmpty());
  EXPECT_EQ(MergeRewardItem::StringToItem("Gems,5").ShowRewardPrefabName(), "Diamonds");
}

}  // namespace
}  // namespace tansy
