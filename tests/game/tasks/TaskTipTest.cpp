/*
 * Checks the tip of a story task and the panels that follow when an area is finished or a new one
 * opens. ShowTip opens the tip, Needs reads its costs, and Open tells which of the panels is
 * showing. StoryHasShown raises the event that makes the map look for finished and new areas.
 * These panels come with a delay, so the tests call Run before they read Open, also where nothing
 * must appear.
 */
#include <gmock/gmock.h>

#include "engine/ui/Image.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "game/tasks/StoryTasksTest.h"
#include "game/tasks/tip/UIPanelData_MainLineTaskTip.h"
#include "game/tasks/tip/UIPanel_MainLineTaskTip.h"
#include "game/tasks/tip/UI_MainLineTaskTip_NeedReward.h"
#include "game/tasks/tip/UI_MainLineTaskTip_SliderItem.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;
using ::testing::ElementsAre;

class TaskTipTest : public StoryTasksTest {
 protected:
  Ref<UIPanel_MainLineTaskTip> ShowTip(const std::string& task) {
    return Show<UIPanel_MainLineTaskTip>(std::make_shared<UIPanelData_MainLineTaskTip>(task));
  }
  /// Returns the count that is shown for each needed item, and the fill of its bar in percent.
  static std::vector<std::pair<std::string, int>> Needs(const UIPanel_MainLineTaskTip& tip) {
    std::vector<std::pair<std::string, int>> needs;
    for (const auto& cell : tip.needRewardItemList)
      needs.emplace_back(cell->tmp_Count->GetText(), static_cast<int>(cell->img->FillAmount() * 100));
    return needs;
  }
  // Returns the first open panel in the order of this list, or an empty string. The board comes
  // first, so a panel that is open together with it isn't reported.
  static std::string Open() {
    for (const char* panel :
         {"UIPanel_Merge", "UIPanel_AreaFinished", "UIPanel_NewAreaUnlocked", "UIPanel_MainLineTaskTip"}) {
      Ref<UIPanelBase> open;
      if (UISystem::Instance().TryGetUI(panel, open) && open->Object().ActiveInScene()) return panel;
    }
    return "";
  }
  static void StoryHasShown() { UIPanel_LevelSelect::CheckAreaFinish->Raise(); }
};

TEST_F(TaskTipTest, TipCompletesAnAffordableTaskAndElseOpensTheBoard) {
  SetTasks({Task("Gate", 20, "A_a4,4")});
  Give("A_a4", 5);
  auto tip = ShowTip("Gate");
  // The player has no coins, so the bar for the price is empty. Five items for a need of four fill
  // their bar to 100 and not to 125.
  EXPECT_THAT(Needs(*tip), ElementsAre(std::pair("20", 0), std::pair("5/4", 100)));
  EXPECT_FALSE(tip->btn_complete->Object().ActiveSelf());
  Tap(tip->btn_nocomplete->Object());
  Run(1);
  EXPECT_EQ(Open(), "UIPanel_Merge");
  UISystem::Instance().HideUI("UIPanel_Merge");
  Run(1);

  Currencies::Add(CurrencyID::Coins, 30, "test", false);
  tip = ShowTip("Gate");
  EXPECT_FALSE(tip->btn_nocomplete->Object().ActiveSelf());
  Tap(tip->btn_complete->Object());
  // The second tap comes before any time has passed and must not pay again. Of 30 coins 10 are
  // left, and of five items one.
  Tap(tip->btn_complete->Object());
  Run(1);
  EXPECT_EQ(Open(), "UIPanel_AreaFinished") << "The panel for a finished area must open after its last task.";
  EXPECT_TRUE(User().IsFinished("Gate"));
  EXPECT_EQ(Currencies::Coins(), 10);
  EXPECT_EQ(MergeLevelManager::Instance().ReturnItemNumByPrefabName("A_a4", MergeLevelManager::MapName_Main),
            1);
}

TEST_F(TaskTipTest, PictureShowsWhatTheTaskBuilds) {
  // These are tasks of the game's own table, since SetTasks isn't called here. The picture must
  // contain a node named after the task, such as Garden_Pond_0.
  for (const std::string task : {"Garden_Pond", "Garden_Gate"}) {
    EXPECT_TRUE(ShowTip(task)->Picture->GetNode().FindChild(task + "_0")) << task;
    UISystem::Instance().HideAllUI();
    Run(1);
  }
}

TEST_F(TaskTipTest, DayBarShowsTheTasksAndRewardsStillToCome) {
  std::vector<TaskItem> day;
  // The tasks are created from place 4 down to 1, so the bar has to take their order from
  // task_dayIndex and not from the table.
  for (int place = 4; place > 0; --place) {
    day.push_back(Task("Task" + std::to_string(place), 0));
    day.back().task_day = "Day1";
    day.back().task_dayIndex = place;
    day.back().reward_item = {"gems", place};
  }
  SetTasks(day);
  struct {
    const char* task;
    float before, after;
    // The bars show the share of the day before and after the task. Task4 is the last of four, so
    // they stand at 3/4 and 1, and only its own badge is left. For Task1 they stand at 0 and 1/4,
    // with all four badges to come.
    std::vector<bool> badges;
  } const cases[] = {{"Task1", 0, 0.25f, {true, true, true, true}},
                     {"Task4", 0.75f, 1, {false, false, false, true}}};
  for (const auto& expected : cases) {
    const auto tip = ShowTip(expected.task);
    EXPECT_EQ(tip->slider_day->Value(), expected.before);
    EXPECT_EQ(tip->slider_day2->Value(), expected.after);
    std::vector<bool> badges;
    for (const auto& cell : tip->sliderItemList) badges.push_back(cell->bgGO->ActiveSelf());
    EXPECT_EQ(badges, expected.badges);
    EXPECT_THAT(Needs(*tip), ElementsAre(std::pair("0", 0)));
    UISystem::Instance().HideUI(tip);
    Run(1);
  }
}

TEST_F(TaskTipTest, FinishedAreaIsCelebratedOnceAndOnlyInTown) {
  SetTasks({Task("Gate", 0), Task("Pond", 0)});
  // Changes a copy of the area and puts it into the table in place of the original.
  auto garden = std::make_shared<AreaItem>(*AreaConfig::Current().GetItem("Map_Area1"));
  garden->showAtlas = true;
  AreaConfig::Current().itemDic.Set(garden->id, garden);

  // Closing a tip must not start the celebration while tasks are open. The loop checks this before
  // each of the two tasks is completed.
  UISystem::Instance().HideUI(ShowTip("Pond"));
  Run(1);
  for (const char* task : {"Gate", "Pond"}) {
    EXPECT_EQ(Open(), "");
    User().CompleteTask(*TaskConfig::Current().GetItem(task), Vec3(0), false);
  }
  // The board opens right after the last task, before the panel could appear. The celebration is
  // held back, not lost: it comes once the board is closed.
  UISystem::Instance().ShowUI("UIPanel_Merge", UIShowLayer::Normal);
  Run(4);
  EXPECT_EQ(Open(), "UIPanel_Merge") << "The panel for a finished area must not open above the board.";
  UISystem::Instance().HideUI("UIPanel_Merge");
  Run(2);
  EXPECT_EQ(Open(), "UIPanel_AreaFinished");
  Tap("btn_Continue");
  Run(1);
  // The map looks for finished areas again, and this one must not be celebrated twice.
  StoryHasShown();
  Run(1);
  EXPECT_EQ(Open(), "");
}

TEST_F(TaskTipTest, NewAreaIsPresentedOnce) {
  SetTasks({Task("Bridge", 0), Task("Gate", 0)});
  // Both areas wait for the same task, so finishing Bridge makes two of them due at once.
  for (const char* id : {"Map_Area2", "Map_Area3"}) {
    const auto area = std::make_shared<AreaItem>();
    area->id = id;
    area->activeTask = {"Bridge"};
    AreaConfig::Current().itemDic.Set(id, area);
  }
  UISystem::Instance().HideUI(ShowTip("Bridge"));
  Run(1);
  StoryHasShown();
  Run(4);
  EXPECT_EQ(Open(), "") << "The new area was presented although its task isn't finished.";
  User().GetTaskInfo("Bridge")->SetStatus(TaskStatus::Finish, false);
  StoryHasShown();
  // The camera moves to the new area before its panel opens.
  Run(4);
  EXPECT_EQ(Open(), "UIPanel_NewAreaUnlocked");
  EXPECT_TRUE(SaveUtils::GetBool(Consts::SaveKey_Task_Map_Area2_Finished));
  EXPECT_FALSE(SaveUtils::GetBool(Consts::SaveKey_Task_Map_Area3_Finished))
      << "Only the first of the new areas must be presented.";
  Tap("UIPanel_NewAreaUnlocked/btn_close");
  Run(1);
  // With the panel closed, another look must open nothing, neither for Map_Area2 again nor for
  // Map_Area3.
  StoryHasShown();
  Run(4);
  EXPECT_EQ(Open(), "");
}

TEST_F(TaskTipTest, NewAreaNotPresentedBeforeTheGameEndedIsPresentedAtTheNextStart) {
  SetTasks({Task("Garden_Cottage", 0)});
  User().GetTaskInfo("Garden_Cottage")->SetStatus(TaskStatus::Finish, true);
  // The finished task is saved, but the game ends before the panel for the new area has opened.
  // The next start has to find the area from the save alone.
  GameManager::Instance()->SaveData();
  Run(0.1f);
  Kill();
  // Waits up to 20 steps for a panel and stops at the first one, since the start takes time.
  for (int i = 0; i < 20 && Open().empty(); ++i) Run(1);
  EXPECT_EQ(Open(), "UIPanel_NewAreaUnlocked");
}

}  // namespace
}  // namespace tansy
