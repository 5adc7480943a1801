/*
 * Checks how reward cells display an item and how the random bag table is read. The cell tests
 * create a prefab directly under the top UI root, without a panel around it, and fill it with
 * SetData. The bag test feeds a small JSON sheet to the config and reads the result back by id.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/UIPanel_ShowContainTip.h"
#include "game/economy/gifts/RandomBagConfig.h"
#include "game/economy/gifts/UIPushPackageItem.h"
#include "game/shell/tables/TablesTest.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class PushRewardItemTest : public GameTest {
 protected:
  template <class Cell>
  static Ref<Cell> Make() {
    // The prefab's name must equal the name of the cell's type.
    return Assets::Instantiate(std::string(TypeName<Cell>()), UISystem::Instance().topRootTran)
        ->template Get<Cell>();
  }
};

TEST_F(PushRewardItemTest, CellsShowTheirContents) {
  const Ref<UIPushPackageItem> large = Make<UIPushPackageItem>();
  large->SetData({"ConA_4", 3, ""});
  EXPECT_EQ(large->text_count->GetText(), "X3");
  EXPECT_EQ(large->text_kind->GetText(), Texts::Get(MergeItemDefinition::Find("ConA_4")->locKey_Chain));
  Frame();
  Tap(large->btn_InfoTips->Object());
  Run(0.5f);
  Ref<UIPanel_ShowContainTip> tip;
  EXPECT_TRUE(UISystem::Instance().TryGetUI("UIPanel_ShowContainTip", tip));

  const Ref<PushRewardItem> small = Make<PushRewardItem>();
  small->SetData({"Coin_1", 1, ""});
  EXPECT_FALSE(small->btn_InfoTips->Object().ActiveSelf())
      << "An item that is used up immediately must have no info button.";
}

class RandomBagTest : public TablesTest {
 protected:
  // The second row has no ID and must be skipped, which leaves one bag. "Wood_1,2" is read as two
  // of the item "Wood_1".
  RandomBagTest()
      : TablesTest(R"("RandomBag": {"sheet": {
          "1": {"ID": "4", "DiscountKey": "half", "RandomReward2": "7", "FixedReward": "Wood_1,2", "SellDiamond": "30", "RefreshTime": "60"},
          "2": {"DiscountKey": "no id"}}})") {}
};

TEST_F(RandomBagTest, BagHasAFixedReward) {
  RandomBagConfig::Init();
  ASSERT_EQ(RandomBagConfig::randomBagDict->Count(), 1u);
  const RandomBagItem& bag = RandomBagConfig::randomBagDict->At(4);
  EXPECT_EQ(bag.FixedReward, (MergeRewardItem{"Wood_1", 2}));
  EXPECT_EQ(bag.SellDiamond, 30);
}

}  // namespace
}  // namespace tansy
