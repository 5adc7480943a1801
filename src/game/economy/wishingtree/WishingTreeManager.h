#pragma once

#include <optional>
#include <string>

#include "base/Members.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

class WishingTreeDefinition;

/// The state of a tree: how often it can be picked today, and when the next harvest is ripe.
struct WishTreeItemData {
  int32_t leftOutputTimeToday = 0;
  DateTime EndTime;
  MEMBERS(WishTreeItemData, leftOutputTimeToday, EndTime)
};

/// The saved part of `WishingTreeManager`.
struct WishTreeData {
  /// Time of the last change; `DateTime::Min` before the first one.
  DateTime curSaveDateTime;
  OrderedMap<std::string, WishTreeItemData> WishingTreeItemDic;
  MEMBERS(WishTreeData, curSaveDateTime, WishingTreeItemDic)
};

/// Stores how often each wishing tree can still be picked today, and when. `UIPanel_WishingTree` decides what
/// can be picked, and gives it to the player.
class WishingTreeManager : public Singleton<WishingTreeManager>, private WishTreeData {
 public:
  /// Adds a tree that the player sees for the first time. It starts to grow.
  void TrySaveData(const WishingTreeDefinition& tree);
  std::optional<WishTreeItemData> ReturnWishTreeData(const std::string& itemId) const;
  /// Called when the player picks from the tree. Subtracts one from today's number, and starts the next
  /// harvest.
  void TryCollectResources(const WishingTreeDefinition& tree);
  /// If a new day has begun, sets the number for today of all trees.
  void TryRefreshDataTomorrow();
  void SaveData() const;
  /// Called once, at the start of the game, after the table of the trees was read.
  void LoadData();

 private:
  void MendTimes(const DateTime& now);
};

}  // namespace tansy
