// The part of `TaskOrderSystem` that chooses new orders.

#include "game/orders/customers/TaskOrderSystem.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "base/Numbers.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/orders/customers/RandomOrderDefinition.h"
#include "game/orders/customers/TaskOrderFixedDefinition.h"
#include "game/orders/customers/TimedOrderDefinition.h"

namespace tansy {

namespace {

// `GetRandomNPC` draws from these names, and `IsCustomer` accepts no others.
const std::vector<std::string> Customers = {"Figure_Man1", "Figure_Man2", "Figure_Man3",
                                            "Figure_Man5", "Figure_Man6", "Figure_Man7",
                                            "Figure_Man8", "Figure_Man9", "Figure_Man10"};

/// A box of tools that an order can pay as its reward. An order pays about one box for every `score` points
/// of its needed items. The points of an item are its `taskScoreBase`.
struct ToolBox {
  // The name of the item that is paid as the reward.
  const char* name;
  int32_t score;
};
constexpr ToolBox ToolBoxes[] = {{"ToolBox_1", 200}, {"ToolBox_2", 400}};
// With the boxes above, the needed items of a tool order are thus aimed at between 200 and 1200
// points.
constexpr int32_t MostBoxes = 3;

// Adds up the worth of all needed items at the player's current level. Items that aren't in the
// tables and counts below 1 add nothing.
int32_t CoinsFor(const std::vector<MergeRewardItem>& needs) {
  int32_t coins = 0;
  for (const MergeRewardItem& need : needs)
    if (const auto item = MergeItemDefinition::Find(need.name); item && need.num > 0)
      coins += need.num * TaskOrderSystem::CoinsForOne(*item);
  return coins;
}

// Tests the condition of a fixed order. `finished` holds the ids of finished fixed orders, but not
// of those that can come again, since `FinishOrder` doesn't record them.
bool IsMet(const TaskOrderFixedDefinition& order, const std::vector<std::string>& finished) {
  const std::string& target = order.conditionsTarget1;
  if (order.conditionsName1.empty()) return true;
  if (order.conditionsName1 == "OrderComplete") return std::ranges::find(finished, target) != finished.end();
  if (order.conditionsName1 == "Level") {
    int32_t level = 0;
    // A target that isn't a number never counts as met.
    return TryParseInt32(target, level) && TaskOrderSystem::CurrentLevel() >= level;
  }
  if (order.IsForAThing()) {
    const auto item = MergeRewardItem::Parse(target);
    // Asks for at least one item, even if the target gives a smaller number.
    return item && MergeLevelManager::Instance().ReturnItemNumByPrefabName(
                       item->name, MergeLevelManager::MapName_Main) >= std::max(1, item->num);
  }
  // An unknown condition is never met, as the message in `LoadBaseData` says.
  return false;
}

/// Whether the generator gives the item itself, or a lower item of its chain that can be merged into it.
bool CanFeed(const MergeItemDefinition& generator, const MergeItemDefinition& item) {
  std::vector<MergeRewardItem> pond = generator.PondList;
  // A generator without a pond may still spawn a single kind of item by itself, which is treated
  // as a pond with one entry.
  if (pond.empty() && !generator.autoSpawnPrefab.empty()) pond = {{generator.autoSpawnPrefab, 1, ""}};
  return std::ranges::any_of(MergeRewardItem::GetPotentialDefinitionsWithRange(pond),
                             [&](const auto& output) {
                               const auto given = MergeItemDefinition::Find(output.name);
                               // Merging only leads up the chain. An output at position 2 can
                               // become the item at position 5, but not the one at position 1.
                               // Outputs that can come out zero times at most don't count.
                               return output.most >= 1 && given && given->ChainID() == item.ChainID() &&
                                      item.ChainPosition >= given->ChainPosition;
                             });
}

/// An order that is made up at random instead of read from a table. `needs` is empty if no suitable items
/// were found.
struct MadeUpOrder {
  std::vector<MergeRewardItem> needs;
  MergeRewardItem reward;
};

MadeUpOrder DrawCoinOrder(const TaskOrderSystem::ItemList& fresh, const TaskOrderSystem::ItemList& used) {
  MadeUpOrder order;
  for (const auto& item : TaskOrderSystem::GetRandomElements(fresh, used, Random::Int(1, 2)))
    order.needs.push_back({item->PrefabName, 1, ""});
  order.reward = {"Coins", CoinsFor(order.needs), ""};
  return order;
}

// Chooses the reward first and then one or two items that are worth about as much. For two boxes
// of 200 points, `worth` is 400, so the first item must have about 280 to 520 points. With 400 or
// more, it is enough alone. With 300, a second item of at most about 220 points joins it, which
// keeps the sum within the upper limit. If either item can't be found, the result has no needs and
// `MakeUpOrders` skips it.
MadeUpOrder DrawToolOrder(const TaskOrderSystem::ItemList& fresh, const TaskOrderSystem::ItemList& used) {
  const ToolBox& box = ToolBoxes[Random::Index(std::size(ToolBoxes))];
  const int32_t boxes = Random::Int(1, MostBoxes), worth = boxes * box.score;
  const float most = static_cast<float>(worth) * 1.3f;
  const auto first = TaskOrderSystem::RandomOneElement(fresh, used, static_cast<float>(worth) * 0.7f, most);
  if (!first) return {};
  MadeUpOrder order{{{first->PrefabName, 1, ""}}, {box.name, boxes, ""}};
  if (first->taskScoreBase >= worth) return order;
  const auto second = TaskOrderSystem::GetMaxTaskScoreElement(
      fresh, used, most - static_cast<float>(first->taskScoreBase), first);
  if (!second) return {};
  order.needs.push_back({second->PrefabName, 1, ""});
  return order;
}

}  // namespace

// Appends an order at the player's current level and returns it, so that the caller can set
// further fields. It neither saves nor updates the cards; `RefreshOrder` saves once after all
// additions. The reference stays valid when `currentList` grows, because the list holds shared
// pointers.
TaskOrder& TaskOrderSystem::AddOrder(TaskOrderType type, std::vector<MergeRewardItem> needs,
                                     MergeRewardItem reward, std::string row) {
  // Customers who already wait are avoided. The set is rebuilt for each order, so `GetRandomNPC`
  // needn't add its choice to it.
  OrderedSet<std::string> present;
  for (const TaskOrderRef& order : currentList) present.Add(order->figure_npc);
  const auto order = std::make_shared<TaskOrder>(CurrentLevel());
  order->orderType = type;
  order->needItems = std::move(needs);
  order->rewardItem = std::move(reward);
  order->itemTaskID = std::move(row);
  order->figure_npc = GetRandomNPC(present, false);
  currentList.push_back(order);
  return *order;
}

// Brings the list of open orders up to date after a finished order, a rush or a new day. The check
// for an empty list has to follow all steps that add or drop orders, and saving comes last to
// include the changed rewards.
void TaskOrderSystem::RefreshOrder() {
  if (const auto* const level = MergeLevelDefinition::LevelDefinitionDict->Find(CurrentLevel()))
    AddMissingOrders(*level);
  AddFixedOrders();
  // Takes the drawn order out of `frenzyOrderDef`, so that the next refresh doesn't add it again.
  // Its rewards go into `timedRewardItems` and the normal reward stays empty, since `PayOf` pays
  // it only while the rush is running.
  if (const TimedOrderRef special = std::exchange(frenzyOrderDef, nullptr))
    AddOrder(TaskOrderType::frenzy, special->needItems, {}, special->id).timedRewardItems =
        special->rewardItems;
  DropUnfillable();

  // If there are no orders, adds one that only announces new orders for the next level. It is removed as soon
  // as there are others.
  if (currentList.empty()) AddOrder(TaskOrderType::levelUp, {}, {});
  const auto isForLevel = [](const TaskOrderRef& order) {
    return order->orderType == TaskOrderType::levelUp;
  };
  // The size check keeps the announcing order while it is the only one.
  const bool isReplaced = currentList.size() > 1 && std::erase_if(currentList, isForLevel) > 0;

  const bool isRush = GetFrenzyOrderState() == FrenzyOrderState::InProgress;
  for (const TaskOrderRef& order : currentList) {
    // The extra rewards of a special order come from its table row and must not be replaced by a
    // box.
    if (order->orderType == TaskOrderType::frenzy) continue;
    // Outside a rush, old boxes are removed. During one, each order without extra rewards gets a
    // box that matches its difficulty. Only the name of the box is stored; `PayOf` draws the
    // content when the order is finished, and only if the rush is of the kind that pays boxes.
    if (!isRush)
      order->timedRewardItems.clear();
    else if (order->timedRewardItems.empty())
      order->timedRewardItems = {{GetFrenzyExtraRewardName(order->difficulty), 1, ""}};
  }
  SaveData();
  if (isReplaced) ShowOrders();
}

// Fills up the coin and tool orders to the numbers that the level asks for. The list of coin
// orders by difficulty decides for both types: if it is empty, they are made up from items,
// otherwise they are drawn from the table "RandomOrder".
void TaskOrderSystem::AddMissingOrders(const MergeLevelDefinition& level) {
  // The numbers by difficulty take precedence over the total. With {2, 1, 0} and two open orders
  // of the type, one is missing. Too many open orders give 0, not a negative number.
  const auto missing = [this](TaskOrderType type, const std::vector<int32_t>& ofEachDifficulty, int32_t all) {
    const int32_t wanted =
        ofEachDifficulty.empty() ? all : std::accumulate(ofEachDifficulty.begin(), ofEachDifficulty.end(), 0);
    const auto open = std::ranges::count(currentList, type, &TaskOrder::orderType);
    return std::max(wanted - static_cast<int32_t>(open), 0);
  };
  const int32_t coinOrders =
      missing(TaskOrderType::TaskCoins, level.coin_num_difficults, level.order_coin_num);
  const int32_t toolOrders = missing(TaskOrderType::Items, level.tool_num_difficults, level.order_tool_num);
  if (level.coin_num_difficults.empty()) return MakeUpOrders(coinOrders, toolOrders);

  std::vector<RandomOrderRef> rows;
  if (coinOrders > 0) rows = GetRandomOrderList(TaskOrderType::TaskCoins, level.coin_num_difficults);
  if (toolOrders > 0)
    std::ranges::copy(GetRandomOrderList(TaskOrderType::Items, level.tool_num_difficults),
                      std::back_inserter(rows));
  for (const RandomOrderRef& row : rows)
    AddOrder(row->taskOrderType, row->needItems, row->rewardItem, row->id).difficulty = row->difficulty;
}

// Draws table rows for the missing orders of one type. The index in `difficultyList` is the
// difficulty, and the value is how many such orders should be open. The rows are only returned;
// `AddMissingOrders` adds them.
std::vector<TaskOrderSystem::RandomOrderRef> TaskOrderSystem::GetRandomOrderList(
    TaskOrderType orderType, const std::vector<int32_t>& difficultyList) const {
  const std::vector<RandomOrderRef>* const rows =
      RandomOrderDefinition::orderListByLevelDic->Find(CurrentLevel());
  if (!rows) return {};
  // A row is ruled out while its order is open, and also after it was finished, for as long as
  // `FinishOrder` keeps it in `currentLevelFinishedList`.
  const auto isHad = [this](const std::string& id) {
    return std::ranges::find(currentList, id, &TaskOrder::itemTaskID) != currentList.end() ||
           std::ranges::find(currentLevelFinishedList, id, &TaskOrder::itemTaskID) !=
               currentLevelFinishedList.end();
  };
  std::vector<RandomOrderRef> drawn;
  for (int32_t difficulty = 0; difficulty < std::ssize(difficultyList); ++difficulty) {
    std::vector<RandomOrderRef> pool;
    for (const RandomOrderRef& row : *rows)
      if (row->taskOrderType == orderType && row->difficulty == difficulty && !isHad(row->id) &&
          TaskOrder::CanBeFilled(row->needItems))
        pool.push_back(row);
    const auto open = std::ranges::count_if(currentList, [&](const TaskOrderRef& order) {
      return order->orderType == orderType && order->difficulty == difficulty;
    });
    // Open orders of the same difficulty count, so 2 wanted and 1 open lead to one draw. If more
    // are open than wanted, the loop doesn't run.
    for (auto missing = difficultyList[static_cast<size_t>(difficulty)] - open; missing > 0; --missing) {
      const RandomOrderRef row = DrawByWeight(pool);
      // The pool is used up, so fewer rows than wanted are returned.
      if (!row) break;
      // Keeps the same row from being drawn twice in this call, since `isHad` doesn't know about
      // `drawn`.
      std::erase(pool, row);
      drawn.push_back(row);
    }
  }
  return drawn;
}

// Makes up the given numbers of orders from items that the player can get at this level. Fewer are
// added if no suitable items are found.
void TaskOrderSystem::MakeUpOrders(int32_t coinOrders, int32_t toolOrders) {
  if (coinOrders + toolOrders < 1) return;
  OrderedSet<std::string> chainsInUse;
  for (const TaskOrderRef& order : currentList)
    for (const MergeRewardItem& need : order->needItems)
      if (const ItemRef item = MergeItemDefinition::Find(need.name)) chainsInUse.Add(item->ChainID());
  // `fresh` contains items from chains that no open order needs, `used` all others. New orders ask for items
  // from `fresh` first.
  ItemList fresh, used;
  for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict)
    if (CheckTaskOrderCanRandom(item)) (chainsInUse.Has(item->ChainID()) ? used : fresh).push_back(item);
  if (fresh.empty() && used.empty()) return;

  while (coinOrders + toolOrders > 0) {
    // Mixes both types at random in proportion to what is left. With 2 coin orders and 1 tool
    // order, two of the three possible numbers give a coin order. A type with none left can't be
    // chosen.
    const bool isForCoins = Random::Int(1, coinOrders + toolOrders) <= coinOrders;
    // Counts down even if the draw below finds no items; otherwise, the loop might never end.
    --(isForCoins ? coinOrders : toolOrders);
    const MadeUpOrder order = isForCoins ? DrawCoinOrder(fresh, used) : DrawToolOrder(fresh, used);
    if (!order.needs.empty())
      AddOrder(isForCoins ? TaskOrderType::TaskCoins : TaskOrderType::Items, order.needs, order.reward);
  }
}

// Each level above the first adds 5% of the base score, and the sum of these additions is rounded
// up. A score of 50 at level 4 gives 50 + ceil(7.5) = 58. `CoinsFor` multiplies this rounded value
// by the number of items.
int32_t TaskOrderSystem::CoinsForOne(const MergeItemDefinition& item) {
  const auto score = static_cast<float>(item.taskScoreBase);
  const auto levelsUp = static_cast<float>(CurrentLevel() - 1);
  return item.taskScoreBase + static_cast<int32_t>(std::ceil(score * 0.05f * levelsUp));
}

// Whether a made-up order may ask for the item. The level must lie within the item's range, both
// ends included. If the item names origins, at least one generator from their chains must be
// unlocked and able to feed it.
bool TaskOrderSystem::CheckTaskOrderCanRandom(const ItemRef& definition) {
  if (!definition || CurrentLevel() < definition->taskLevelStart || CurrentLevel() > definition->taskLevelEnd)
    return false;
  if (definition->originList.empty()) return true;
  return std::ranges::any_of(definition->originList, [&](const std::string& name) {
    const ItemRef origin = MergeItemDefinition::Find(name);
    const auto chain = origin ? origin->ChainObj() : nullptr;
    return chain && std::ranges::any_of(chain->Chain, [&](const ItemRef& generator) {
             return generator && generator->m_discoveryState() >= MergeItemDiscoveryState::Unlock &&
                    CanFeed(*generator, *definition);
           });
  });
}

// Draws an item whose score lies between the two limits, both included. The lists are filtered as
// copies, because the caller uses the full ones again for the second item.
TaskOrderSystem::ItemRef TaskOrderSystem::RandomOneElement(const ItemList& firstList,
                                                           const ItemList& secondList, float minTaskScore,
                                                           float maxTaskScore) {
  const auto fitting = [&](ItemList list) {
    std::erase_if(list, [&](const ItemRef& item) {
      const auto score = static_cast<float>(item->taskScoreBase);
      return score < minTaskScore || score > maxTaskScore;
    });
    return list;
  };
  return GetRandomElement(fitting(firstList), fitting(secondList));
}

// Draws among the items with the highest score that is still within `maxTaskScore`, without
// `exclude`. Each list is reduced separately, so the best of the first list may score lower than
// the best of the second.
TaskOrderSystem::ItemRef TaskOrderSystem::GetMaxTaskScoreElement(const ItemList& firstList,
                                                                 const ItemList& secondList,
                                                                 float maxTaskScore, const ItemRef& exclude) {
  const auto highest = [&](const ItemList& list) {
    ItemList best;
    int32_t score = 0;
    for (const ItemRef& item : list) {
      if (item == exclude || item->taskScoreBase < score ||
          static_cast<float>(item->taskScoreBase) > maxTaskScore)
        continue;
      // A higher score discards the items found so far, while an equal one joins them. For 30, 50,
      // 40, 50 and a limit of 60, both items with 50 remain.
      if (item->taskScoreBase > score) best.clear();
      score = item->taskScoreBase;
      best.push_back(item);
    }
    return best;
  };
  return GetRandomElement(highest(firstList), highest(secondList));
}

// Adds every fixed order whose condition is met, unless it is already open or recorded as
// finished. Orders that can come again are never recorded, so they return once the earlier one is
// no longer open.
void TaskOrderSystem::AddFixedOrders() {
  for (const auto& [id, row] : *TaskOrderFixedDefinition::TotalDefinitionDict) {
    if (std::ranges::find(finishedFixedList, id) != finishedFixedList.end() ||
        std::ranges::find(currentList, id, &TaskOrder::itemTaskID) != currentList.end() ||
        !IsMet(*row, finishedFixedList))
      continue;
    TaskOrder& order = AddOrder(TaskOrderType::LevelFixed, row->needItems, row->rewardItem, id);
    // Replaces the placeholder from the table with real coins. The amount depends on the player's
    // level at this moment and stays fixed afterwards.
    if (row->IsForAThing() && order.rewardItem.name == "calc")
      order.rewardItem = {"Coins", CoinsFor(order.needItems), ""};
  }
}

std::string TaskOrderSystem::GetRandomNPC(OrderedSet<std::string>& exclude, bool addlist) {
  std::vector<std::string> free = Customers;
  std::erase_if(free, [&](const std::string& customer) { return exclude.Has(customer); });
  // If every customer is excluded, `free` is empty and the choice falls back to all of them, so a
  // customer may then appear twice.
  const std::string customer = GetRandomElement(free, Customers);
  if (addlist) exclude.Add(customer);
  return customer;
}

bool TaskOrderSystem::IsCustomer(const std::string& name) {
  return std::ranges::find(Customers, name) != Customers.end();
}

}  // namespace tansy
