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

/// The actions that the player's character can perform in the town. The key is the id of the occasion on
/// which they are performed. Read from the table "sActivePond".
/// Unused by this game.
struct PlayerActionConfig {
  static void Init();

  static inline RunState<OrderedMap<std::string, std::vector<PlayerActionItem>>> playerActionDic;
};

}  // namespace tansy
