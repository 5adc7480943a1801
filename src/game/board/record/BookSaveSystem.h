#pragma once

#include <optional>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/board/items/MergeItemTypes.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

class MergeItemChain;

struct BookSaveData {
  std::string prefab;
  MergeItemDiscoveryState state = MergeItemDiscoveryState::NONE;
};

/// The player's progress with each item in the collection book. Each item is saved under its own key.
class BookSaveSystem : public Singleton<BookSaveSystem> {
 public:
  using States = OrderedMap<std::string, MergeItemDiscoveryState>;

  /// Loads the states of all items. The table of items must have been loaded before.
  static void LoadData();
  /// Stores and saves the state `Unlock` or `Discovered` of an item. Ignores the other two states.
  static void SaveData(const std::string& name, MergeItemDiscoveryState state);
  /// Returns `Undiscovered` for an item without a record.
  static MergeItemDiscoveryState StateOf(const std::string& name);

  /// Whether the book shows the chain. The first item of the chain decides.
  static bool HasPlaceFor(const MergeItemChain& chain);
  /// Whether the player can claim a reward in the book for an item of the chain.
  static bool HasNews(const MergeItemChain& chain);
  /// Whether the player can claim a reward in the book for any item.
  static bool HasNews();

  /// Returns all states, as the cloud stores them.
  static States GetSaveDataToFirestore();
  /// Another name for `GetSaveDataToFirestore`. Unused by this game.
  static States GetFirestoreData() { return GetSaveDataToFirestore(); }
  /// Replaces the book with the one from the cloud. nullopt changes nothing.
  static void SetSaveDataFromFirestore(const std::optional<States>& states);
  /// Another name for `SetSaveDataFromFirestore`. Unused by this game.
  static void ResetDataFromFirestore(const std::optional<States>& states) {
    SetSaveDataFromFirestore(states);
  }

  /// Saved progress by the item's template name.
  static inline RunState<OrderedMap<std::string, BookSaveData>> prefabDataDict;
};

}  // namespace tansy
