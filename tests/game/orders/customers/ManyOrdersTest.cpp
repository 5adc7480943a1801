#include <gmock/gmock.h>

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/orders/customers/TaskOrderFixedDefinition.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

/// Plays for days with the tables that ship with the game.
class ManyOrdersTest : public GameTest {
 protected:
  /// Returns every item that the player can get by merging and from generators. Starts with the items of the
  /// board, the rewards of levels and of fixed orders, and the boxes that customers give.
  static OrderedSet<std::string> ItemsToBeHad() {
    OrderedSet<std::string> items;
    const auto add = [&](const std::string& name) {
      for (const std::string& item : MergeRewardItem::GetPotentialDefinitions(name)) items.Add(item);
    };
    for (const auto& [level, layout] : *MapDefinition::TotalDefinitionsDict)
      for (const auto& [cell, item] : layout.itemDataDict) items.Add(item->PrefabName);
    for (const auto& [level, row] : *MergeLevelDefinition::LevelDefinitionDict)
      for (const MergeRewardItem& reward : row.levelRewardList) add(reward.name);
    for (const auto& [id, row] : *TaskOrderFixedDefinition::TotalDefinitionDict) add(row->rewardItem.name);
    for (const char* const box : {"ToolBox_1", "ToolBox_2"}) items.Add(box);
    for (size_t i = 0; i < items.Count(); ++i) {
      const auto item = MergeItemDefinition::Find(items.EntryAt(i));
      if (!item) continue;
      if (!item->MergeOutputPrefab.empty()) add(item->MergeOutputPrefab);
      if (!item->autoSpawnPrefab.empty()) add(item->autoSpawnPrefab);
      for (const MergeRewardItem& output : item->PondList) add(output.name);
    }
    return items;
  }
  /// Returns the open orders as text, to compare them before a restart and hours later. Leaves out the
  /// special order and the extra rewards of an order rush, because a rush doesn't last until then.
  static std::string OpenOrders() {
    std::vector<TaskOrder> open;
    for (const TaskOrderRef& order : TaskOrderSystem::Instance().currentList) {
      if (order->orderType == TaskOrderType::frenzy) continue;
      open.push_back(*order);
      open.back().timedRewardItems.clear();
    }
    return WriteRecord(open).Text();
  }
  static void Wait(float seconds) {
    for (float waited = 0; waited < seconds; waited += 0.1f) Engine::Step(0.1f);
  }

  void HandIn(const TaskOrderRef& order) {
    const auto board = MergeLevelManager::Instance().CurrentMapData;
    for (const MergeRewardItem& need : order->needItems)
      for (int i = 0; i < need.num; ++i) board->AddToToolsPackList(MergeItemData::Create(need.name, {1, 1}));
    TaskOrderSystem& orders = TaskOrderSystem::Instance();
    Osprey::SystemHostEvent::Instance()->Start(orders.FinishOrder(order, Vec3(0), {}, true));
    Wait(1.8f);
    EXPECT_FALSE(orders.HasTaskOrder(order));
    for (const MergeRewardItem& need : order->needItems)
      EXPECT_EQ(board->CountItems(need.name), 0) << need.name << " was not taken from the board.";
  }
};

TEST_F(ManyOrdersTest, EveryOrderCanBeFilledAndOrdersDontPileUp) {
  const OrderedSet<std::string> items = ItemsToBeHad();
  for (const std::string& item : items) GameManager::Instance()->TryNewDiscoveryItem(item);
  int finished = 0;
  for (int day = 0; day < 8; ++day) {
    MergeLevelManager::Instance().ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main);
    const auto board = MergeLevelManager::Instance().CurrentMapData;
    board->ResetToolsPack();
    for (const auto& [cell, grid] : board->gridDataDict) board->ChangeItemData(cell, nullptr, false);
    TaskOrderSystem& orders = TaskOrderSystem::Instance();
    const auto player = GameManager::Instance()->playerData;
    for (int i = 0; i < 40; ++i) {
      SCOPED_TRACE(Format("day {0}, level {1}, {2}", day, player->CurrentExpLevel, OpenOrders()));
      ASSERT_FALSE(orders.currentList.empty());
      ASSERT_LT(orders.currentList.size(), 12u);
      for (const TaskOrderRef& order : orders.currentList)
        for (const MergeRewardItem& need : order->needItems)
          ASSERT_TRUE(items.Has(need.name)) << need.name << " can't be produced by any generator.";
      const TaskOrderRef order = orders.currentList[Random::Index(orders.currentList.size())];
      if (order->orderType != TaskOrderType::levelUp) {
        HandIn(order);
        ++finished;
      }
      // Add no experience at the last level of the table, since there is no next level.
      if (MergeLevelDefinition::LevelDefinitionDict->Has(player->CurrentExpLevel + 1))
        player->AddExperience(4);
      GameManager::Instance()->CheckExpLevel();
    }
    orders.RefreshOrder();
    EXPECT_LE(orders.currentLevelFinishedList.size(), TaskOrderFixedDefinition::TotalDefinitionDict->Count());
    const std::string open = OpenOrders();
    const std::vector<std::string> fixed = orders.finishedFixedList;
    Restart(7 * 60 * 60);
    // The restart may add an order at the end of the list. If the game finds no items for a new order, it
    // leaves the order out, and tries again at the next start.
    EXPECT_TRUE(OpenOrders().starts_with(open.substr(0, open.size() - 1))) << open << "\n" << OpenOrders();
    EXPECT_EQ(TaskOrderSystem::Instance().finishedFixedList, fixed);
  }
  EXPECT_GT(finished, 250);
}

}  // namespace
}  // namespace tansy
