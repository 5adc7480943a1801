/*
 * Opens the bag's panel as a player would and checks how slots, items and pages are laid out and
 * change while it is shown. Each test fills the board's bag lists first, since the panel builds
 * its cells from them, and then taps, buys or lets time pass. Waits after a tap give animations
 * and removals time to end before the lists are counted.
 */
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "game/board/bags/ItemBg_Storage.h"
#include "game/board/bags/Item_SpecialStorage.h"
#include "game/board/bags/Item_Storage.h"
#include "game/board/bags/StorageDefinition.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/bags/UIPanel_Store.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class StorePanelTest : public GameTest {
 protected:
  StorePanelTest() { OpenTheBoard(); }
  // Also needed after a Restart, which leaves the test without a controller and with an outdated
  // board.
  void OpenTheBoard() {
    MergeLevelManager& boards = MergeLevelManager::Instance();
    boards.CurrentMapData = board = boards.totalMapDataDict.At(MergeLevelManager::MapName_Main);
    board->itemDataDict.Clear();
    Scene::Create("Rules")->Add<MergeController>()->SetMergeSystem({});
  }
  static std::shared_ptr<MergeItemData> Item(const std::string& name) {
    return MergeItemData::Create(name, {1, 1});
  }

  std::shared_ptr<MergeMapData> board;
};

TEST_F(StorePanelTest, BoughtSlotAppearsBeforeTheNextOffer) {
  const Ref<UIPanel_Store> panel = Show<UIPanel_Store>();
  EXPECT_EQ(panel->gridBgList.size(), 5u);
  EXPECT_EQ(panel->buyGrid->m_UnLockCost->GetText(), "10");
  Tap(panel->buyGrid->m_UnLockBtn->Object());
  Run(1);
  ASSERT_EQ(panel->gridBgList.size(), 6u);
  EXPECT_TRUE(panel->gridBgList.back()->Object().ActiveSelf());
  EXPECT_FLOAT_EQ(panel->gridBgList.back()->GetNode().LocalScale().x, 0.9f);
  // The offer moves on to the next slot at once: the sixth cost 10 gems, the seventh costs 20.
  EXPECT_EQ(panel->buyGrid->m_UnLockCost->GetText(), "20");
  EXPECT_EQ(Currencies::Gems(), 90);
  EXPECT_FALSE(panel->scrollRect_normal->Scrolls(Axis::Vertical));

  // Jumps to one slot below the limit, so that the next unlock is the last. Then there is nothing
  // left to offer, and the slots no longer fit without scrolling.
  StoreManager::Instance().commonGridCount = StorageDefinition::MostGrids() - 1;
  panel->UnlockNewGrid();
  Frame();
  EXPECT_FALSE(panel->buyGrid->Object().ActiveSelf());
  EXPECT_TRUE(panel->scrollRect_normal->Scrolls(Axis::Vertical));

  Tap(panel->btn_Close->Object());
  Run(1);
  // A closed panel may be either destroyed or just hidden.
  EXPECT_TRUE(!panel || !panel->Object().ActiveInScene());
}

TEST_F(StorePanelTest, ItemsFillGoldSlotsFirstAndReturnToTheBoard) {
  BattlePassSystem::Instance().BuyGoldVipCB();
  // Five items fill the gold slots, and the other two start the normal ones, 180 units apart: -345
  // + 180 = -165.
  for (int i = 0; i < 7; ++i) board->storePackList.push_back(Item("A_a1"));
  const Ref<UIPanel_Store> panel = Show<UIPanel_Store>();
  ASSERT_EQ(panel->storeItemList.size(), 7u);
  EXPECT_EQ(panel->storeItemList[4]->GetNode().Parent(), panel->bpItemGrids[4]);
  EXPECT_EQ(panel->storeItemList[5]->GetNode().LocalPosition(), Vec3(-345, -96, 0));
  EXPECT_EQ(panel->storeItemList[6]->GetNode().LocalPosition(), Vec3(-165, -96, 0));

  // Taps the later place first, so that the other index stays right even if the list shrinks at
  // once.
  for (const size_t place : {6, 0}) Tap(panel->storeItemList[place]->Object());
  Run(1);
  EXPECT_EQ(board->itemDataDict.Count(), 2u);
  EXPECT_EQ(board->storePackList.size(), 5u);
  EXPECT_EQ(panel->storeItemList.size(), 5u);
}

TEST_F(StorePanelTest, GoldSlotsOpenWhileThePanelIsShown) {
  board->storePackList = {Item("A_a1")};
  const Ref<UIPanel_Store> panel = Show<UIPanel_Store>();
  EXPECT_EQ(panel->storeItemList[0]->GetNode().Parent(), panel->ItemGrid);
  EXPECT_TRUE(panel->btn_BpLockRoot->Object().ActiveSelf());
  BattlePassSystem::Instance().BuyGoldVipCB();
  // The panel has to notice the purchase by itself within a frame. The item must move to the first
  // gold slot without leaving a second cell behind.
  Frame();
  ASSERT_EQ(panel->storeItemList.size(), 1u);
  EXPECT_EQ(panel->storeItemList[0]->GetNode().Parent(), panel->bpItemGrids[0]);
  EXPECT_FALSE(panel->btn_BpLockRoot->Object().ActiveSelf());
}

TEST_F(StorePanelTest, GoldSlotsEndWithTheMonth) {
  using Osprey::Timer::TimerSystem;
  const DateTime end = BattlePassSystem::Instance().TryGetCurrentMonthFinishDate();
  // Starts the game again ten seconds before the pass ends. If the end is an hour away, that is
  // 3600 - 10 = 3590 seconds later.
  Restart((end - TimerSystem::ServerUtcNow()).TotalSeconds() - 10);
  OpenTheBoard();
  BattlePassSystem::Instance().BuyGoldVipCB();
  const Ref<UIPanel_Store> panel = Show<UIPanel_Store>();
  EXPECT_FALSE(panel->t_LeftTime->GetText().empty());
  // Passes the end of the month with the panel open. The pass must expire, and the panel must
  // close by itself.
  Run(10);
  EXPECT_FALSE(BattlePassSystem::Instance().IsGoldVIP());
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

TEST_F(StorePanelTest, ContainerLeavesOnlyItsOwnBag) {
  // If no level gives a container, the panel has no second page to offer.
  MergeLevelDefinition::LevelStoreItemDict->Clear();
  EXPECT_FALSE(Show<UIPanel_Store>()->toggle_p2->Object().ActiveSelf());
  UISystem::Instance().HideUI("UIPanel_Store");
  Run(1);

  MergeLevelDefinition::LevelStoreItemDict->Add(1, "ConA_4");
  // The same container name is in both bags, so a removal by name from the wrong list would show
  // in the counts below.
  board->storePackList = {Item("ConA_4")};
  board->containerPackList = {Item("ConA_4")};
  const Ref<UIPanel_Store> panel = Show<UIPanel_Store>();
  EXPECT_EQ(panel->curPage, 1);
  Tap(panel->toggle_p2->Object());
  EXPECT_EQ(panel->curPage, 2);
  Frame();
  ASSERT_EQ(panel->containerItemList.size(), 1u);
  // The second tap must have no effect: one container reaches the board, and the one in the normal
  // bag stays.
  for (int i = 0; i < 2; ++i) Tap(panel->containerItemList[0]->btn_Item->Object());
  EXPECT_EQ(board->itemDataDict.Count(), 1u);
  EXPECT_EQ(board->storePackList.size(), 1u);
  EXPECT_TRUE(board->containerPackList.empty());
}

}  // namespace
}  // namespace tansy
