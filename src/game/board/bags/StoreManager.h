#pragma once

#include <cstdint>

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// How many slots of the storage bag are open.
class StoreManager : public Singleton<StoreManager> {
 public:
  /// The free ones and those that the player bought.
  int32_t commonGridCount = 5;

  void UnlockStoreGrid();
  void LoadData();
  void SaveData();
};

}  // namespace tansy
