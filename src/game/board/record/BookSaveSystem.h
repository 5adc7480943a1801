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

/// Loads and saves the player's progress with each item of the collection book. Each item is saved under its
/// own key.
class BookSaveSystem : public Singleton<BookSaveSystem> {
 public:
  using States = OrderedMap<std::string, MergeItemDiscoveryState>;

  /// Loads the player's progress with all items. The table of items must have been loaded before.
  static void LoadData();
  /// Sets and saves the player's progress with an item. Only accepts `Unlock` and `Discovered`; ignores the
  /// other two values.
  static void SaveData(const std::string& name, MergeItemDiscoveryState state);
  /// Returns the player's progress with an item; `Undiscovered` if nothing was saved for it.
  static MergeItemDiscoveryState StateOf(const std::string& name);

  /// Whether the book shows this chain of items. It does if the first item of the chain has a `BookType`.
  static bool HasPlaceFor(const MergeItemChain& chain);
  /// Whether the player can claim a reward in the book for an item of the chain.
  static bool HasNews(const MergeItemChain& chain);
  /// Whether the player can claim a reward in the book for any item.
  static bool HasNews();

  /// Returns the player's progress with all items, in the format in which the cloud stores it.
  static States GetSaveDataToFirestore();
  /// Another name for `GetSaveDataToFirestore`. Unused by this game.
  static States GetFirestoreData() { return GetSaveDataToFirestore(); }
  /// Sets and saves the player's progress with each item, as stored in the cloud. Does nothing for nullopt.
  static void SetSaveDataFromFirestore(const std::optional<States>& states);
  /// Another name for `SetSaveDataFromFirestore`. Unused by this game.
  static void ResetDataFromFirestore(const std::optional<States>& states) {
    SetSaveDataFromFirestore(states);
  }

  /// The player's progress with each item, by the item's template name.
  static inline RunState<OrderedMap<std::string, BookSaveData>> prefabDataDict;
};

}  // namespace tansy
