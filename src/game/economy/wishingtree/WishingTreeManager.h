#pragma once

#include <optional>
#include <string>

#include "base/Members.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

class WishingTreeDefinition;

/// What a tree still bears today, and when the next is ripe.
struct WishTreeItemData {
  int32_t leftOutputTimeToday = 0;
  DateTime EndTime;
  MEMBERS(WishTreeItemData, leftOutputTimeToday, EndTime)
};

/// As it is saved.
struct WishTreeData {
  /// The last change; `DateTime::Min` before the first.
  DateTime curSaveDateTime;
  OrderedMap<std::string, WishTreeItemData> WishingTreeItemDic;
  MEMBERS(WishTreeData, curSaveDateTime, WishingTreeItemDic)
};

/// Counts and times what the wishing trees bear. Their panel decides what can be picked, and gives
/// it to the player.
class WishingTreeManager : public Singleton<WishingTreeManager>, private WishTreeData {
 public:
  /// A tree that the player sees for the first time begins to grow.
  void TrySaveData(const WishingTreeDefinition& tree);
  std::optional<WishTreeItemData> ReturnWishTreeData(const std::string& itemId) const;
  void TryCollectResources(const WishingTreeDefinition& tree);
  /// On a new day all trees bear anew.
  void TryRefreshDataTomorrow();
  void SaveData() const;
  /// Once, at the start of the game, after the table of the trees.
  void LoadData();

 private:
  void MendTimes(const DateTime& now);
};

}  // namespace tansy
