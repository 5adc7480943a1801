/*
 * Checks how the tables of paid packs and shop packs become definitions. The fixture hands a few
 * rows to TablesTest; each test calls the Init of one definition class and then reads the static
 * collections that Init fills. Good cells stand beside empty, unreadable, missing and repeated
 * ones, so the expectations show what a bad cell costs: a reward, a price or the whole row.
 */
#include "game/economy/shop/PayPackDefinition.h"
#include "game/economy/shop/ShopPackDefinition.h"
#include "game/shell/tables/TablesTest.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {
namespace {

class ShopTablesTest : public TablesTest {
 protected:
  ShopTablesTest()
      : TablesTest(R"(
    "MergeShopPayConfig": [
      {"Save ID": "Gems1", "Default Reward": "gems,80;odd;coins,x;energy,5", "Reward1": "Joker,1", "Reward2": "",
       "Reward3": "Splitter,2", "Cost": "0.99", "AppleID": ""},
      {"Save ID": "Gems1", "Default Reward": "gems,9000", "AppleID": ""},
      {"Save ID": "Unsold", "Default Reward": "gems,1"},
      {"Save ID": "Last", "Default Reward": "gems,2", "AppleID": "", "Cost": "cheap"}
    ],
    "MergeShopNormal": [
      {"Save ID": "A", "Currency Type": "gems", "Cost": "12", "Tag": "daily", "Order": "2"},
      {"Save ID": "B", "Currency Type": "", "Tag": "daily", "Order": "1", "PondID": "Nowhere"},
      {"Cost": "5"},
      {"Save ID": "A", "Cost": "1"},
      {"Save ID": "C", "Currency Type": "shells", "Tag": "hotSell", "Cost": "many"}
    ])") {}

  static std::vector<std::string> Ids(ShopPackDefinition::ShopTag tag) {
    std::vector<std::string> ids;
    for (const auto& pack : ShopPackDefinition::ShopDefinitionDict->At(tag)) ids.push_back(pack->SaveID);
    return ids;
  }
};

TEST_F(ShopTablesTest, SecondPackWithAnExistingIdIsSkipped) {
  PayPackDefinition::Init();
  ASSERT_EQ(PayPackDefinition::Definitions->size(), 2u);
  const auto& gems = *PayPackDefinition::Definitions->front();
  // The default reward comes first, then Reward1 to Reward3. "odd" has no number and "coins,x" an
  // unreadable one, so both are left out, as is the empty Reward2.
  EXPECT_EQ(gems.RewardItems,
            (std::vector<MergeRewardItem>{
                {"gems", 80, ""}, {"energy", 5, ""}, {"Joker", 1, ""}, {"Splitter", 2, ""}}));
  EXPECT_FLOAT_EQ(gems.Cost, 0.99f);
  // The row has no "AppleID" cell. An empty cell is enough to keep a pack, as "Last" shows.
  EXPECT_FALSE(PayPackDefinition::DefinitionMap->Has("Unsold"));
  // The unreadable price "cheap" becomes 0, but the row stays.
  EXPECT_EQ(PayPackDefinition::DefinitionMap->At("Last")->Cost, 0);
  const auto offer = PayPackDefinition::Create("Last", {{"coins", 1, ""}});
  EXPECT_NE(PayPackDefinition::DefinitionMap->At("Last"), offer)
      << "If two packs have the same id, the first one must be found.";
}

TEST_F(ShopTablesTest, ShopRowsAreGroupedByTagAndSortedByOrder) {
  ExpectError("商城配表Currency Type无法解析!:[shells]");
  ExpectError("商城配表Tag无法解析!hotSell");
  ShopPackDefinition::Init();
  // B has order 1 and A has order 2, so B comes first although its row is the later one.
  EXPECT_EQ(Ids(ShopPackDefinition::ShopTag::daily), (std::vector<std::string>{"B", "A"}));
  // The unknown tag "hotSell" is reported, and the row then lands under `personal`.
  EXPECT_EQ(Ids(ShopPackDefinition::ShopTag::personal), (std::vector<std::string>{"C"}));
  // Five rows give three packs, because the row without an ID and the second "A" are dropped.
  EXPECT_EQ(ShopPackDefinition::Definitions->size(), 3u);
  const auto& rows = *ShopPackDefinition::DefinitionMap;
  EXPECT_EQ(rows.At("A")->Cost, 12);
  // An empty currency cell means gems or coins, whereas the unknown "shells" gives NONE.
  EXPECT_EQ(rows.At("B")->currencyID, CurrencyID::GemsOrCoins);
  // A pool that can't be found still marks the pack as random, so `itemPool` can be null here.
  EXPECT_TRUE(rows.At("B")->IsRandomPool() && !rows.At("B")->itemPool);
  EXPECT_EQ(rows.At("C")->currencyID, CurrencyID::NONE);
}

}  // namespace
}  // namespace tansy
