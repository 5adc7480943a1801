#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "game/board/record/MergeMapData.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The list of all boards. Knows which of them is open.
class MergeLevelManager : public Singleton<MergeLevelManager> {
 public:
  static constexpr const char* MapName_Main = "MergeMapConfig";

  OrderedMap<std::string, std::shared_ptr<MergeMapData>> totalMapDataDict;
  /// The open board; nullptr if none is open.
  std::shared_ptr<MergeMapData> CurrentMapData;
  /// Raised when the contents or the size of the open board's bags have changed.
  Multicast<> BagsChanged;

  MergeLevelType CurrentLevelType() const;

  /// Creates all boards from their layouts, then loads their saved items.
  void InitManager();
  /// Returns the board with this level name; nullptr if there is none.
  std::shared_ptr<MergeMapData> Find(const std::string& levelName) const;
  /// Closes the open board and opens the one with this level name. Returns false and does nothing if there is
  /// none.
  bool ChangeMergeLevelByLevelType(const std::string& levelName);
  void ShowMergePanelByLevelType(const std::string& levelName);
  /// Saves and closes the open board.
  void CloseMapData();

  /// For each board that the player has played, marks the items that it contained at the very beginning as
  /// found in the collection book.
  void TryNewDiscoveryItemByEnterNewDungeon();

  int32_t ReturnItemNumByPrefabName(const std::string& templateName, const std::string& levelName) const;
  /// Unused by this game.
  int32_t ReturnItemNumByPrefabNameFromToolBag(const std::string& templateName,
                                               const std::string& levelName) const;
  /// Removes the listed items from the board's cells and bags. Returns the name and the last position of each
  /// removed item, so that the caller can animate it. If `unspwanItem` is true, also removes the items'
  /// views. If `onlyToolBag` is true, searches only the bags: all three, despite the name.
  std::vector<std::pair<std::string, Vec3>> RemoveDateFromMap(
      const std::string& levelName, const std::vector<MergeRewardItem>& removeDataList, bool unspwanItem,
      bool onlyToolBag);
  /// Returns the seconds until all empty generators on the main board can give items again; 0 if none is
  /// empty. Only generators of the category `container` count.
  int32_t ReturnCurrentChargeOverTime() const;
  /// Returns the seconds until the next box on the main board has finished opening; 0 if no box is opening.
  int32_t ReturnCurrentBoxOpenTime() const;

  /// Returns the record of all boards for the cloud. Items in floating bubbles are left out.
  CustomJSONObject GetSaveDataToFirestore() const;
  /// For each board in the record from the cloud, replaces the board's items with those in the record.
  void SetSaveDataFromFirestore(const CustomJSONObject& boards);
};

}  // namespace tansy
