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

/// What a player sees of the open board and its customers.
struct SeenBoard {
  using ItemRef = std::shared_ptr<MergeItemData>;
  using DefinitionRef = MergeItemDefinition::DefinitionRef;

  static MergeMapData& Board() { return *MergeLevelManager::Instance().CurrentMapData; }
  static std::vector<TaskOrderRef>& Orders() { return TaskOrderSystem::Instance().currentList; }
  static int FreeCells();
  static std::vector<ItemRef> FreeItems();
  static bool IsThere(const MergeRewardItem& need) { return Board().CountItems(need.name) >= need.num; }
  /// Returns how many of this item the customers and the town want.
  static int32_t Wanted(const std::string& name);
  /// Returns the items that the open story tasks need whose coins are there.
  static std::vector<MergeRewardItem> NeededNow();
  /// Whether the generator gives items that merge into this one. With double energy each item comes one step
  /// further (`stepsMore` is 1), which may be too far.
  static bool Gives(const MergeItemDefinition& generator, const std::string& itemName, int32_t stepsMore = 0);
  /// Returns the generator that helps with the affordable story tasks, or else with the order that takes the
  /// least work; nullptr if none of them helps.
  static ItemRef MostHelpful(const std::vector<ItemRef>& generators);
  /// Returns the player's generators, with those that wait in the reward box.
  static std::set<DefinitionRef> Generators();
};

}  // namespace tansy
