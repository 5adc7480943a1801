/*
 * Loads a small gift table full of mistakes and checks that a bad cell falls back to a default or
 * is skipped, and that a row without a usable ID is left out.
 */
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/shell/tables/TablesTest.h"

namespace tansy {
namespace {

class GiftPackageDefinitionTest : public TablesTest {
 protected:
  GiftPackageDefinitionTest()
      : TablesTest(R"(
          "MergeGiftBagConfig": [
            {"ID": "1", "BagType": "Dundaily", "Unlock": "Level_7", "Save ID": "One", "Reward1": "gems,5",
             "Reward2": "A,1;B;C,x;D,2,3;E,4", "Reward4": "F,1", "Continued": "60"},
            {"ID": "1", "Save ID": "Another"},
            {"BagType": "novice"},
            {"ID": "12a"},
            {"ID": "2", "BagType": "Novice", "Unlock": "level_7"},
            {"ID": "3", "Unlock": "Level_7_1"},
            {"ID": "4", "Unlock": "Level_x"}])") {}
};

TEST_F(GiftPackageDefinitionTest, MistakesSkipOnlyTheirCellOrRow) {
  GiftPackageDefinition::Init();
  std::vector<int32_t> ids;
  // The spellings level_7, Level_7_1 and Level_x give level 0; Level_7 gives 7.
  for (const auto& [id, pack] : *GiftPackageDefinition::GiftDefinitionsDict) {
    ids.push_back(id);
    EXPECT_EQ(pack->UnlockLevel, id == 1 ? 7 : 0) << id;
  }
  EXPECT_EQ(ids, (std::vector<int32_t>{1, 2, 3, 4}));
  const auto pack = GiftPackageDefinition::Find(1);
  EXPECT_EQ(pack->SaveID, "One") << "If an id has several rows, the first one must be used.";
  EXPECT_EQ(pack->GiftType, GiftPackageType::Dundaily);
  // Of "A,1;B;C,x;D,2,3;E,4" just A and E survive: B has no number, C a bad one and D a part too
  // many. F from Reward4 belongs to the full list but not to the push list.
  EXPECT_EQ(pack->AllRewards(), (std::vector<MergeRewardItem>{{"gems", 5}, {"A", 1}, {"E", 4}, {"F", 1}}));
  EXPECT_EQ(pack->CoinsPushItemRewardList, (std::vector<MergeRewardItem>{{"gems", 5}, {"A", 1}, {"E", 4}}));
  EXPECT_EQ(GiftPackageDefinition::Find(2)->GiftType, GiftPackageType::None);
}

}  // namespace
}  // namespace tansy
