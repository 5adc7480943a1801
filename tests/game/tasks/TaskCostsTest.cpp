/*
 * Checks what story tasks cost, where the items are taken from, and how the board and the task
 * panels follow changes. Each test replaces the task table with SetTasks, then puts items on the
 * board with Put or into the bag with Give. Complete tries to pay for a task through UserModel,
 * and the tests compare coins, gems and item counts before and after. The constructor gives them
 * all the same start: an empty board and 100 coins.
 */
#include <algorithm>
#include <gtest/gtest.h>

#include "engine/ui/Text.h"
#include "game/board/items/Wisher.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/MergeItem.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/wallet/Currencies.h"
#include "game/tasks/StoryTasksTest.h"
#include "game/tasks/TaskNeeds.h"
#include "game/tasks/lists/UIPanel_AllTask.h"
#include "game/tasks/lists/UI_AllTask_Item.h"
#include "game/tasks/tip/UIPanelData_MainLineTaskTip.h"
#include "game/tasks/tip/UIPanel_MainLineTaskTip.h"
#include "sdk/foundation/core/EventManager.h"
#include "support/MainBoard.h"

namespace tansy {
namespace {

/// Tests the items and coins that tasks cost.
class TaskCostsTest : public StoryTasksTest, protected MainBoard {
 protected:
  TaskCostsTest() {
    Board().itemDataDict.Clear();
    MergeLevelManager::Instance().ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main);
    // Adds the difference to 100, whatever the player starts with. With 30 coins, for example, 70
    // are added.
    Currencies::Add(CurrencyID::Coins, 100 - Currencies::Coins(), "test", false);
  }

  /// Returns whether the board's hint includes the item. If the player does nothing for a while, the hint
  /// enlarges items that can be merged.
  bool IsHinted(const ItemRef& item) {
    // The item is measured every 0.1 over a total of 6, and the largest scale is kept. A single
    // look could fall into a moment when the item has its normal size.
    float largest = 1;
    for (int i = 0; i < 60; ++i) {
      Run(0.1f);
      largest = std::max(largest, item->ItemGO->spriteRootTran->LocalScale().x);
    }
    return largest > 1.05f;
  }
  // Needs an open board, since the current controller is dereferenced.
  static MergeController& Rules() { return **MergeController::CurrentController; }
  static bool Complete(const std::string& task) {
    return User().CompleteTask(*TaskConfig::Current().GetItem(task), Vec3(0), true);
  }
};

TEST_F(TaskCostsTest, TaskPaysAtOnceWhetherItBuildsOrNot) {
  TaskItem gate = Task("Gate", 0), walk = Task("Walk", 0);
  gate.isBuild = true;
  walk.isBuild = false;
  // Both tasks give 2 gems, so the total must rise by 2 and then by 4, with no time passing in
  // between.
  gate.rewardItems = walk.rewardItems = "gems,2";
  SetTasks({gate, walk});
  const int gems = Currencies::Gems();
  EXPECT_TRUE(Complete("Gate"));
  EXPECT_EQ(Currencies::Gems(), gems + 2);
  EXPECT_TRUE(Complete("Walk"));
  EXPECT_EQ(Currencies::Gems(), gems + 4);
}

TEST_F(TaskCostsTest, TaskIsPaidOnceAndOnlyWithEverythingItNeeds) {
  // Each need is an item and a count, and needs are separated by semicolons: three A_a4 and one
  // A_b4.
  SetTasks({Task("Gate", 20, "A_a4,3;A_b4,1")});
  Put("A_a4", {1, 1});
  Put("A_a4", {2, 1})->IsLocked = true;
  Put("A_a4", {3, 1})->IsInBox = true;
  Put("A_a4", {4, 1})->IsInBubble = true;
  Give("A_a4", 1);
  Give("A_b4", 1);
  Osprey::EventManager::EventManager::RegisterEvent("MapEvent_TaskComplete",
                                                    {this, [this] { Note("told"); }});
  EXPECT_FALSE(Complete("Gate")) << "Locked items and items in boxes or bubbles must not be used for a task.";
  EXPECT_EQ(Currencies::Coins(), 100);
  // CountItems includes the bag but not the locked, boxed or bubbled items: one free A_a4 on the
  // board and one in the bag. That is one short of three.
  EXPECT_EQ(Board().CountItems("A_a4"), 2);
  EXPECT_EQ(Board().CountItems("A_b4"), 1);
  EXPECT_TRUE(happened.empty());

  Put("A_a4", {5, 1});
  // Add items until there are enough to complete the task twice. Only the first attempt must succeed.
  for (const int x : {1, 2, 3}) Put("A_a4", {x, 2});
  Put("A_b4", {4, 2});
  EXPECT_TRUE(Complete("Gate"));
  EXPECT_FALSE(Complete("Gate"));
  EXPECT_EQ(Currencies::Coins(), 80);
  EXPECT_TRUE(Board().storePackList.empty()) << "Items in the bag must be used first.";
  // Six A_a4 were usable, and three are spent: the one in the bag and two from the board. The A_b4
  // comes from the bag too, so the board goes from nine items to seven.
  EXPECT_EQ(Board().CountItems("A_a4"), 3);
  EXPECT_EQ(Board().itemDataDict.Count(), 7u);

  Run(0.1f);
  Kill();
  EXPECT_EQ(Board().CountItems("A_a4"), 3) << "Items that were used for the task are back after a restart.";
}

TEST_F(TaskCostsTest, BoardMarksItemsForTasksAndHintsOnlyAtMergesThatFreeAnItem) {
  SetTasks({Task("Gate", 20, "A_a4,2")});
  const ItemRef one = Put("A_a4", {1, 1});
  const auto screen = Show<UIPanel_Merge>();
  EXPECT_FALSE(screen->go_CloseTips->ActiveSelf());
  const ItemRef other = Put("A_a4", {2, 1});
  // The board is already open, so the new item must be given its visible object here. The first
  // item was there when the board opened.
  Rules().CreateItem_WithData(other);
  Run(0.1f);
  EXPECT_TRUE(screen->go_CloseTips->ActiveSelf())
      << "The board must show that the items for the task are complete.";
  EXPECT_TRUE(one->ItemGO->IsTaskItem());
  EXPECT_EQ(Wisher::PurposeOf("A_a4"), "Gate");
  EXPECT_TRUE(Wisher::PurposeOf("A_a3").empty());
  // The two could be merged, but the task needs both, so the hint must leave them alone. A merge
  // with the locked item below frees it and is hinted at.
  EXPECT_FALSE(IsHinted(one) || IsHinted(other));
  const ItemRef locked = Put("A_a4", {3, 1});
  locked->IsLocked = true;
  Rules().CreateItem_WithData(locked);
  EXPECT_FALSE(locked->ItemGO->IsTaskItem());
  EXPECT_TRUE(IsHinted(locked));
}

TEST_F(TaskCostsTest, TaskPanelsUpdateWhenCoinsOrItemsChange) {
  SetTasks({Task("Gate", 120, "A_a4,1")});
  // The text is looked up anew at each call, so it is the one shown at that moment.
  const auto card = [this] { return Object("Btn_Next/NextCost")->Get<Text>()->GetText(); };
  Run(0.1f);
  EXPECT_EQ(card(), "120");
  // With 100 coins the card shows the price of 120. With 150 the coins suffice, and the card turns
  // to the missing item.
  Currencies::Add(CurrencyID::Coins, 50, "test", true);
  Run(0.1f);
  EXPECT_EQ(card(), "0/1");

  const auto list = Show<UIPanel_AllTask>();
  EXPECT_FALSE(list->allTaskItemList.front()->root_C->ActiveSelf());
  Put("A_a4", {1, 1});
  Run(0.1f);
  EXPECT_TRUE(list->allTaskItemList.front()->root_C->ActiveSelf());
  UISystem::Instance().HideUI(list);
  Run(1);
  // Nothing is missing any more, so the card shows the price again.
  EXPECT_EQ(card(), "120");

  const auto tip = Show<UIPanel_MainLineTaskTip>(std::make_shared<UIPanelData_MainLineTaskTip>("Gate"));
  EXPECT_TRUE(tip->btn_complete->Object().ActiveSelf());
  // Putting null into the cell removes the item, and the open tip must withdraw its button.
  Board().ChangeItemData({1, 1}, nullptr, true);
  Run(0.1f);
  EXPECT_FALSE(tip->btn_complete->Object().ActiveSelf());
}

}  // namespace
}  // namespace tansy
