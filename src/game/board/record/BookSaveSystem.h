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

/// How far the player has got with each item in the collection book. Every item is saved
/// under a key of its own.
class BookSaveSystem : public Singleton<BookSaveSystem> {
 public:
  using States = OrderedMap<std::string, MergeItemDiscoveryState>;

  /// Needs the items' table.
  static void LoadData();
  /// Keeps and saves that an item was met or claimed; anything less is ignored.
  static void SaveData(const std::string& name, MergeItemDiscoveryState state);
  /// `Undiscovered` for an item that nothing is known of.
  static MergeItemDiscoveryState StateOf(const std::string& name);

  /// The first of a chain says whether it stands in the book.
  static bool HasPlaceFor(const MergeItemChain& chain);
  /// Something was found whose reward waits in the book: in this chain, or in any.
  static bool HasNews(const MergeItemChain& chain);
  static bool HasNews();

  /// As the cloud keeps it, under either name.
  static States GetSaveDataToFirestore();
  static States GetFirestoreData() { return GetSaveDataToFirestore(); }
  /// The cloud's book in place of the one here. None changes nothing.
  static void SetSaveDataFromFirestore(const std::optional<States>& states);
  static void ResetDataFromFirestore(const std::optional<States>& states) {
    SetSaveDataFromFirestore(states);
  }

  /// By template name.
  static inline RunState<OrderedMap<std::string, BookSaveData>> prefabDataDict;
};

}  // namespace tansy
