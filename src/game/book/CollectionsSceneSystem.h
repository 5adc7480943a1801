#pragma once

#include <string>
#include <vector>

#include "base/Members.h"
#include "base/OrderedMap.h"
#include "game/map/areas/AreaConfig.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The areas of the town that stand in the collection book, and whose reward the player has taken there.
class CollectionsSceneSystem : public Singleton<CollectionsSceneSystem> {
 public:
  OrderedMap<std::string, bool> AreaRewardDic;

  void InitSystem();
  void SaveData();
  void SetAreaRewarded(const std::string& id);
  bool IsAreaRewarded(const std::string& id) const;

  /// In the order of the table.
  static std::vector<AreaConfig::AreaRef> Areas();
  /// All of its story's tasks are done. False for an area without any.
  static bool GetAreaIsFnished(const std::string& id);
  /// It is finished, and its reward waits.
  bool HasReward(const std::string& id) const { return GetAreaIsFnished(id) && !IsAreaRewarded(id); }
  bool HasNews() const;

  Json GetSaveDataToFirestore() const { return WriteRecord(AreaRewardDic); }
  /// The cloud's record in place of the one here. Without one, every reward waits.
  void SetSaveDataFromFirestore(const Json& rewards);
};

}  // namespace tansy
