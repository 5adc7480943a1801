#pragma once

#include <string>
#include <vector>

#include "base/Members.h"
#include "base/OrderedMap.h"
#include "game/map/areas/AreaConfig.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The areas of the town listed in the collection book, and which of their rewards the player has claimed.
class CollectionsSceneSystem : public Singleton<CollectionsSceneSystem> {
 public:
  OrderedMap<std::string, bool> AreaRewardDic;

  void InitSystem();
  void SaveData();
  void SetAreaRewarded(const std::string& id);
  bool IsAreaRewarded(const std::string& id) const;

  /// Returns the areas listed in the book, sorted by `AreaItem::order`.
  static std::vector<AreaConfig::AreaRef> Areas();
  /// Returns whether all story tasks of the area are done; false if the area has no tasks.
  static bool GetAreaIsFnished(const std::string& id);
  /// Returns whether the area is finished and its reward not yet claimed.
  bool HasReward(const std::string& id) const { return GetAreaIsFnished(id) && !IsAreaRewarded(id); }

  Json GetSaveDataToFirestore() const { return WriteRecord(AreaRewardDic); }
  /// Replaces the saved list of claimed rewards with the list from the cloud. If the list from the cloud is
  /// empty, all rewards can be claimed again.
  void SetSaveDataFromFirestore(const Json& rewards);
};

}  // namespace tansy
