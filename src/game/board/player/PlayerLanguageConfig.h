#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// The table "sActiveTextPond": the terms of what the player's character can say, by pool.
struct PlayerLanguageConfig {
  static void Init();

  static inline RunState<OrderedMap<std::string, std::vector<std::string>>> playerLanguageDic;
};

}  // namespace tansy
