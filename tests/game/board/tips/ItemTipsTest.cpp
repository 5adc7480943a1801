/*
 * Opens the panels that describe an item, list a container's contents or confirm a sale, and
 * checks their texts, cells and buttons. Unlike the rules tests, these look up the game's own
 * items and loot tables, so many expected names and counts follow that data and change with it.
 * Show() opens a panel from its data object, Tap() presses a button, and Run() gives a panel time
 * to close. After that a Ref to the closed panel tests as false, which is how the tests see that
 * it is gone.
 */
#include <cmath>

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/rewards/LootTable.h"
#include "game/board/rules/MergeController.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/tips/ItemOutputs.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/board/tips/UIPanelData_FixSell.h"
#include "game/board/tips/UIPanelData_ShowContainTip.h"
#include "game/board/tips/UIPanelData_ShowTip.h"
#include "game/board/tips/UIPanel_FixSell.h"
#include "game/board/tips/UIPanel_ShowContainTip.h"
#include "game/board/tips/UIPanel_ShowTip.h"
#include "game/board/tips/UI_ShowTip_Item.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/economy/shop/UI_InternalShop.h"
#include "game/shell/names/Consts.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class ItemTipsTest : public GameTest {
 protected:
  // The window type comes from the item's definition, so the name must belong to a defined item.
  Ref<UIPanel_ShowTip> ShowTip(const std::string& name) {
    return Show<UIPanel_ShowTip>(
        std::make_shared<UIPanelData_ShowTip>(name, MergeItemDefinition::Find(name)->WindowType));
  }
};

// Names keep the order of the table, and duplicates stay, so a comparison with this list checks
// the order and the number of entries too.
std::vector<std::string> ThingsIn(const std::string& lootTable) {
  std::vector<std::string> names;
  for (const auto& entry : LootTable::LootTableDic->At(lootTable)->pool.rewardItemsList)
    names.push_back(entry.rewardItem.name);
  return names;
}

TEST_F(ItemTipsTest, ChainMarksTheItemAndHidesUnknownOnes) {
  // The item is unlocked before the tip opens. The next test covers the same item while it is
  // still undiscovered.
  BookSaveSystem::SaveData("A_a4", MergeItemDiscoveryState::Unlock);
  const Ref<UIPanel_ShowTip> tip = ShowTip("A_a4");
  EXPECT_EQ(tip->lbl_Title->GetText(), "Meadow");
  EXPECT_EQ(tip->t_Name->GetText(), "Tulip");
  // Stops the test on a wrong count, since the strings below are read by position.
  ASSERT_EQ(tip->allCollectionItemList.size(), 9u);
  // Each string gets one character per cell. In arrows, '>' is the arrow of the selected item, '-'
  // an ordinary arrow and '.' none, so the last cell of the chain must have a '.'.
  std::string known, marked, arrows;
  for (const Ref<UI_ShowTip_Item>& cell : tip->allCollectionItemList) {
    known += cell->m_UnDiscoveredTag->ActiveSelf() ? '?' : 'x';
    marked += cell->m_SelectBox->ActiveSelf() ? 'x' : '.';
    arrows += cell->m_selectArrow->ActiveSelf() ? '>' : cell->m_ArrowGO->ActiveSelf() ? '-' : '.';
  }
  // A_a4 is the fourth cell, at index 3. Besides it, only the last cell is checked, which must
  // still be unknown.
  EXPECT_EQ(known.substr(3, 1), "x");
  EXPECT_EQ(known.back(), '?');
  EXPECT_EQ(marked, "...x.....");
  EXPECT_EQ(arrows, "--->----.");
  EXPECT_FALSE(tip->m_ScrollView->Enabled());

  // A tap on the generator from which the item comes opens a second tip. Closing the second tip must not
  // close the first.
  ASSERT_EQ(tip->containBgList.size(), 1u);
  Tap(tip->containBgList[0]->GetNode().FindChild("ShowInfoBtn")->Object());
  Run(1);
  std::vector<Ref<UIPanelBase>> tips;
  UISystem::Instance().TryGetUIList({"UIPanel_ShowTip"}, tips);
  ASSERT_EQ(tips.size(), 2u);
  Tap(static_cast<UIPanel_ShowTip&>(*tips.back()).btn_Close->Object());
  Run(1);
  EXPECT_TRUE(tip);
}

TEST_F(ItemTipsTest, ChainHidesItsItemUntilTheBookKnowsIt) {
  // The test makes sense only if the book doesn't know the item yet, so it stops here otherwise.
  ASSERT_EQ(BookSaveSystem::StateOf("A_a4"), MergeItemDiscoveryState::Undiscovered);
  const Ref<UI_ShowTip_Item> cell = ShowTip("A_a4")->allCollectionItemList[3];
  EXPECT_TRUE(cell->m_UnDiscoveredTag->ActiveSelf());
  EXPECT_TRUE(cell->m_SelectBox->ActiveSelf());
  // The picture must not be created at all. A tag that merely covered it wouldn't be enough.
  EXPECT_EQ(cell->m_ItemRoot->ChildCount(), 0);
}

TEST_F(ItemTipsTest, TipListsItsOutputsAndThoseOfTheNextLevel) {
  const auto outputs = [](const std::string& name) {
    const ItemOutputs found = ItemOutputs::Of(*MergeItemDefinition::Find(name));
    return std::pair(found.own, found.next);
  };
  using Names = std::vector<std::string>;
  EXPECT_EQ(outputs("ConA_4"), std::pair(ThingsIn("Loot_ConA_4"), Names()));
  // ConA_3 gives nothing itself, so its list consists only of what ConA_4 gives. Both checks need
  // the original Loot_ConA_4 and must stay ahead of the loop, which replaces that table.
  EXPECT_EQ(outputs("ConA_3"), std::pair(Names(), ThingsIn("Loot_ConA_4")));

  // A generator's tip shows up to twelve items. Items that only the next level of this generator gives come
  // last.
  for (const auto& [own, next] : std::vector<std::pair<size_t, size_t>>{{10, 2}, {12, 0}}) {
    const auto fill = [](const std::string& name, size_t things) {
      const auto table = std::make_shared<LootTable>();
      // Both tables count up from Thing_0, so the smaller one is contained in the larger. With 10
      // own things, the next level adds only Thing_10 and Thing_11 before the limit of twelve is
      // reached. With 20 own things, the list is cut at twelve and nothing is left for the next
      // level.
      for (size_t i = 0; i < things; ++i)
        table->pool.TryAddMergeRewardItem({{"Thing_" + std::to_string(i), 1, ""}, 1});
      LootTable::LootTableDic->Set(name, table);
    };
    fill("Loot_Small", own == 10 ? 10 : 20);
    fill("Loot_ConA_4", 30);
    // A copy, so the shared definition keeps its own pond. Its next level is still ConA_4, which
    // now uses the table of 30 things.
    MergeItemDefinition generator = *MergeItemDefinition::Find("ConA_3");
    generator.PondId = "Loot_Small";
    const ItemOutputs found = ItemOutputs::Of(generator);
    EXPECT_EQ(std::pair(found.own.size(), found.next.size()), std::pair(own, next));
  }

  MergeItemDefinition chest;
  chest.SecondCategoryType = MergeItemCategoryType::chest;
  chest.GemsAmount_Min = chest.EnergyAmount_Min = 1;
  // Only currencies with an amount are listed, and gems come before energy.
  EXPECT_EQ(ItemOutputs::Of(chest).own, Names({"Gems", "Energy"}));
}

TEST_F(ItemTipsTest, NextLevelHintPointsAtItsItems) {
  const Ref<UIPanel_ShowTip> tip = ShowTip("ToolBox_2");
  const float half = tip->go_NextLvTips->GetRect()->Size().x / 2;
  int things = 0;
  for (const Ref<SceneObject>& object : tip->ItemsInContainList) {
    const Ref<UI_ShowTip_Item> cell = object->Get<UI_ShowTip_Item>();
    // Cells with the item's own outputs have no mark for the next level and no hint to test.
    if (!cell->Bg_nextLv->ActiveSelf()) continue;
    ++things;
    Tap(cell->btn_nextLv->Object());
    EXPECT_TRUE(tip->go_NextLvTips->ActiveSelf());
    // The arrow moves to the tapped cell but must stay within the width of the hint.
    EXPECT_LT(std::abs(tip->trans_nextLvArrow->LocalPosition().x), half);
    // The same button closes the hint again, so the next cell starts with a closed one.
    Tap(cell->btn_nextLv->Object());
    EXPECT_FALSE(tip->go_NextLvTips->ActiveSelf());
  }
  // Without this, the test would also pass if no cell were marked. More than one is needed to try
  // the arrow in different places.
  EXPECT_GT(things, 1);
}

TEST_F(ItemTipsTest, ItemWithoutMergesOrOutputsIsDescribedInWords) {
  const Ref<UIPanel_ShowTip> tip = ShowTip("Joker");
  EXPECT_EQ(tip->lbl_Title->GetText(), Texts::Get("Item/Joker").Text());
  EXPECT_TRUE(tip->t_Name->Object().ActiveInScene());
  EXPECT_EQ(tip->t_Name->GetText(), "Drag it onto a thing: now there are two.")
      << "The description must begin with a capital letter, although it has none in the info bar.";
  EXPECT_FALSE(tip->trans_Production->Object().ActiveSelf());
  EXPECT_FALSE(ShowTip("Guest_Hen")->t_Name->Object().ActiveSelf())
      << "Outputs must stand in place of the description.";
}

TEST_F(ItemTipsTest, ContainerTipListsItsContents) {
  for (const std::string container : {"CommonChest_1", "ConB_3"}) {
    const auto tip = Show<UIPanel_ShowContainTip>(std::make_shared<UIPanelData_ShowContainTip>(container));
    const std::vector<Ref<SceneObject>>& cells = tip->ItemsInContainList;
    ASSERT_EQ(cells.size(), ThingsIn("Loot_" + container).size());
    // In a centred row, the first and last cells lie equally far from zero, such as -150 and 150.
    // The tolerance applies to the sum of both positions, so a single cell may be at most 5.5 off.
    EXPECT_NEAR(cells.front()->GetNode().LocalPosition().x, -cells.back()->GetNode().LocalPosition().x, 11)
        << container << ": the row of items isn't centred";
    Tap(tip->btn_Close->Object());
    Run(1);
    EXPECT_FALSE(tip);
  }
}

TEST_F(ItemTipsTest, ShopReplacesThePanelBehindTheTip) {
  const auto& sold = ShopSystem::Instance().mainLineTaskPackDataList;
  ASSERT_FALSE(sold.empty());
  // Opened before the tip, so that it lies behind it when the shop button is pressed.
  const auto goals = Show<UIPanelBase>(
      std::make_shared<UIPanelDataBase>(Consts::UIPanel_NewDailyTask, UIShowLayer::TopPopup));
  // An item from the shop's own list is used, so that the shop has something to show for it.
  Tap(ShowTip(sold.front()->rewardItem.front().name)->btn_shopView->Object());
  Run(2);
  // The panel must be closed, not just covered by the shop.
  EXPECT_FALSE(goals);
  Ref<UI_InternalShop> shop;
  // Also fills in shop, which the following lines use, so the test can't go on without it.
  ASSERT_TRUE(UISystem::Instance().IsFirstUI(Consts::UI_InternalShop, shop));
  Tap(shop->btn_Close->Object());
  Run(1);
  EXPECT_FALSE(shop);
}

/// Counts how often the screen is asked to sell an item.
struct SellingScreen : UIMergeBase {
  int sales = 0;
  void FixSellItem() override { ++sales; }
};

TEST_F(ItemTipsTest, RareItemIsSoldOnceAndOnlyAfterConfirmation) {
  const Ref<SellingScreen> screen = Scene::Create("Screen")->Add<SellingScreen>();
  const Ref<MergeController> rules = Scene::Create("Rules")->Add<MergeController>();
  // Connects the rules to the counting screen, so that a confirmed sale arrives in FixSellItem().
  rules->SetMergeSystem(screen);
  // The sale concerns the selected item, so one is set by hand with the same name as in the
  // question.
  rules->currentSelectItemData = std::make_shared<MergeItemData>();
  rules->currentSelectItemData->PrefabName = "A_a9";
  const auto ask = [this] { return Show<UIPanel_FixSell>(std::make_shared<UIPanelData_FixSell>("A_a9")); };
  Ref<UIPanel_FixSell> question = ask();
  EXPECT_EQ(question->T_ItemName->GetText(), "May Queen's Wreath");
  Tap(question->Btn_Cancel->Object());
  Run(1);
  EXPECT_EQ(screen->sales, 0);
  EXPECT_FALSE(question);

  // Cancelling has closed the first question, so a new one is needed.
  question = ask();
  // Both clicks come without a Run() in between, while the panel is still closing. The second must
  // not sell again.
  question->FixBtnClick();
  question->FixBtnClick();
  Run(1);
  EXPECT_EQ(screen->sales, 1);
  EXPECT_FALSE(question);
}

}  // namespace
}  // namespace tansy
