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

/// What a player can see of the open board and its customers.
struct SeenBoard {
  using ItemRef = std::shared_ptr<MergeItemData>;
  using DefinitionRef = MergeItemDefinition::DefinitionRef;

  static MergeMapData& Board() { return *MergeLevelManager::Instance().CurrentMapData; }
  static std::vector<TaskOrderRef>& Orders() { return TaskOrderSystem::Instance().currentList; }
  static int FreeCells();
  static std::vector<ItemRef> FreeItems();
  static bool IsThere(const MergeRewardItem& need) { return Board().CountItems(need.name) >= need.num; }
  /// Returns how many of this item the customers and the story tasks need.
  static int32_t Wanted(const std::string& name);
  /// Returns the items that open story tasks need. Leaves out tasks for which the player has too few coins.
  static std::vector<MergeRewardItem> NeededNow();
  /// Returns whether the generator gives items that can be merged into `itemName`. With double energy, items
  /// start one level higher (`stepsMore` is 1), which may be too high.
  static bool Gives(const MergeItemDefinition& generator, const std::string& itemName, int32_t stepsMore = 0);
  /// Returns the generator that helps with an affordable story task, or else with the order that takes the
  /// least work. Returns nullptr if none helps.
  static ItemRef MostHelpful(const std::vector<ItemRef>& generators);
  /// Returns the kinds of generators that the player has on the board or in the reward box.
  static std::set<DefinitionRef> Generators();
};

}  // namespace tansy
