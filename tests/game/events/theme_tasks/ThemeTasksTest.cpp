/*
 * Plays a theme, a timed chain of tasks whose points lead to stage rewards, and checks how it
 * ends, starts over and survives missing tables. The tests restart the game with the tables below
 * and call Wake(), without which the theme stays closed. Items put into the bag of the main board
 * pay for tasks, which are completed through the panel or directly in the manager. The manager
 * holds the open tasks, the points and the finish time, and its save data carries them across
 * restarts.
 */
#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "engine/play/TextCheck.h"
#include "engine/ui/controls/Button.h"
#include "game/economy/gifts/ActivePackageManager.h"
#include "game/events/SleepingEventsTest.h"
#include "game/events/activities/ActivityDefinition.h"
#include "game/events/dress_up/PreviewDressUp.h"
#include "game/events/theme_tasks/ThemeTaskManager.h"
#include "game/events/theme_tasks/UIPanel_ThemeTask.h"
#include "game/events/theme_tasks/UI_ThemeTask_Item.h"
#include "game/events/theme_tasks/UI_ThemeTask_StageReward.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

// The Winter row ended in 2024, so Spring is the one that runs. Its tasks give 20 and 10 points
// and so reach the marks at 20 and 30, which pay 5 and 10 gems. Task 10001 names 10002 twice as
// its follower, but that must open only once.
const std::string Tables = R"({
  "ActivityCount": [
    {"ActivityType": "ThemeTask", "ID": "0", "Type": "Winter;general", "unlock": "",
     "ActiveOpenTimeMin": "2023-01-01 00:00:00", "ActiveOpenTimeMax": "2024-01-01 00:00:00"},
    {"ActivityType": "ThemeTask", "ID": "1", "Type": "Spring;general", "unlock": "",
     "ActiveOpenTimeMin": "2024-01-01 00:00:00", "ActiveOpenTimeMax": "2099-01-01 00:00:00", "TriggerGift": "1"}],
  "ThemeTaskConfig": [{"ActiveName": "Spring", "ActiveType": "general", "ActiveTime": "86400", "Rate": "20;30",
    "ActiveTitle": "Map/Board", "RateReward": "gems,5;gems,10"},
    {"ActiveName": "Spring", "ActiveType": "exchange", "ActiveTime": "86400"}],
  "Spring": {"Sheet1": {
    "10001": {"Aim1": "A_a1,2", "Aim2": "", "Next": "10002;10002", "Rate": "20", "FixReward": "coins,5",
              "generalReward": "energy,5"},
    "10002": {"Aim1": "A_a2,1", "Aim2": "A_b1,1", "Next": "", "Rate": "10", "FixReward": "",
              "generalReward": "coins,5"}}}})";

class ThemeTasksTest : public SleepingEventsTest {
 protected:
  static ThemeTaskManager& Event() { return ThemeTaskManager::Current(); }
  static std::vector<std::string> OpenTasks() {
    std::vector<std::string> ids;
    for (const auto& task : Event().NowOpenThemeTask) ids.push_back(task->id);
    return ids;
  }
  static bool HasPacks() {
    return ActivePackageManager::Instance().ChickActivePackage(ActivePackageManager::ActiveType::ThemeTask);
  }
  /// Reads the tables of the themes. The game itself never does, because they don't ship yet.
  void Wake() {
    // The definitions must be in place before the town is refreshed, since the refresh puts the
    // button on the map.
    ThemeTaskConfig::Current().Init();
    Town().RefreshGiftIcon();
  }
  // Collects the rows as they are now. Call it again after a task is completed instead of keeping
  // the result.
  static std::vector<Ref<UI_ThemeTask_Item>> Rows(const UIPanel_ThemeTask& panel) {
    return panel.taskGrid->Object().AllInChildren<UI_ThemeTask_Item>();
  }
};

TEST_F(ThemeTasksTest, ThemeCanBePlayedToItsEndAndIsOffWithoutTables) {
  RestartWith(Tables);
  EXPECT_FALSE(IsOnMap("BTN_ThemeTask"))
      << "The button is shown although the tables of the themes were not read.";
  Wake();
  EXPECT_TRUE(IsOnMap("BTN_ThemeTask"));
  EXPECT_THAT(OpenTasks(), ElementsAre("10001"));

  const int32_t gems = Currencies::Gems(), coins = Currencies::Coins();
  Put("A_a1", 2);
  EXPECT_TRUE(Event().IsShowThemeTaskRedPoint());
  auto panel = Show<UIPanel_ThemeTask>();
  EXPECT_TRUE(Object("UI_ThemeTask_StageReward")->Get<UI_ThemeTask_StageReward>()->item.Icon())
      << "The mark must show the icon of the gems.";
  EXPECT_THAT(TextCheck::FindProblemsInAllLanguages(panel->Object()), IsEmpty());
  Tap(Rows(*panel)[0]->btn_Complete->Object());
  // Taps again before any time has passed. A second payment would show as 10 coins instead of 5.
  Tap(Rows(*panel)[0]->btn_Complete->Object());
  EXPECT_EQ(Currencies::Gems() - gems, 5);
  EXPECT_EQ(Currencies::Coins() - coins, 5);
  // If the game is killed before the next task was shown, the task is open after the next start.
  Kill();
  Wake();
  EXPECT_THAT(OpenTasks(), ElementsAre("10002"));
  EXPECT_TRUE(HasPacks());
  Put("A_a2", 1);
  Put("A_b1", 1);
  panel = Show<UIPanel_ThemeTask>();
  Tap(Rows(*panel)[0]->btn_Complete->Object());
  Run(1);
  // The first mark paid 5 gems before the kill. The second task raises the points from 20 to 30,
  // and the second mark adds 10.
  EXPECT_EQ(Currencies::Gems() - gems, 15);
  EXPECT_TRUE(panel->CompleteGo->ActiveSelf());
  // Mark the first tutorials as finished. The back key doesn't work before that.
  Osprey::SaveData::SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2, true);
  PreviewDressUp::ShowInTown("Dress_Garden_Gate_1");
  Run(1);
  EXPECT_FALSE(panel) << "The panel must close, because it would cover the decoration.";
  EXPECT_TRUE(Town().IsDecorating());
  // Going back must leave decorating without bringing the closed panel up again.
  Input::PressBack();
  Run(1);
  EXPECT_FALSE(Town().IsDecorating());
  EXPECT_FALSE(UISystem::Instance().HasUI());
  EXPECT_THAT(OpenTasks(), IsEmpty());

  // Kept to show that a game without the tables neither clears nor rewrites the progress.
  const std::string saved = Event().GetSaveDataToFirestore();
  RestartWithout();
  Town().RefreshGiftIcon();
  EXPECT_FALSE(IsOnMap("BTN_ThemeTask"));
  EXPECT_FALSE(Event().IsActive);
  EXPECT_FALSE(Event().IsShowThemeTaskRedPoint());
  EXPECT_EQ(Event().GetSaveDataToFirestore(), saved);
  // An update adds the tables of the themes again.
  RestartWith(Tables);
  // The tables are there again but haven't been read, so the theme has to stay closed until
  // Wake(). After that, the 30 points must be back.
  EXPECT_FALSE(Event().GetIsOpenThemeTask());
  Wake();
  EXPECT_TRUE(Event().IsActive);
  EXPECT_EQ(Event().CompeleteTaskPointCount, 30);
}

TEST_F(ThemeTasksTest, ThemeThatCantStartBlocksLaterOnes) {
  std::string tables = Tables;
  // Turns the Winter row into a Spring theme of the type "exchange".
  tables.replace(tables.find("Winter;general"), 14, "Spring;exchange");
  // The first match is the end of that same row, which now lasts until 2099. Both rows cover the
  // present, and the second could start, but the first one comes earlier and must hold it back.
  tables.replace(tables.find("2024-01-01"), 4, "2099");
  RestartWith(tables);
  Wake();
  EXPECT_FALSE(Event().IsActive) << "The first theme needs the dress-up event, which isn't open.";
}

TEST_F(ThemeTasksTest, EndedThemeStartsOverWhileItsDaysLast) {
  RestartWith(Tables);
  Wake();
  // Completes 10001, which gives 20 points and opens 10002. The copy taken next holds this state
  // for the end of the test.
  Event().CompleteTask(Event().NowOpenThemeTask.front());
  const std::string halfway = Event().GetSaveDataToFirestore();
  const auto panel = Show<UIPanel_ThemeTask>();
  // Ends the theme at once. Its row in ActivityCount runs until 2099, so within two seconds it
  // must start again with 10001 and no points.
  Event().FinishTime = DateTime::Min;
  EXPECT_FALSE(Event().GetIsOpenThemeTask());
  EXPECT_FALSE(HasPacks());
  Run(2);
  EXPECT_TRUE(panel) << "The panel of an ended theme must stay open.";
  EXPECT_TRUE(Event().GetIsOpenThemeTask());
  EXPECT_THAT(OpenTasks(), ElementsAre("10001"));
  EXPECT_EQ(Event().CompeleteTaskPointCount, 0);

  // Leaves 10002 waiting to be shown in the new round. Loading the older save must drop this
  // waiting task along with the rest of the round.
  Event().CompleteTask(Event().NowOpenThemeTask.front());
  Event().SetSaveDataFromFirestore(halfway);
  // A save without content must be ignored and leave the one loaded before it in place.
  Event().SetSaveDataFromFirestore("[]");
  EXPECT_THAT(OpenTasks(), ElementsAre("10002"));
  EXPECT_THAT(Event().AddTaskList, IsEmpty())
      << "New tasks of the replaced game are still waiting to be shown.";
  EXPECT_EQ(Event().CompeleteTaskPointCount, 20);
}

}  // namespace
}  // namespace tansy
