#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

struct PlayerActionItem {
  std::string playerActionName;
  std::string languagePondId;
};

/// What the player's character can do in the town on each occasion. The key is the id of the occasion. Read
/// from the table "sActivePond". Unused by this game.
struct PlayerActionConfig {
  static void Init();

  static inline RunState<OrderedMap<std::string, std::vector<PlayerActionItem>>> playerActionDic;
};

}  // namespace tansy
