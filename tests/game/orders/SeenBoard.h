#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/orders/customers/TaskOrderSystem.h"

namespace tansy {

/// What those who play see of the open board and its customers.
struct SeenBoard {
  using ItemRef = std::shared_ptr<MergeItemData>;
  using DefinitionRef = MergeItemDefinition::DefinitionRef;

  static MergeMapData& Board() { return *MergeLevelManager::Instance().CurrentMapData; }
  static std::vector<TaskOrderRef>& Orders() { return TaskOrderSystem::Instance().currentList; }
  static int FreeCells();
  static std::vector<ItemRef> FreeItems();
  static bool IsThere(const MergeRewardItem& need) { return Board().CountItems(need.name) >= need.num; }
  /// By customers and by the town.
  static int32_t Wanted(const std::string& name);
  /// The things of the open tasks that have their coins already.
  static std::vector<MergeRewardItem> NeededNow();
  /// With double energy each thing comes one step further, which may be one too many.
  static bool Gives(const MergeItemDefinition& generator, const std::string& itemName, int32_t stepsMore = 0);
  /// Of these generators one for what the town only lacks things for, and else for the customer who can be
  /// served with the least work. None when nobody wants anything of them.
  static ItemRef MostHelpful(const std::vector<ItemRef>& generators);
  /// Those that wait in the reward box too.
  static std::set<DefinitionRef> Generators();
};

}  // namespace tansy
