/*
 * Gathers what an item gives itself into `own`, then what the next item of its chain would add
 * into `next`. The order matters: names from a table are checked against both lists, so `next`
 * gets only names that `own` lacks.
 */
#include "game/board/tips/ItemOutputs.h"

#include <algorithm>

#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"

namespace tansy {

namespace {

bool IsLootTable(const std::string& name) { return name.starts_with("Loot_"); }

bool Holds(const std::vector<std::string>& names, const std::string& name) {
  return std::ranges::find(names, name) != names.end();
}

}  // namespace

ItemOutputs ItemOutputs::Of(const MergeItemDefinition& item) {
  ItemOutputs outputs;
  // The limit counts both lists together: with 10 names in `own`, `next` gets at most 2. A
  // repeated name takes no place.
  const auto addTable = [&outputs](const std::string& table, std::vector<std::string>& list) {
    for (const std::string& name : MergeRewardItem::GetPotentialPrefabs(table))
      if (outputs.own.size() + outputs.next.size() < Most && !Holds(outputs.own, name) &&
          !Holds(outputs.next, name))
        list.push_back(name);
  };

  // The first match wins, so an item with a loot table is not checked for switched ponds or chest
  // amounts.
  if (IsLootTable(item.PondId)) {
    addTable(item.PondId, outputs.own);
  } else if (item.CategoryType == MergeItemCategoryType::modelSwitch) {
    for (const std::string& pond : {item.ModelSwitchPondID1, item.ModelSwitchPondID2})
      addTable(pond, outputs.own);
  } else if (item.SecondCategoryType == MergeItemCategoryType::chest) {
    if (item.GemsAmount_Min > 0) outputs.own.push_back("Gems");
    if (item.EnergyAmount_Min > 0) outputs.own.push_back("Energy");
  }
  // The field holds either the name of a table, which is expanded, or a single template name,
  // which is added as it is.
  if (IsLootTable(item.autoSpawnPrefab))
    addTable(item.autoSpawnPrefab, outputs.own);
  else if (!item.autoSpawnPrefab.empty())
    outputs.own.push_back(item.autoSpawnPrefab);

  const std::shared_ptr<const MergeItemChain> chain = item.ChainObj();
  const auto better = chain ? chain->At(item.ChainPosition + 1) : nullptr;
  if (better && IsLootTable(better->PondId)) addTable(better->PondId, outputs.next);
  std::erase(outputs.own, "");
  std::erase(outputs.next, "");
  return outputs;
}

}  // namespace tansy
