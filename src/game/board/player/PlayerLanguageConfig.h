#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// Localization keys of sentences that the player's character can say, by the id of the pool to which they
/// belong. Read from the table "sActiveTextPond". Unused by this game.
struct PlayerLanguageConfig {
  static void Init();

  static inline RunState<OrderedMap<std::string, std::vector<std::string>>> playerLanguageDic;
};

}  // namespace tansy
