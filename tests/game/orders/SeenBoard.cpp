/*
 * Answers questions about the open board, its orders and the story tasks by reading the live game
 * state on each call, so an answer can be outdated after the next move. The choice of a generator
 * brings the other answers together: it takes the needs that aren't met yet, matches them with
 * generator outputs by merge chain, and turns to customer orders only if the story tasks give no
 * result.
 */
#include "game/orders/SeenBoard.h"

#include <algorithm>
#include <iterator>

#include "game/board/items/MergeTwoSystem.h"
#include "game/board/items/Wisher.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskNeeds.h"

namespace tansy {

int SeenBoard::FreeCells() {
  return static_cast<int>(Board().gridDataDict.Count() - Board().itemDataDict.Count());
}

std::vector<SeenBoard::ItemRef> SeenBoard::FreeItems() {
  std::vector<ItemRef> items;
  for (const auto& [cell, item] : Board().itemDataDict)
    if (item->IsFree()) items.push_back(item);
  return items;
}

int32_t SeenBoard::Wanted(const std::string& name) {
  int32_t count = 0;
  // Needs add up over wishers and orders, and items already on the board aren't subtracted. Two
  // orders for 1 and 3 of an item add 4.
  for (const Wisher& one : AddWisher::All()) count += one.needs(name, Board().LevelName);
  for (const TaskOrderRef& order : Orders())
    for (const MergeRewardItem& need : order->needItems)
      if (need.name == name) count += need.num;
  return count;
}

std::vector<MergeRewardItem> SeenBoard::NeededNow() {
  std::vector<MergeRewardItem> things;
  for (const std::string& id : GameManager::Instance()->User->GetTasks(TaskStatus::Active)) {
    const auto task = TaskConfig::Current().GetItem(id);
    if (Currencies::CanAfford(CurrencyID::Coins, task->needCoins))
      std::ranges::copy(task->needItemList(), std::back_inserter(things));
  }
  return things;
}

bool SeenBoard::Gives(const MergeItemDefinition& generator, const std::string& itemName, int32_t stepsMore) {
  const DefinitionRef item = MergeItemDefinition::Find(itemName);
  const auto outputs = MergeRewardItem::GetPotentialDefinitionsWithRange(generator.PondList);
  return std::ranges::any_of(outputs, [&](const auto& output) {
    const DefinitionRef given = MergeItemDefinition::Find(output.name);
    // Merging only moves up a chain, so an output must not start above the wanted item. With
    // `stepsMore` at 1, an output at position 3 serves an item at position 4, but not one at
    // position 3.
    return given && given->ChainID() == item->ChainID() &&
           given->ChainPosition + stepsMore <= item->ChainPosition;
  });
}

SeenBoard::ItemRef SeenBoard::MostHelpful(const std::vector<ItemRef>& generators) {
  ItemRef best;
  int32_t least = 0;
  const int32_t stepsMore = MergeTwoSystem::DoubleEnergyType() ? 1 : 0;
  const auto consider = [&](const std::vector<MergeRewardItem>& needs) {
    int32_t work = 0;
    ItemRef helps;
    for (const MergeRewardItem& need : needs) {
      if (IsThere(need)) continue;
      // Each level doubles the work: a missing item of level 5 adds 32, one of level 3 adds 8.
      // Needs that no generator here can serve count too, but `need.num` doesn't.
      work += 1 << MergeItemDefinition::Find(need.name)->Level;
      for (const ItemRef& generator : generators)
        if (Gives(*generator->Definition, need.name, stepsMore)) helps = generator;
    }
    // On equal work the earlier list wins, so the result follows the order of the customers.
    if (!helps || (best && work >= least)) return;
    best = helps;
    least = work;
  };
  consider(NeededNow());
  if (!best)
    for (const TaskOrderRef& order : Orders()) consider(order->needItems);
  return best;
}

std::set<SeenBoard::DefinitionRef> SeenBoard::Generators() {
  std::set<DefinitionRef> owned;
  for (const ItemRef& item : FreeItems()) owned.insert(item->Definition);
  for (const std::string& name : RewardBoxManager::Instance().rewardItemDic[Board().LevelName])
    owned.insert(MergeItemDefinition::Find(name));
  std::erase_if(owned, [](const DefinitionRef& item) {
    return item->CategoryType != MergeItemCategoryType::container;
  });
  return owned;
}

}  // namespace tansy
