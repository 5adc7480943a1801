/*
 * Plays scenes with customer orders on a merge board, where orders appear by level, by condition
 * or by chance, take items from the player and pay for them. The tests fill the definition tables,
 * call RefreshOrder to bring the order list up to date, hand orders in, and then compare the
 * currencies, the items and the list. Handing in starts a routine on the host that needs game time
 * to finish. The tables and the order system are reached through static access, so the fixture
 * resets them for each test. Rushes, which add extra rewards or a special order for a while,
 * follow the server's clock, and the tests set that clock themselves.
 */
#include <gmock/gmock.h>

#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/rules/RulesTest.h"
#include "game/orders/customers/RandomOrderDefinition.h"
#include "game/orders/customers/TaskOrderFixedDefinition.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/orders/customers/TimedOrderDefinition.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;
using ::testing::AllOf;
using ::testing::Each;
using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::SizeIs;
using ::testing::UnorderedElementsAre;

/// Empties the tables of orders. Orders that are made up at random only ask for eggs, unless a test adds
/// other items.
class TaskOrderSystemTest : public RulesTest {
 protected:
  using State = TaskOrderSystem::FrenzyOrderState;

  // GoogleTest builds a new fixture for each test, so this runs before each of them. The blank
  // record goes in before LoadData, which must not overwrite a record that has already been set;
  // RestoredOrdersAreNotOverwritten relies on the same rule.
  TaskOrderSystemTest() {
    MergeLevelDefinition::LevelDefinitionDict->Clear();
    TaskOrderFixedDefinition::TotalDefinitionDict->Clear();
    RandomOrderDefinition::orderListByLevelDic->Clear();
    TimedOrderDefinition::TimedOrderListByLevelDic->Clear();
    // The score and the level range from 1 to 99 are what let orders ask for eggs at the levels
    // used here. With a score of 12, one egg is expected to bring 15 coins.
    Define("Egg", [](MergeItemDefinition& egg) {
      egg.locKey_Chain = "Eggs";
      egg.ChainPosition = 1;
      egg.taskScoreBase = 12;
      egg.taskLevelStart = 1;
      egg.taskLevelEnd = 99;
    });
    // As an extra reward this box is worth one coin, so an order for 30 coins that carries it pays
    // 31.
    Define("SpecialOrders_Box1", [](MergeItemDefinition& box) { box.PondId = "coins"; });
    orders.SetLocalData(CustomJSONObject::CreateDict());
    orders.LoadData();
    // A rush needs both this switch and a high enough level. With 1 as the lowest level, the
    // player can get one from the start.
    orders.frenzyOpen_Remote = true;
    orders.frenzyOpenLv_Remote = 1;
  }

  static void SetLevel(int32_t level) { GameManager::Instance()->playerData->CurrentExpLevel = level; }
  // The table was cleared, so the first access to a level creates its row. The key doesn't fill
  // the row's own level field, which is why it is set here as well. The reference lets a test
  // change the stored row directly.
  static MergeLevelDefinition& LevelRow(int32_t level) {
    MergeLevelDefinition& row = (*MergeLevelDefinition::LevelDefinitionDict)[level];
    row.level = level;
    return row;
  }
  // Each fixed order asks for a single Stone, so one Stone on the board is enough to complete it.
  // The condition is a pair of a kind and a target, such as "Object" and "W1,1". An empty pair
  // means that the order comes without a condition.
  static void AddFixed(const std::string& id, const std::string& condition, const std::string& target,
                       const MergeRewardItem& reward = {"coins", 5, ""}) {
    TaskOrderFixedDefinition row;
    row.id = id;
    row.needItems = {{"Stone", 1, ""}};
    row.rewardItem = reward;
    row.conditionsName1 = condition;
    row.conditionsTarget1 = target;
    TaskOrderFixedDefinition::TotalDefinitionDict->Set(id, std::make_shared<TaskOrderFixedDefinition>(row));
  }
  // Puts an order straight into the list, past the tables and the conditions that RefreshOrder
  // applies. The caller and the list share the same object, so a test can later ask HasTaskOrder
  // about it or see rewards that the system attaches to it.
  TaskOrderRef Add(std::vector<MergeRewardItem> needs, int32_t coins) {
    const auto order = std::make_shared<TaskOrder>(TaskOrderSystem::CurrentLevel());
    order->needItems = std::move(needs);
    order->rewardItem = {"Coins", coins, ""};
    orders.currentList.push_back(order);
    return order;
  }
  // FinishOrder only does its work once the host runs it, and two seconds are enough for its
  // animation to end. An order whose items are missing stays in the list, so a test may also call
  // this to check a refusal.
  void HandIn(const TaskOrderRef& order) {
    Osprey::SystemHostEvent::Instance()->Start(orders.FinishOrder(order, Vec3(0), {}, true));
    Run(2);
  }
  // Keeps the order of the list. Tests compare with ElementsAre where the sequence is fixed and
  // with UnorderedElementsAre where chance decides it.
  std::vector<std::string> Rows() const {
    std::vector<std::string> rows;
    for (const TaskOrderRef& order : orders.currentList) rows.push_back(order->itemTaskID);
    return rows;
  }
  // Sets the clock through the parser for the time server's answer, so ServerUtcNow follows it.
  // The doubled braces are escapes, and the parsed text looks like {"result":"ok","value":1000}
  // for a time one second after the epoch.
  static void SetTime(const DateTime& time) {
    TimerSystem::ParseServerUtc(Format("{{\"result\":\"ok\",\"value\":{0}}}", time.UnixMilliseconds()));
  }
  // Kind 1 brings the special order in frenzyOrderDef, and kind 2 adds a box to the orders. The
  // rush has to be stored before RefreshOrder, which brings the orders in line with it. For kind
  // 1, frenzyOrderDef must be set before this call.
  void BeginRush(int32_t kind, int32_t seconds) {
    orders.frenzyDataStruct = {TimerSystem::ServerUtcNow(), seconds, kind};
    orders.AddTimerToRefresh();
    orders.RefreshOrder();
  }

  TaskOrderSystem& orders = TaskOrderSystem::Instance();
};

// The third field of each item is empty and must leave no key behind, while orderType is written
// although it is 0. The comparison is by text, so the sequence of the keys counts too.
TEST_F(TaskOrderSystemTest, OrderIsSavedWithoutItsEmptyFields) {
  TaskOrder order(3);
  order.needItems = {{"Egg", 2, ""}};
  order.rewardItem = {"Coins", 5, ""};
  order.figure_npc = "Figure_Man1";
  EXPECT_EQ(WriteRecord(order).Text(),
            R"({"level":3,"orderType":0,"needItems":[{"name":"Egg","num":2}],)"
            R"("rewardItem":{"name":"Coins","num":5},"figure_npc":"Figure_Man1"})");
}

TEST_F(TaskOrderSystemTest, OrdersAreAddedUntilTheLevelsCountIsReached) {
  SetLevel(5);
  LevelRow(5).order_coin_num = 3;
  orders.RefreshOrder();
  // A set drops repeated names, so a count of 3 for three orders means that no customer appears
  // twice.
  const auto customers = [&] {
    OrderedSet<std::string> names;
    for (const TaskOrderRef& order : orders.currentList) names.Add(order->figure_npc);
    return names.Count();
  };
  ASSERT_THAT(orders.currentList, SizeIs(3));
  EXPECT_EQ(customers(), 3u);
  for (const TaskOrderRef& order : orders.currentList) {
    EXPECT_THAT(order->needItems, ElementsAre(MergeRewardItem{"Egg", 1, ""}));
    EXPECT_EQ(order->rewardItem, (MergeRewardItem{"Coins", 15, ""}));
  }
  // The copy holds the same order objects. Comparing the lists compares these references, so
  // replacing an order by an equal new one would fail as well.
  const auto before = orders.currentList;
  orders.RefreshOrder();
  EXPECT_EQ(orders.currentList, before);
}

TEST_F(TaskOrderSystemTest, LevelWithDifficultiesOnlyBringsItsOwnRowsAndEachOnce) {
  // The counts are per difficulty: two orders of difficulty 0, one of difficulty 1 and none of
  // difficulty 2. Level 2 gets the same counts but no rows, which the end of the test needs.
  for (const int32_t level : {1, 2}) LevelRow(level).coin_num_difficults = {2, 1, 0};
  const auto addRow = [](const std::string& id, int32_t difficulty, int32_t weight,
                         const std::string& thing = "Stone") {
    RandomOrderDefinition row;
    row.id = id;
    row.needItems = {{thing, 1, ""}};
    row.rewardItem = {"coins", 5, ""};
    row.difficulty = difficulty;
    row.weight = weight;
    (*RandomOrderDefinition::orderListByLevelDic)[1].push_back(std::make_shared<RandomOrderDefinition>(row));
  };
  addRow("easy 1", 0, 5);
  addRow("easy 2", 0, 1);
  // A weight of 0 rules a row out. The row after it has by far the greatest weight but asks for an
  // item that isn't defined, so it must not be drawn either. That leaves exactly two easy rows for
  // the two easy places.
  addRow("never", 0, 0);
  addRow("for what there isn't", 0, 1000, "?");
  addRow("middle", 1, 1);
  addRow("hard", 2, 1);
  orders.RefreshOrder();
  EXPECT_THAT(Rows(), UnorderedElementsAre("easy 1", "easy 2", "middle"));

  // One Stone for each of the three orders. Rows that were handed in must not come back, so the
  // list ends with the level-up order, which also ends the loop.
  for (int i = 0; i < 3; ++i) Put("Stone", {i + 1, 1});
  while (orders.currentList[0]->orderType != TaskOrderType::levelUp) HandIn(orders.currentList[0]);
  EXPECT_THAT(orders.currentList, SizeIs(1)) << "Only the order for the next level must be left.";

  SetLevel(2);
  // The level-up order from level 1 would otherwise still be first in the list and make the check
  // below pass by itself.
  orders.currentList.clear();
  orders.RefreshOrder();
  EXPECT_EQ(orders.currentList[0]->orderType, TaskOrderType::levelUp)
      << "The level has no rows, and must not use those of another level.";
}

// The target "W1,1" asks for one W1. The condition decides only whether an order may come; once it
// is in the list, losing the item must not remove it.
TEST_F(TaskOrderSystemTest, CustomersForAnItemComeWhileItIsThereAndStay) {
  AddFixed("order_auto_fan", "Object", "W1,1");
  AddFixed("greeting", "Object", "W1,1");
  Put("W3", {1, 1});
  orders.RefreshOrder();
  EXPECT_EQ(orders.currentList[0]->orderType, TaskOrderType::levelUp)
      << "A higher item of the same chain must not count.";
  Put("W1", {2, 1});
  orders.RefreshOrder();
  EXPECT_THAT(Rows(), ElementsAre("order_auto_fan", "greeting"));
  // Takes the W1 off the board again by putting nothing in its cell.
  Board().ChangeItemData({2, 1}, nullptr, true);
  orders.RefreshOrder();
  EXPECT_THAT(Rows(), ElementsAre("order_auto_fan", "greeting"));
}

TEST_F(TaskOrderSystemTest, FixedOrdersComeWhenTheirConditionHolds) {
  AddFixed("always", "", "");
  AddFixed("after the first", "OrderComplete", "always");
  AddFixed("from level 4", "Level", "4");
  // The reward "calc" stands for a price worked out from the needed items. The order needs a
  // Stone, which has no score, so the reward becomes 0 Coins.
  AddFixed("with two eggs", "Object", "Egg,2", {"calc", 0, ""});
  // The prefix order_auto_ marks an order that may come again after it was completed. The others
  // come once.
  AddFixed("order_auto_1", "OrderComplete", "always");
  // A condition of an unknown kind must count as not met, so this order never shows up in the
  // lists below.
  AddFixed("nobody knows", "Moon", "full");
  orders.RefreshOrder();
  EXPECT_THAT(Rows(), ElementsAre("always"));
  Put("Stone", {1, 1});
  HandIn(orders.currentList[0]);
  EXPECT_THAT(Rows(), ElementsAre("after the first", "order_auto_1"));
  Put("Stone", {1, 1});
  // Index 1 is the repeated order. Its return puts it back in the same place, behind the order
  // that is still open.
  HandIn(orders.currentList[1]);
  EXPECT_THAT(Rows(), ElementsAre("after the first", "order_auto_1"))
      << "A repeated order must come again after it was completed.";

  // Level 4 and two eggs meet the two remaining conditions at the same time, and the new orders
  // are added behind those already there.
  SetLevel(4);
  Put("Egg", {2, 2});
  Put("Egg", {3, 2});
  orders.RefreshOrder();
  EXPECT_THAT(Rows(), ElementsAre("after the first", "order_auto_1", "from level 4", "with two eggs"));
  EXPECT_EQ(orders.currentList.back()->rewardItem, (MergeRewardItem{"Coins", 0, ""}))
      << "An order for items without a score must pay nothing.";
}

TEST_F(TaskOrderSystemTest, WithoutOrdersALevelUpOrderWaits) {
  // Level 1 gets no order count, so there is nothing to offer but the level-up order. Its 10
  // experience points are what the player needs to reach level 2, where two ordinary orders are
  // due.
  LevelRow(1).AllExp = 10;
  LevelRow(2).order_coin_num = 2;
  orders.RefreshOrder();
  ASSERT_THAT(orders.currentList, SizeIs(1));
  const TaskOrderRef waiting = orders.currentList[0];
  EXPECT_EQ(waiting->orderType, TaskOrderType::levelUp);
  HandIn(waiting);
  EXPECT_TRUE(orders.HasTaskOrder(waiting)) << "The order must stay, because it can't be handed in.";

  // CheckExpLevel has to swap the orders by itself; the test doesn't call RefreshOrder after it.
  GameManager::Instance()->playerData->AddExperience(10);
  GameManager::Instance()->CheckExpLevel();
  EXPECT_THAT(orders.currentList, SizeIs(2));
  EXPECT_FALSE(orders.HasTaskOrder(waiting));
}

TEST_F(TaskOrderSystemTest, OrderPaysOnceAndOnlyForItsItems) {
  const int coins = Currencies::Coins();
  const TaskOrderRef order = Add({{"Egg", 2, ""}}, 30);
  // One egg is too few for an order of two, so the first attempt must neither pay nor remove the
  // order.
  Put("Egg", {1, 1});
  HandIn(order);
  EXPECT_EQ(Currencies::Coins(), coins);
  EXPECT_TRUE(orders.HasTaskOrder(order));

  // The egg in the bag counts as well. Together with the one on the board and the two below, the
  // player has four.
  Board().AddToStorePackList(MergeItemData::Create("Egg", {1, 1}));
  // There are enough eggs to complete the order twice.
  for (const int x : {2, 3}) Put("Egg", {x, 1});
  // No time runs between this start and the check, so the coins must arrive in the routine's first
  // step.
  Osprey::SystemHostEvent::Instance()->Start(orders.FinishOrder(order, Vec3(0), {}, true));
  EXPECT_EQ(Currencies::Coins(), coins + 30)
      << "The order must pay as soon as it takes the items, since the game may end during the animation.";
  // Hands the same order in again while the first routine is still under way. Two eggs must be
  // left over, which shows that only one set was taken.
  HandIn(order);
  EXPECT_EQ(Currencies::Coins(), coins + 30);
  EXPECT_EQ(Board().CountItems("Egg"), 2);
  EXPECT_FALSE(orders.HasTaskOrder(order));
}

TEST_F(TaskOrderSystemTest, TipJarAddsABoxToEachOrder) {
  Define("Jar", [](MergeItemDefinition& jar) {
    jar.CategoryType = Category::giftbuff;
    jar.dieEndTime = 60;
  });
  Put("Jar", {4, 3});
  // Has the rules look for the jar on the board, so that the order below is handed in with the
  // buff active.
  rules->CheckHasExtraOrderRewardBuff();
  const int coins = Currencies::Coins();
  Put("Egg", {1, 1});
  HandIn(Add({{"Egg", 1, ""}}, 30));
  EXPECT_EQ(Currencies::Coins(), coins + 31);
}

TEST_F(TaskOrderSystemTest, CellsShowHowCompleteTheirOrdersAre) {
  // The state starts as None and is passed by reference, so a cell for which the system sets
  // nothing reads as None.
  const auto state = [&](Cell cell) {
    TaskOrderState found = TaskOrderState::None;
    orders.CheckTaskOrderFinishState(cell, found);
    return found;
  };
  const ItemRef egg = Put("Egg", {1, 1});
  Put("Stone", {2, 1});
  Put("W1", {3, 1});
  EXPECT_EQ(state({1, 1}), TaskOrderState::None);
  // There is an egg but no W2, so the egg's order can be completed only in part.
  Add({{"Egg", 1, ""}, {"W2", 1, ""}}, 1);
  EXPECT_EQ(state({1, 1}), TaskOrderState::PartlyComplete);
  // The egg now belongs to two orders, and the better state wins: this one is complete, although
  // the first still lacks its W2.
  Add({{"Egg", 1, ""}, {"Stone", 1, ""}}, 1);
  EXPECT_EQ(state({1, 1}), TaskOrderState::Completed);
  EXPECT_EQ(state({2, 1}), TaskOrderState::Completed);
  EXPECT_EQ(state({3, 1}), TaskOrderState::None);
  EXPECT_EQ(state({4, 3}), TaskOrderState::None) << "An empty cell must have no state.";
  // Without the Stone the second order is incomplete again, and both orders leave the egg at
  // PartlyComplete.
  Board().ChangeItemData({2, 1}, nullptr, true);
  EXPECT_EQ(state({1, 1}), TaskOrderState::PartlyComplete);
  Board().AddToStorePackList(MergeItemData::Create("W2", {1, 1}));
  EXPECT_EQ(state({1, 1}), TaskOrderState::Completed) << "Items in the bag must count, too.";
  // A locked item can't be handed in, so it must not be marked although its order was complete a
  // moment ago.
  egg->IsLocked = true;
  EXPECT_EQ(state({1, 1}), TaskOrderState::None);
}

TEST_F(TaskOrderSystemTest, RushAddsABoxToEveryOrder) {
  SetTime(DateTime(2025, 3, 1, 23, 30));
  const TaskOrderRef first = Add({{"Egg", 1, ""}}, 30), second = Add({{"Egg", 1, ""}}, 30);
  // At 23:30 a rush of 3600 seconds would last until 00:30, but it is cut off at midnight.
  BeginRush(2, 3600);
  EXPECT_EQ(orders.FreanzyOrderLeftTime(), DateTime(2025, 3, 2)) << "The rush must end at midnight.";
  EXPECT_THAT(first->timedRewardItems, ElementsAre(MergeRewardItem{"SpecialOrders_Box1", 1, ""}));
  // A rush is running already, so this call must leave its start time alone.
  orders.RefreshOrderFrenzy();
  EXPECT_EQ(orders.frenzyDataStruct.startTime, DateTime(2025, 3, 1, 23, 30))
      << "A second rush started on the same day.";

  const int coins = Currencies::Coins();
  Put("Egg", {1, 1});
  HandIn(first);
  EXPECT_EQ(Currencies::Coins(), coins + 31);

  // The player's level only matters when the game starts, not at midnight.
  orders.frenzyOpenLv_Remote = 99;
  // Chance decides whether a midnight brings a rush, so up to 19 of them are tried, from March 2
  // to March 20. The short run after each clock change lets the midnight timer fire.
  int day = 1;
  do {
    SetTime(DateTime(2025, 3, ++day));
    Run(0.2f);
  } while (day < 20 && orders.GetFrenzyOrderState() == State::CanStart);
  EXPECT_EQ(orders.GetFrenzyOrderState(), State::InProgress)
      << "No rush has started at any of these midnights.";
  // Two hours after midnight the rush must be over, and the order that was never handed in must
  // have lost its box.
  SetTime(DateTime(2025, 3, day, 2));
  Run(0.2f);
  EXPECT_THAT(second->timedRewardItems, IsEmpty());
  // Without a stored rush nothing but the player's level stands in the way of a new one. Unlike
  // the midnight timer, RefreshOrderFrenzy must respect the limit of 99.
  orders.frenzyDataStruct = {};
  orders.RefreshOrderFrenzy();
  EXPECT_EQ(orders.GetFrenzyOrderState(), State::CanStart)
      << "A rush started although the player's level is too low.";
}

TEST_F(TaskOrderSystemTest, DoubleMidnightTimerKeepsTheNewOrder) {
  TimedOrderDefinition row;
  row.id = "feast";
  row.needItems = {{"Stone", 1, ""}};
  row.duration = 600;
  row.weight = 1;
  (*TimedOrderDefinition::TimedOrderListByLevelDic)[1] = {std::make_shared<TimedOrderDefinition>(row)};
  SetTime(DateTime(2025, 3, 1, 12));
  for (int day = 2; day < 20 && orders.frenzyDataStruct.orderType != 1; ++day) {
    // Two timers wait for the same midnight. The second must not throw out the special order that
    // the first has brought. The loop goes on until chance picks a rush of kind 1.
    for (int i = 0; i < 2; ++i) orders.AddTimerToRefresh();
    SetTime(DateTime(2025, 3, day));
    Run(0.2f);
  }
  EXPECT_THAT(Rows(), ElementsAre("feast"));
}

TEST_F(TaskOrderSystemTest, SpecialOrderEndsWithItsRush) {
  TimedOrderDefinition row;
  row.id = "feast";
  row.needItems = {{"Stone", 1, ""}};
  row.rewardItems = {{"coins", 50, ""}, {"gems", 2, ""}};
  row.duration = 600;
  SetTime(DateTime(2025, 3, 1, 12));
  // The first pass hands the order in during the rush and gets both rewards. The second does so
  // too late and must keep its Stone.
  for (const bool isHandedIn : {true, false}) {
    const int coins = Currencies::Coins(), gems = Currencies::Gems();
    orders.frenzyOrderDef = std::make_shared<TimedOrderDefinition>(row);
    BeginRush(1, row.duration);
    ASSERT_THAT(Rows(), ElementsAre("feast"));
    Put("Stone", {1, 1});
    const TaskOrderRef order = orders.currentList[0];
    if (!isHandedIn) {
      // The rush lasts 600 seconds, so 601 is just past its end.
      SetTime(TimerSystem::ServerUtcNow().AddSeconds(601));
      Run(0.2f);
    }
    HandIn(order);
    EXPECT_EQ(Currencies::Coins() - coins, isHandedIn ? 50 : 0);
    EXPECT_EQ(Currencies::Gems() - gems, isHandedIn ? 2 : 0);
    EXPECT_EQ(Board().CountItems("Stone"), isHandedIn ? 0 : 1);
    EXPECT_FALSE(orders.HasTaskOrder(order));
  }
}

TEST_F(TaskOrderSystemTest, SpecialOrdersAlternate) {
  std::vector<TaskOrderSystem::TimedOrderRef> rows;
  for (const char* const id : {"a", "b", "c"}) {
    TimedOrderDefinition row;
    row.id = id;
    row.weight = 1;
    rows.push_back(std::make_shared<TimedOrderDefinition>(row));
  }
  // Lists an id that none of the rows has. It must not shorten or upset the cycle.
  orders.eliminateFrenzyOrderList = {"of another level"};
  // Within three draws each row must come exactly once before one repeats. Several cycles make it
  // unlikely that chance alone passes the test.
  for (int cycle = 0; cycle < 5; ++cycle) {
    std::vector<std::string> drawn;
    for (int day = 0; day < 3; ++day) drawn.push_back(orders.RandomFrenzyOrder(rows)->id);
    EXPECT_THAT(drawn, UnorderedElementsAre("a", "b", "c"));
  }
}

TEST_F(TaskOrderSystemTest, UnreadableAndImpossibleOrdersAreDropped) {
  const CustomJSONObject good = orders.GetLocalData();
  CustomJSONObject broken = CustomJSONObject::CreateDict();
  // Of the three orders one has no list of needs and one asks for an unknown item, so only the
  // order for an egg survives. The list of finished orders lacks its closing bracket and must be
  // read as empty, with an error.
  broken.Set(
      "TaskOrder_Current",
      R"([{"needItems":null},{"needItems":[{"name":"Egg","num":1}]},{"needItems":[{"name":"?","num":1}]}])");
  broken.Set("TaskOrder_FinishedFixed", "[\"order_1\"");
  ExpectError("TaskOrder_FinishedFixed can't be read");
  orders.SetLocalData(broken);
  EXPECT_THAT(orders.currentList, SizeIs(1));
  EXPECT_THAT(orders.finishedFixedList, IsEmpty());
  EXPECT_EQ(orders.GetFrenzyOrderState(), State::CanStart);
  // The earlier record has no orders, so restoring it must also clear the order that was just
  // read.
  orders.SetLocalData(good);
  EXPECT_THAT(orders.currentList, IsEmpty());
}

TEST_F(TaskOrderSystemTest, RestoredOrdersAreNotOverwritten) {
  Add({{"Egg", 1, ""}}, 7);
  BeginRush(2, 3600);
  orders.SaveData();
  const CustomJSONObject record = orders.GetLocalData();
  // Emptying the list makes sure that the order found below comes from the record. Its reward of 7
  // coins identifies it after RefreshOrder and LoadData have both had a chance to replace it.
  orders.currentList.clear();
  orders.SetLocalData(record);
  orders.RefreshOrder();
  orders.LoadData();
  ASSERT_THAT(orders.currentList, SizeIs(1));
  EXPECT_EQ(orders.currentList[0]->rewardItem.num, 7);
  EXPECT_EQ(orders.GetFrenzyOrderState(), State::InProgress);
}

}  // namespace
}  // namespace tansy
