#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/board/items/MergeItemTypes.h"

namespace tansy {

/// How far the player has got with each item in the collection book. Every item is saved
/// under a key of its own.
class BookSaveSystem {
 public:
  /// Needs the items' table.
  static void LoadData();
  /// Keeps and saves that an item was met or claimed; anything less is ignored.
  static void SaveData(const std::string& name, MergeItemDiscoveryState state);
  /// `Undiscovered` for an item that nothing is known of.
  static MergeItemDiscoveryState StateOf(const std::string& name);

 private:
  static inline RunState<OrderedMap<std::string, MergeItemDiscoveryState>> prefabDataDict;
};

}  // namespace tansy
