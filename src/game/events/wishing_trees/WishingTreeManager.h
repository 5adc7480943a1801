#pragma once

#include <optional>
#include <string>

#include "base/Members.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

class WishingTreeDefinition;

/// The state of a tree: how often it can still be harvested today, and when it can be harvested next.
struct WishTreeItemData {
  int32_t leftOutputTimeToday = 0;
  DateTime EndTime;
  MEMBERS(WishTreeItemData, leftOutputTimeToday, EndTime)
};

/// The saved part of `WishingTreeManager`.
struct WishTreeData {
  /// Time at which the data of the trees last changed; `DateTime::Min` if the player has no tree yet.
  DateTime curSaveDateTime;
  OrderedMap<std::string, WishTreeItemData> WishingTreeItemDic;
  MEMBERS(WishTreeData, curSaveDateTime, WishingTreeItemDic)
};

/// Stores how often and when each wishing tree can be harvested. `Item_WishTree` grants the harvest.
class WishingTreeManager : public Singleton<WishingTreeManager>, private WishTreeData {
 public:
  /// Called when the player sees the tree. If it is new to them, adds it and starts the growth of its first
  /// harvest.
  void TrySaveData(const WishingTreeDefinition& tree);
  std::optional<WishTreeItemData> ReturnWishTreeData(const std::string& itemId) const;
  /// Called when the player harvests the tree. Reduces the number of harvests that are left today, and starts
  /// the growth of the next harvest.
  void TryCollectResources(const WishingTreeDefinition& tree);
  /// If a new day has begun, resets the number of harvests of all trees.
  void TryRefreshDataTomorrow();
  void SaveData() const;
  /// Called once, at the start of the game, after the table of the trees was loaded.
  void LoadData();

 private:
  void MendTimes(const DateTime& now);
};

}  // namespace tansy
