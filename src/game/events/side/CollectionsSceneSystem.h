#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The areas whose reward the player has taken in the collection book.
class CollectionsSceneSystem : public Singleton<CollectionsSceneSystem> {
 public:
  OrderedMap<std::string, bool> AreaRewardDic;

  void InitSystem();
};

}  // namespace tansy
