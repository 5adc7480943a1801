#pragma once

#include <string>

#include "base/Members.h"
#include "base/OrderedMap.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The areas whose reward the player has taken in the collection book.
class CollectionsSceneSystem : public Singleton<CollectionsSceneSystem> {
 public:
  OrderedMap<std::string, bool> AreaRewardDic;

  void InitSystem();
  Json GetSaveDataToFirestore() const { return WriteRecord(AreaRewardDic); }
  void SetSaveDataFromFirestore(const Json& rewards);
};

}  // namespace tansy
