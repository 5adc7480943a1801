/*
 * Plays a dress-up event from its first task to its shop, and checks what happens to its save data
 * when tables vanish, a new run begins or the event type is unknown. Except in the test with the
 * unknown type, the game restarts with the tables below, the story task Garden_Gate is finished,
 * and Wake() reads the tables and refreshes the town. The tests then act through the panels or the
 * manager and compare the open tasks, the event's coins and the wallet. The managers are
 * singletons, so progress made by one step is the starting point of the next.
 */
#include <gmock/gmock.h>

#include "engine/play/TextCheck.h"
#include "engine/ui/controls/Button.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/events/SleepingEventsTest.h"
#include "game/events/dress_up/DressUpActiveConfig.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/events/dress_up/UIPanel_DressUpActiveTask.h"
#include "game/events/dress_up/UI_DressUpActiveTask_Item.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/lists/UIPanel_AllTask.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

// Task 2001 belongs to another activity type than the event, but its Next leads to the two
// christmas tasks 2002 and 2003. The offset " +00:00" stands only after the event's own opening
// and closing times, and the test of the next year searches for it.
const std::string Tables = R"({
  "FestivalActivitiesConfig": [{"ID": "1", "ActiveName": "christmas", "ActiveUnlock": "Garden_Gate",
    "ActiveOpenTime": "2024-01-01 00:00:00 +00:00", "ActiveCloseTime": "2099-01-01 00:00:00 +00:00",
    "ActiveTitle": "Map/Board", "ActiveDes": "Map/Board", "CountRate": "2", "TaskRate": "1;2",
    "TaskRateReward": "ToolBox_1;Joker", "ExchangeRate": "1", "ExchangeReward": "Splitter",
    "Giftbag1": "7", "PushTimeMin1": "2024-01-01 00:00:00", "PushTimeMax1": "2099-01-01 00:00:00"}],
  "FestivalActivitiesTask": [
    {"ActivityType": "SpurLine2", "ID": "2001", "Aim1": "A_a1,1", "Aim2": "", "Reward1": "coins,20", "Reward2": "",
     "Next": "2002;2003"},
    {"ActivityType": "christmas", "ID": "2002", "Aim1": "A_a2,1", "Aim2": "", "Reward1": "coins,20", "Reward2": "ToolBox_1,1",
     "Next": ""},
    {"ActivityType": "christmas", "ID": "2003", "Aim1": "A_b1,1", "Aim2": "", "Reward1": "gems,1", "Reward2": "",
     "Next": ""}],
  "FestivalActivitiesExchange": [
    {"ActivityType": "christmas", "AreaId": "Map_Area1", "PrefabName": "Dress_Garden_Gate_1", "Cost": "100"}]})";

class DressUpEventTest : public SleepingEventsTest {
 protected:
  static DressUpActiveManager& Event() { return DressUpActiveManager::Instance(); }
  /// Reads the tables of the event. The game itself never does, because they don't ship yet.
  static void Wake() {
    // The tables come first, because the refresh that follows is where the tests expect the
    // event's state to change. Call Wake() again after the story task is finished.
    DressUpActiveConfig::Init();
    Town().RefreshGiftIcon();
  }
  static std::vector<std::string> Won() {
    // A town that has won nothing may have no entry for the main board. The empty list then makes
    // the matcher fail with a readable message instead of reading through null.
    const auto* const box =
        RewardBoxManager::Instance().GetSaveDataToFirestore().Find(MergeLevelManager::MapName_Main);
    return box ? *box : std::vector<std::string>();
  }
  /// Completes the first task in the list. Tasks that can be completed are at the top.
  void CompleteFirst(const UIPanel_DressUpActiveTask& panel) {
    // The rows are looked up on each call, so two calls on the same panel complete two tasks. The
    // list must have at least one row.
    Tap(panel.taskGrid->Object().AllInChildren<UI_DressUpActiveTask_Item>()[0]->btn_Complete->Object());
    Run(1);
  }
};

TEST_F(DressUpEventTest, EventCanBePlayedToItsEndAndIsOffWithoutTables) {
  RestartWith(Tables);
  Wake();
  // The tables and dates already allow the event here, so the unfinished story task is what keeps
  // it closed.
  EXPECT_FALSE(Event().IsActive) << "The event is open although its story task isn't finished.";
  GameManager::Instance()->User->GetTaskInfo("Garden_Gate")->SetStatus(TaskStatus::Finish, true);
  Wake();
  EXPECT_THAT(Event().GetNowTaskList(), ElementsAre("2001"));
  EXPECT_FALSE(IsOnMap("BTN_DressUpActive"));

  // The wallet is compared by difference, because a new game already holds money. The 40 coins
  // below are 20 from task 2001 and 20 from 2002, and the gem comes from 2003.
  const int32_t gems = Currencies::Gems(), coins = Currencies::Coins();
  Put("A_a1", 1);
  auto panel = Show<UIPanel_DressUpActiveTask>();
  CompleteFirst(*panel);
  EXPECT_TRUE(IsOnMap("BTN_DressUpActive"));
  EXPECT_TRUE(IsOnMap("BTN_DressUpActiveGift"));
  EXPECT_THAT(Event().GetNowTaskList(), ElementsAre("2002", "2003"));
  // Counted before one more is added. Task 2002 takes one A_a2, so the count must return to this
  // number, which shows that the task was paid exactly once.
  const int32_t ownBulbs = Board().CountItems("A_a2");
  Put("A_a2", 1);
  Put("A_b1", 1);
  panel = Show<UIPanel_DressUpActiveTask>();
  EXPECT_THAT(TextCheck::FindProblemsInAllLanguages(panel->Object()), IsEmpty());
  CompleteFirst(*panel);
  CompleteFirst(*panel);
  EXPECT_THAT(Event().GetNowTaskList(), IsEmpty());
  EXPECT_EQ(Currencies::Coins() - coins, 40);
  EXPECT_EQ(Currencies::Gems() - gems, 1);
  EXPECT_EQ(Board().CountItems("A_a2"), ownBulbs);
  // ToolBox_1 appears twice because it is both a reward in TaskRateReward and the second reward of
  // task 2002.
  EXPECT_THAT(Won(), ElementsAre("ToolBox_1", "Joker", "ToolBox_1"));

  // The dress costs 100. The first tap on the button leaves 150 - 100 = 50, and the second must
  // neither buy again nor push the coins below zero.
  Event().AddCoin(150, "test");
  UISystem::Instance().HideAllUI();
  Run(1);
  Tap("BTN_DressUpActive");
  Run(1);
  EXPECT_THAT(TextCheck::FindProblemsInAllLanguages(*Object("UIPanel_DressUpActiveMain_Christmas")),
              IsEmpty());
  const Ref<SceneObject> buy = Object("UI_DressUpActiveShopItem/btn_Buy");
  Tap(*buy);
  Tap(*buy);
  EXPECT_TRUE(DressupSystem::Instance().IsOwnDress("Garden_Gate", 1));
  EXPECT_EQ(Event().AllCoin, 50);
  EXPECT_THAT(Won(), ElementsAre("ToolBox_1", "Joker", "ToolBox_1", "Splitter"));

  // Without tables the event is off, but its save data must pass through loading and saving
  // unchanged. Otherwise the 50 coins would be lost before the tables return.
  const std::string saved = Event().GetSaveDataToFirestore().Text();
  RestartWithout();
  Town().RefreshGiftIcon();
  EXPECT_FALSE(IsOnMap("BTN_DressUpActive"));
  EXPECT_FALSE(IsOnMap("BTN_DressUpActiveGift"));
  EXPECT_FALSE(Event().IsActive);
  // The list of all tasks must also open while the event has no tables.
  Show<UIPanel_AllTask>();
  Event().SetSaveDataFromFirestore(Json::Parse(saved));
  EXPECT_EQ(Event().GetSaveDataToFirestore().Text(), saved);
  // An update adds the event's tables again.
  RestartWith(Tables);
  Wake();
  EXPECT_TRUE(IsOnMap("BTN_DressUpActive"));
  EXPECT_EQ(Event().AllCoin, 50);
}

TEST_F(DressUpEventTest, SideBoardWithoutTheItemsPaysForNoTask) {
  RestartWith(Tables);
  GameManager::Instance()->User->GetTaskInfo("Garden_Gate")->SetStatus(TaskStatus::Finish, true);
  Wake();
  // Completes 2001 directly, without its item, to get to the tasks 2002 and 2003 quickly.
  GameManager::Instance()->User->CompleteTask(Event().NowOpenTask.front(), Vec3(0));
  Put("A_a2", 1);
  // Counted after the extra item was added, so the end of the test expects one less than this.
  const int32_t bulbs = Board().CountItems("A_a2");
  // A board with a single cell and no items. While it is the current board, it can't pay for a
  // task, although the main board could.
  MapDefinition cave;
  cave.LevelName = "Cave";
  cave.gridDataDict[{1, 1}].GridPos = {1, 1};
  MergeLevelManager& boards = MergeLevelManager::Instance();
  boards.totalMapDataDict.Set(cave.LevelName, std::make_shared<MergeMapData>(cave));
  boards.ChangeMergeLevelByLevelType(cave.LevelName);

  // This tap only switches to the main board and must leave both tasks open. The same tap from the
  // main board then completes 2002 and takes one item.
  CompleteFirst(*Show<UIPanel_DressUpActiveTask>());
  EXPECT_THAT(Event().GetNowTaskList(), ElementsAre("2002", "2003"));
  EXPECT_EQ(boards.CurrentMapData->LevelName, MergeLevelManager::MapName_Main)
      << "The player must be led to the board that has the items.";
  CompleteFirst(*Show<UIPanel_DressUpActiveTask>());
  EXPECT_THAT(Event().GetNowTaskList(), ElementsAre("2003"));
  EXPECT_EQ(Board().CountItems("A_a2"), bulbs - 1);
}

TEST_F(DressUpEventTest, EndedEventStartsAnewInTheNextYear) {
  const auto restartInYears = [this](const std::string& from, const std::string& to) {
    std::string tables = Tables;
    // Each pass overwrites the four digits of a year. Because the search text ends in " +", it
    // matches the opening and closing times, not the push times, which have no offset.
    for (const auto& [usual, year] :
         {std::pair("2024-01-01 00:00:00 +", from), {"2099-01-01 00:00:00 +", to}})
      tables.replace(tables.find(usual), 4, year);
    RestartWith(tables);
    Wake();
  };
  restartInYears("2024", "2026");
  GameManager::Instance()->User->GetTaskInfo("Garden_Gate")->SetStatus(TaskStatus::Finish, true);
  Wake();
  GameManager::Instance()->User->CompleteTask(Event().NowOpenTask.front(), Vec3(0));
  Event().AddCoin(50, "test");
  // Must hold before going on, or the check for a reset below would pass without proving anything.
  ASSERT_TRUE(Event().IsReached());

  restartInYears("2027", "2029");
  EXPECT_FALSE(Event().IsActive);
  EXPECT_FALSE(Event().IsReached());
  // Moves on by 1095 days, so that a game played in the middle of 2025 continues in the middle of
  // 2028, within the second run. The tasks must begin again at 2001, and the 50 coins of the first
  // run must be gone.
  Restart(3 * 365 * 24 * 60 * 60.0);
  Wake();
  EXPECT_TRUE(Event().IsActive);
  EXPECT_THAT(Event().GetNowTaskList(), ElementsAre("2001"));
  EXPECT_EQ(Event().AllCoin, 0);
}

TEST_F(DressUpEventTest, EventWithoutAReadableOpeningTimeStaysClosed) {
  std::string tables = Tables;
  // Replaces the first date in the tables, which is ActiveOpenTime. The story task is finished
  // below, so only the unreadable time can keep the event closed.
  tables.replace(tables.find("2024-01-01"), 10, "1st January");
  RestartWith(tables);
  GameManager::Instance()->User->GetTaskInfo("Garden_Gate")->SetStatus(TaskStatus::Finish, true);
  Wake();
  EXPECT_FALSE(Event().IsActive);
}

TEST_F(DressUpEventTest, EventOfALaterVersionIsKeptButInactive) {
  Json later = Event().GetSaveDataToFirestore();
  // No tables are loaded here, so nothing describes this type. Neither the refresh nor the restart
  // may clear or rewrite the data, which is compared as a whole.
  later.Set("activeType", "easter");
  later.Set("allCoin", 70);
  Event().SetSaveDataFromFirestore(later);
  Town().RefreshGiftIcon();
  Restart();
  EXPECT_FALSE(Event().IsActive);
  EXPECT_EQ(Event().GetSaveDataToFirestore(), later);
}

TEST_F(DressUpEventTest, TownWithoutTheFollowingTasksGetsThem) {
  RestartWith(Tables);
  GameManager::Instance()->User->GetTaskInfo("Garden_Gate")->SetStatus(TaskStatus::Finish, true);
  Wake();
  Json town = Event().GetSaveDataToFirestore();
  // Marks the first task as done while the saved list doesn't have its followers yet. Loading must
  // add them from the Next column of 2001.
  town.Set("preTaskComplete", "True");
  Event().SetSaveDataFromFirestore(town);
  EXPECT_THAT(Event().GetNowTaskList(), ElementsAre("2002", "2003"));
}

}  // namespace
}  // namespace tansy
