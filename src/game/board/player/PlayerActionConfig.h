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

/// The table "sActivePond": what the player's character can do, by the id of the occasion.
struct PlayerActionConfig {
  static void Init();

  static inline RunState<OrderedMap<std::string, std::vector<PlayerActionItem>>> playerActionDic;
};

}  // namespace tansy
