#include "game/orders/SeenBoard.h"

#include <algorithm>

#include "game/board/rewards/RewardBoxManager.h"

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
  for (const TaskOrderRef& order : Orders())
    for (const MergeRewardItem& need : order->needItems)
      if (need.name == name) count += need.num;
  return count;
}

bool SeenBoard::Gives(const MergeItemDefinition& generator, const std::string& itemName) {
  const DefinitionRef item = MergeItemDefinition::Find(itemName);
  const auto outputs = MergeRewardItem::GetPotentialDefinitionsWithRange(generator.PondList);
  return std::ranges::any_of(outputs, [&](const auto& output) {
    const DefinitionRef given = MergeItemDefinition::Find(output.name);
    return given && given->ChainID() == item->ChainID() && given->ChainPosition <= item->ChainPosition;
  });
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
