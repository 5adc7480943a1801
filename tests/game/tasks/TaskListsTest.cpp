/*
 * Checks the lists of story tasks: their order, prices and progress, and where their buttons lead.
 * A test fills the task table with SetTasks, sets coins, items or saved flags, and only then shows
 * a list. Rows and IsOpen turn the screen into plain values to compare. Panels open and close over
 * time, so a tap is followed by Run before the result is read.
 */
#include <gmock/gmock.h>

#include "engine/ui/controls/Button.h"
#include "game/board/rules/MergeController.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "game/tasks/StoryTasksTest.h"
#include "game/tasks/lists/TaskGroupItem.h"
#include "game/tasks/lists/UIPanelData_TypeTask.h"
#include "game/tasks/lists/UIPanel_AllTask.h"
#include "game/tasks/lists/UIPanel_TypeTask.h"
#include "game/tasks/lists/UI_AllTask_Item.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;
using ::testing::ElementsAre;

class TaskListsTest : public StoryTasksTest {
 protected:
  // Returns the id of each visible row in the order of the grid, with " ready" if root_C is
  // active, " begun" if root_NAll is, and nothing added otherwise. Rows that exist but are hidden
  // are skipped.
  static std::vector<std::string> Rows(const UIPanel_AllTask& list) {
    std::vector<std::string> rows;
    for (const Ref<UI_AllTask_Item>& row : list.taskGrid->Object().AllInChildren<UI_AllTask_Item>())
      if (row->Object().ActiveInScene())
        rows.push_back(row->taskItem->id + (row->root_C->ActiveSelf()      ? " ready"
                                            : row->root_NAll->ActiveSelf() ? " begun"
                                                                           : ""));
    return rows;
  }
  // A panel may still be known to UISystem while it is hidden, so it must also be active in the
  // scene to count as open.
  static bool IsOpen(const char* name) {
    Ref<UIPanelBase> panel;
    return UISystem::Instance().TryGetUI(name, panel) && panel->Object().ActiveInScene();
  }
};

TEST_F(TaskListsTest, TasksAreSortedByHowCompleteTheyAre) {
  TaskItem gift = Task("Gift", 0, "A_a4,1;A_a5,1;A_b6,1");
  gift.isBuild = false;
  // The table order differs from the expected one, so the list has to sort. Gate needs nothing and
  // is complete, Half has one of two items, and Nothing has none.
  SetTasks({Task("Nothing", 0, "A_b4,1;A_b5,1"), Task("Half", 0, "A_a4,1;A_b5,1"), gift, Task("Done", 0),
            Task("Gate", 0)});
  Give("A_a4", 1);
  Give("A_a5", 1);
  User().GetTaskInfo("Done")->SetStatus(TaskStatus::Finish, false);
  const auto list = Show<UIPanel_AllTask>();
  // The task "Gift" needs three items, and the player has two. So it is sorted among the half-complete tasks.
  // Its row only shows the first two items, and is therefore ready.
  EXPECT_THAT(Rows(*list), ElementsAre("Gate ready", "Half begun", "Gift ready", "Nothing"));
  // One of five tasks is finished, which makes 20%. Completing Gift makes it two of five.
  EXPECT_EQ(list->groupItemList.front()->t_FinishCount->GetText(), "20%");

  // Index 2 is the row of Gift, as the order above has shown.
  Tap(list->allTaskItemList[2]->btn_Complete->Object());
  Run(1);
  EXPECT_THAT(Rows(*list), ElementsAre("Gate ready", "Half begun", "Nothing"));
  EXPECT_EQ(list->groupItemList.front()->t_FinishCount->GetText(), "40%");
}

TEST_F(TaskListsTest, ButtonToTheOpenBoardOnlyClosesTheList) {
  SetTasks({Task("Nothing", 0, "A_b4,1")});
  MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
  Run(1);
  // Keeps the controller to compare it at the end. If the button opened the board anew instead of
  // just closing the list, another controller could be the current one.
  const Ref<MergeController> board = *MergeController::CurrentController;
  const auto list = Show<UIPanel_AllTask>();
  Tap(list->allTaskItemList.front()->btn_Goto1->Object());
  Run(1);
  EXPECT_FALSE(IsOpen("UIPanel_AllTask"));
  EXPECT_TRUE(IsOpen("UIPanel_Merge"));
  EXPECT_TRUE(MergeLevelManager::Instance().CurrentMapData);
  EXPECT_EQ(*MergeController::CurrentController, board);
}

TEST_F(TaskListsTest, ShowButtonLeadsToTheTaskInTown) {
  SetTasks({Task("Gate", 20)});
  MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
  Run(1);
  const auto list = Show<UIPanel_AllTask>();
  // The tap is made with the board open behind the list, so the button has to close the board as
  // well before the tip of the task appears in town.
  Tap(list->allTaskItemList.front()->btn_Show->Object());
  Run(2);
  EXPECT_FALSE(IsOpen("UIPanel_Merge"));
  EXPECT_TRUE(IsOpen("UIPanel_MainLineTaskTip"));
}

TEST_F(TaskListsTest, TaskShowsItsPriceAndWhetherItIsAffordable) {
  TaskItem gift = Task("Gift", 30);
  gift.isBuild = false;
  SetTasks({Task("Gate", 20), Task("Beds", 40), gift});
  // All coins are spent first, so that exactly 20 are left. That pays for Gate at 20 but not for
  // Beds at 40.
  Currencies::Spend(CurrencyID::Coins, Currencies::Coins(), "");
  Currencies::Add(CurrencyID::Coins, 20, "", false);
  const auto list = Show<UIPanel_AllTask>();
  std::vector<std::string> prices;
  for (const Ref<UI_AllTask_Item>& row : list->allTaskItemList)
    prices.push_back(row->Price->ActiveSelf() ? row->t_Price->GetText() : "");
  EXPECT_THAT(prices, ElementsAre("20", "40", "")) << "A task that builds nothing must have no price.";
  // Reads the top edge of the box of the button's image. It must differ between a task that can be
  // paid for and one that can't.
  const auto colour = [&](size_t row) {
    return list->allTaskItemList[row]->btn_Show->Get<Image>()->Box().top;
  };
  EXPECT_NE(colour(0), colour(1));
}

TEST_F(TaskListsTest, NewAreaIsListedBelowUntilTheMapHasShownIt) {
  TaskItem market = Task("Fountain", 0);
  market.areaId = "Map_Area2";
  SetTasks({Task("Gate", 0), market});
  // This flag alone makes the area appear among the locked groups, without a row for its task
  // Fountain. The second flag, set further below, takes it out of them.
  SaveUtils::SetBool(Consts::SaveKey_Task_Map_Area2_Finished, true);
  auto list = Show<UIPanel_AllTask>();
  EXPECT_THAT(Rows(*list), ElementsAre("Gate ready"));
  // The size is asserted because front() on an empty list is undefined.
  ASSERT_EQ(list->groupItemLockedList.size(), 1u);
  EXPECT_TRUE(list->groupItemLockedList.front()->MainLineLocked->ActiveInScene());
  UISystem::Instance().HideUI(list);
  Run(1);

  SaveUtils::SetBool(Consts::SaveKey_Map_Area2_Unlocked, true);
  // The list is shown again after the flag has changed, and the new panel is the one to look at.
  list = Show<UIPanel_AllTask>();
  EXPECT_TRUE(list->groupItemLockedList.empty())
      << "The area is still listed as new after the map has shown it.";
}

TEST_F(TaskListsTest, FinishedTasksOfAnAreaComeLast) {
  SetTasks({Task("Gate", 0), Task("Beds", 0), Task("Hens", 0)});
  for (const char* id : {"Gate", "Hens"}) User().GetTaskInfo(id)->SetStatus(TaskStatus::Finish, false);
  std::vector<std::string> order;
  for (const auto& task : UIPanel_TypeTask::GetAreaTasks("Map_Area1")) order.push_back(task->id);
  // Beds moves to the front as the only unfinished task. Gate and Hens keep the order of the
  // table.
  EXPECT_THAT(order, ElementsAre("Beds", "Gate", "Hens"));
  Show<UIPanel_TypeTask>(std::make_shared<UIPanelData_TypeTask>(MergeLevelType::mainLine, "Map_Area1"));
  // The first cell belongs to Beds, the unfinished task, so its button leads to the tip.
  Tap("Cell_0/btn_Claim");
  Run(2);
  EXPECT_TRUE(IsOpen("UIPanel_MainLineTaskTip"));
}

}  // namespace
}  // namespace tansy
